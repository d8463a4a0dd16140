#pragma once

#include <cstdint>
#include <string>

#include "engine/Event.h"

class SigninRecord;

/// The name of the newest static data file. The server may announce another one while the game runs.
class IDictNameSource {
 public:
  virtual const std::string& GetValue() const = 0;

  Event<IDictNameSource&> ChangedEvent;

 protected:
  ~IDictNameSource() = default;
};

class DictNameSource final : public Object, public IDictNameSource {
 public:
  explicit DictNameSource(std::string name) : _name(std::move(name)) {}

  const std::string& GetValue() const override { return _name; }
  void SetValue(const std::string& name) {
    if (_name != name) {
      _name = name;
      ChangedEvent(*this);
    }
  }

 private:
  std::string _name;
};

/// What a login or a registration has brought.
class AuthData final : public Object {
 public:
  bool IsTester() const;
  /// Without these nobody can play.
  bool CheckData() const { return !SessionId.empty() && !DictPath.empty() && UserId != 0; }
  /// For the log, without what is nobody's business.
  std::string ToString() const;

  uint64_t UserId = 0;
  std::string Email;
  /// Never log it.
  std::string SessionId;
  /// The static data file lies on the content server under this path, directly followed by its name.
  std::string DictPath;
  /// The content server; empty for the configured one.
  std::string CdnPath;
  /// Bits of `protocol::auth2::UserFlags`.
  uint32_t UserFlags = 0;
  /// The server recommends a newer client.
  bool Update = false;
  /// The web bank's payment page can be used.
  bool IsPayvoraAvail = false;
  /// What the session was opened with.
  Ref<::SigninRecord> SigninRecord;
  /// Whoever logs in anew hands it on, and sets its value: others listen to it.
  Ref<::DictNameSource> DictNameSource;
};

class IAuthDataProvider {
 public:
  /// Of the latest login; empty before the first one.
  virtual Ref<::AuthData> AuthData() const = 0;

 protected:
  ~IAuthDataProvider() = default;
};

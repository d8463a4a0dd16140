#pragma once

#include <cstdint>
#include <string>

#include "engine/Event.h"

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

/// What a login has brought.
class AuthData final : public Object {
 public:
  uint64_t UserId = 0;
  /// Never log it.
  std::string SessionId;
  /// The static data file lies on the content server under this path, directly followed by its name.
  std::string DictPath;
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

#pragma once

#include "app/signin/SigninRecord.h"
#include "engine/Task.h"

namespace protocol::consts {
enum ClientPlatform : int;
}

/// A way for the player to sign in: the device's own quick account, or an account elsewhere.
class IPlatformSigninProvider {
 public:
  enum class SigninState { DEFAULT, SIGNIN_SUCCESS, SIGNIN_FAILED, SIGNIN_PENDDING };

  virtual protocol::consts::ClientPlatform Platform() const = 0;
  /// The player's name there, or empty.
  virtual const std::string& Nick() const = 0;
  /// May be none.
  virtual const Ref<::SigninRecord>& SigninRecord() const = 0;
  virtual void SetSigninRecord(Ref<::SigninRecord> record) = 0;
  /// Signs the player in, or makes sure that the record is still good. `CurrentState` tells how it went.
  virtual Task<> UpdateSigninRecord() = 0;
  virtual SigninState CurrentState() const = 0;
  /// Keeps the record for the next starts, where the provider can.
  virtual void Commit() = 0;
  /// Forgets a kept record.
  virtual void Reset() = 0;
  virtual void SignOut() = 0;
  virtual std::string ToString() const = 0;

 protected:
  ~IPlatformSigninProvider() = default;
};

class AbstractPlatformSigninProvider : public Object, public IPlatformSigninProvider {
 public:
  protocol::consts::ClientPlatform Platform() const override { return _platform; }
  const std::string& Nick() const override { return _nick; }
  const Ref<::SigninRecord>& SigninRecord() const override { return _signinRecord; }
  void SetSigninRecord(Ref<::SigninRecord> record) override { _signinRecord = std::move(record); }
  SigninState CurrentState() const override { return _currentState; }
  void Commit() override {}
  void Reset() override {}
  void SignOut() override;
  std::string ToString() const override;

 protected:
  explicit AbstractPlatformSigninProvider(protocol::consts::ClientPlatform platform) : _platform(platform) {}

  void SetNick(std::string nick) { _nick = std::move(nick); }
  void SetCurrentState(SigninState state) { _currentState = state; }

 private:
  const protocol::consts::ClientPlatform _platform;
  std::string _nick;
  Ref<::SigninRecord> _signinRecord;
  SigninState _currentState = SigninState::DEFAULT;
};

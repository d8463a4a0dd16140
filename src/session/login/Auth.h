#pragma once

#include "session/login/LoggedManager.h"

/// One session from its login on: the application has the present one, and a restart makes another.
class Auth final : public Object {
 public:
  explicit Auth(IApp& application);
  /// Ends the session, but no game.
  void Dispose() override;

  ::LoggedManager& LoggedManager() const { return *_loggedManager; }
  /// "Auth: InstanceIndex: 1"
  std::string ToString() const;

 private:
  void OnMade() override;
  void HandleLoggedIn();
  void HandleUserIdChanged(uint64_t userId);
  void HandleLoginSuccess(IAuthDataProvider& login);
  void HandleLoginError(protocol::auth2::LoginCmd_Result result, const Ref<SigninRecord>& record);
  void HandleRegisterSuccess(IAuthDataProvider& login);
  void HandleRegisterError(protocol::auth2::RegisterCmd_Result result, const Ref<SigninRecord>& record);
  void ShowDevMenuUnlocker();

  static inline int32_t _instanceCount = 0;
  const int32_t _instanceIndex = ++_instanceCount;
  Ref<IApp> _application;
  const Ref<::LoggedManager> _loggedManager;
};

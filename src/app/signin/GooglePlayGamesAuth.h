#pragma once

#include "app/signin/IPlatformAuth.h"

enum class SignInInteractivity;
enum class SignInStatus;

/// Signs in through the platform that runs the game on a PC. It asks the player only if it has to.
class GooglePlayGamesAuth final : public Object, public IPlatformAuth {
 public:
  std::string GetNick() const override;
  const std::optional<JWT>& IdToken() const override { return _jwt; }
  Ref<Signin> SignInOrUpdate() override;
  void SignOut() override;

 private:
  void SignIn(SignInInteractivity interactivity, Ref<Signin> signin);
  void AuthenticateCallback(SignInStatus status, Ref<Signin> signin);

  std::optional<JWT> _jwt;
  Ref<Signin> _signin;
};

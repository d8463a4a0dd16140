/*
 * Holds the user and token of the last sign-in until `SignOut` clears them or the next success
 * replaces them.
 */
#pragma once

#include "app/platform/OutsideServices.h"
#include "app/signin/IPlatformAuth.h"

/// Signs in with Google's own dialog.
class GoogleAuth final : public Object, public IPlatformAuth {
 public:
  explicit GoogleAuth(std::string webClientId) : _webClientId(std::move(webClientId)) {}

  std::string GetNick() const override { return _user.DisplayName; }
  const std::optional<JWT>& IdToken() const override { return _jwt; }
  Ref<Signin> SignInOrUpdate() override;
  void SignOut() override;

 private:
  Task<> SignIn(Ref<Signin> signin);

  const std::string _webClientId;
  GoogleUser _user;
  std::optional<JWT> _jwt;
  // Kept after it has ended, until `SignOut` or the next sign-in.
  Ref<Signin> _signin;
};

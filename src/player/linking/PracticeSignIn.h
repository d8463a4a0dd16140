#pragma once

#include "app/platform/OutsideServices.h"

/// Stands in for the platform's accounts on a machine that has none. There is one, to which the player may
/// sign in; he stays so until he signs out.
class PracticeSignIn final : public Object, public IGoogleSignIn {
 public:
  Task<GoogleUser> SignIn(std::string webClientId) override;
  void SignOut() override;

 private:
  static Task<bool> Ask();
};

#pragma once

#include "player/linking/AccountLinkerController.h"

class SelectUserWindow;
class SigninTracker;

/// The game's one account linker, which asks the player whom he wants to go on as.
class AccountLinker final : public AccountLinkerController {
 public:
  using AccountLinkerController::AccountLinkerController;

  void Dispose() override;

 private:
  void OnMade() override;
  void HandleRun() override;
  void ShowSelectUserWindow();
  void CloseSelectUserWindow();

  Ref<SigninTracker> _signinTracker;
  Ref<SelectUserWindow> _selectUserWindow;
};

#pragma once

#include "player/linking/AccountLinkerController.h"
#include "player/linking/AccountLinkerUserView.h"
#include "ui/windows/BaseDialogWindow.h"

/// For both windows in which a player is chosen.
class SelectUserWindowArgs final : public BaseWindowArgs {
 public:
  Ref<AccountLinkerController> Controller;
};

/// The players whom one can go on as, side by side.
class SelectUserWindow final : public BaseWindow<SelectUserWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/AccountLinker/SelectUsersWindow";

  void ShowUsers(const std::vector<Ref<UserData>>& users);

 private:
  void OnShow(SelectUserWindowArgs& args) override;
  void OnClose() override;
  void HandleSelected(const Ref<UserData>& user);

  Authored<SceneObject> _owner{"_owner"};
  Template<AccountLinkerUserView> _accountLinkerUserViewTemplate{"_accountLinkerUserViewTemplate"};
};

/// The chosen one once more: with a press the player goes on as him.
class ConfirmSelectedUserWindow final : public WindowWhitCloseButton<SelectUserWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/AccountLinker/ConfirmSelectedUserWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(SelectUserWindowArgs& args) override;
  void HandleSelected(const Ref<UserData>& user);
  void SetBusy(bool isBusy) { _userView->SetInteractable(!isBusy); }

  Authored<AccountLinkerUserView> _userView{"_userView"};
};

class SelectUserProcessSuccessArgs final : public BaseDialogWindowArgs {
 public:
  explicit SelectUserProcessSuccessArgs(Ref<UserData> user);
  ~SelectUserProcessSuccessArgs() override;

  const Ref<UserData> User;
};

/// The player has moved here: welcome.
class SelectUserProcessSuccessWindow final : public BaseDialogWindow<SelectUserProcessSuccessArgs> {
 public:
  static constexpr const char* WINDOW_ID =
      "Prefabs/UI/Windows/AccountLinker/SelectUserProcessSuccessDialogWindow";

  static Ref<SelectUserProcessSuccessWindow> Show(const Ref<UserData>& user);

 private:
  void HandleContent() override;

  Authored<AccountLinkerUserView> _widget{"_widget"};
};

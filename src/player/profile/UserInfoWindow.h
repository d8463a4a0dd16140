#pragma once

#include "session/managers/UserInfoWindowArgs.h"
#include "ui/windows/ClosableBaseWindow.h"

class UserInfoController;
class UserInfoView;

/// A player's profile. Open it by `GameFeatureRouterManager::ShowUserWindow`, which shows each player once.
class UserInfoWindow final : public ClosableBaseWindow<UserInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/UserInfo/UserInfoWindow";

  UserInfoWindow();
  ~UserInfoWindow() override;

  /// Goes on to where name and cult are changed, if it is the player's own.
  void Edit();

 private:
  void OnShow(UserInfoWindowArgs& args) override;
  /// It works on what ends here.
  void CloseEditing();

  Authored<UserInfoView> _userInfoView{"_userInfoView"};
  Ref<UserInfoController> _controller;
};

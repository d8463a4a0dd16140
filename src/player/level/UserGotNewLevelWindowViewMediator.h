#pragma once

#include "framework/AbstractViewMediator.h"
#include "player/level/UserGotNewLevelWindow.h"
#include "player/screen/UserInterfaceController.h"

/// Fills the window and asks for the reward.
class UserGotNewLevelWindowViewMediator final
    : public AbstractCozyViewMediator<UserInterfaceModel, UserInterfaceEvents, UserInterfaceController,
                                      UserGotNewLevelWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<UserGotNewLevelWindow>& window) override;

  /// Before the reward is taken the window would only come back.
  void ShowWayOut(bool isOpen);
  void ShowLevel();
  /// The server gives what the present level brings. One that is reached later gets a window of its own.
  void ShowLevelUnlessAsked();
  void HandleGetReward();
  void HandleRewardState(bool isGiven);
  /// It can be asked for again.
  void HandleRewardLost();

  uint32_t _level = 0;
};

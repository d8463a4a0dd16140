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

  void HandleGetReward();
  void HandleRewardState(bool isGiven);
  /// It can be asked for again.
  void HandleRewardLost();
};

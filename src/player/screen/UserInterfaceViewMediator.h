#pragma once

#include "framework/AbstractViewMediator.h"
#include "player/screen/UserInterfaceController.h"
#include "player/screen/UserInterfaceView.h"

/// Binds the buttons of the main screen that open something of the player's own, and shows and hides what
/// depends on where he is and how far he has come.
class UserInterfaceViewMediator final
    : public AbstractCozyViewMediator<UserInterfaceModel, UserInterfaceEvents, UserInterfaceController,
                                      UserInterfaceView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<UserInterfaceView>& view) override;

  void ShowMenu();
  void ShowClan();
  void ShowChest();
  void ShowTrade();
  void ShowCraft();
  void ShowBonuses();
  void GoHome();
  void GoToZiggurat();

  void SetActive(bool isActive) { View()->GetObject().SetActive(isActive); }
  void ValidateElements() { View()->ValidateElements(*Model()->Game()); }
  void ValidateMovementButtons();
  void ShowUserGotNewLevelWindow();
};

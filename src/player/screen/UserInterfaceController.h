#pragma once

#include "framework/AbstractController.h"
#include "player/screen/UserInterfaceModel.h"
#include "session/popups/PopupScheduleManager.h"

namespace protocol::main {
class ProtoGetUserLevelRewardAns;
}

/// Gathers what the main screen follows. Also asks for the reward of a new level, of which it lets the player
/// know as soon as he does nothing else.
class UserInterfaceController final : public AbstractController<UserInterfaceModel, UserInterfaceEvents> {
 public:
  using AbstractController::AbstractController;

  void GetUserLevelReward();
  /// The player has been told of this level, and won't be again.
  void ForgetNewLevel(uint32_t level);

 private:
  void HandleRun() override;
  void HandleStop() override;
  void HandleRequestsDropped() override;

  void HandleLocationChanged() { Events()->LocationChangedEvent(); }
  void HandleMovementChanged() { Events()->WorldMovementChangedEvent(); }
  void HandleTriggersChanged() { Events()->UserTriggerChangedEvent(); }
  void HandleWindowsChanged(int fullscreenCount) { Events()->SetActiveEvent(fullscreenCount == 0); }
  void HandleLevelChanged();
  void HandleGetUserLevelReward(AnswerToken<protocol::main::ProtoGetUserLevelRewardAns>& token);

  bool HasLevelReward() const;

  Ref<PopupScheduleManager::Args> _newLevel;
};

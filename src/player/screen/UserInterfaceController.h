#pragma once

#include "framework/AbstractController.h"
#include "player/screen/UserInterfaceModel.h"
#include "session/isles/WorldMovementTypes.h"
#include "session/popups/PopupScheduleManager.h"

namespace protocol::main {
class ProtoGetUserLevelRewardAns;
}

/// Gathers what the main screen follows. Also asks for the reward of a new level, of which it lets the player
/// know as soon as he does nothing else.
class UserInterfaceController final : public AbstractController<UserInterfaceModel, UserInterfaceEvents> {
 public:
  using AbstractController::AbstractController;

  /// Of the level that the player has been told of. He is told again only if the answer is lost.
  void GetUserLevelReward(uint32_t level);

 private:
  void HandleRun() override;
  void HandleStop() override;
  void HandleRequestsDropped() override;

  void HandleLocationChanged() { Events()->LocationChangedEvent(); }
  void HandleMovementChanged() { Events()->WorldMovementChangedEvent(); }
  void HandleTriggersChanged() { Events()->UserTriggerChangedEvent(); }
  void HandleWindowsChanged(int fullscreenCount) { Events()->SetActiveEvent(fullscreenCount == 0); }
  void HandleArrived(world::WorldMovementTypes type);
  void HandleLevelChanged();
  void HandleGetUserLevelReward(AnswerToken<protocol::main::ProtoGetUserLevelRewardAns>& token);

  bool HasLevelReward() const;
  void ForgetNewLevel(uint32_t level);

  Ref<PopupScheduleManager::Args> _newLevel;
  /// Whose reward is on its way; 0: none.
  uint32_t _awaitedLevel = 0;
};

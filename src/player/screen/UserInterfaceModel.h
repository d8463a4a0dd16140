#pragma once

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/app/IGame.h"

/// What the main screen works with.
class UserInterfaceModel final : public AbstractModel {
 public:
  explicit UserInterfaceModel(Ref<IGame> game);
  void Dispose() override;

  const Ref<IGame>& Game() const { return _game; }

 private:
  Ref<IGame> _game;
};

class UserInterfaceEvents final : public AbstractMVCEvents {
 public:
  /// Another isle is the current one.
  Event<> LocationChangedEvent;
  /// A flight begins or ends.
  Event<> WorldMovementChangedEvent;
  /// Whether no window fills the screen.
  Event<bool> SetActiveEvent;
  /// One of the player's counters, on which it depends what is shown.
  Event<> UserTriggerChangedEvent;
  /// It is time to tell the player of the new level.
  Event<> NotifyUserGotNewLevelEvent;
  /// Whether the level's reward was given.
  Event<bool> UserLevelGetRewardStateChangedEvent;
  /// The line went while it was asked for.
  Event<> UserLevelRewardLostEvent;
};

#pragma once

#include "combat/battles/BattlesModel.h"
#include "framework/AbstractController.h"

/// Starts the arena's fights, opens the windows of all others, and says when there is something new.
class BattlesController final : public AbstractController<BattlesModel, BattlesEvents> {
 public:
  using AbstractController::AbstractController;

  // False if no fight was started; the player has been told why.

  bool TryRunArenaEqualLevel();
  bool TryRunArenaEqualPower();

  // Tournaments are held in the player's own arena.

  void ShowArenaTournamentAdepts();
  void ShowArenaTournamentGladiators();

  void ShowBosses();
  void ShowVortex();
  void ShowThemeDuel();
  void ShowWorldAxis();
  void ShowMarshals();

  void SetNotificationCount(int32_t value);

 protected:
  void HandleRun() override;

 private:
  bool ArenaBuilt() const;
  void ShowBuildArenaToast();
  void HandleUserLevelChangedEvent();
  void HandleBossTotalNotificationNumChangedEvent();
};

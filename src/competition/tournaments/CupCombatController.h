#pragma once

#include "combat/core/CombatController.h"
#include "competition/tournaments/CupCombat.h"

/// Waits for the round that the cup has announced. A cup's own controller listens to its service:
/// `Listen(_service, &PetCupService::RoundOverEvent, {this,
/// &PetCupCombatController::HandleCurrentBattleComplete});`
class CupCombatController : public ModeController<CombatController, CupCombatModel, CupCombatEvents> {
 public:
  using ModeController::ModeController;

  /// Ends the fight once all has been shown.
  void AppendGameOver(uint64_t loserId);

 protected:
  void RequestFight() override;

  void HandleCurrentBattleComplete(
      const Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>& message);
  void HandleFinalBattleComplete(
      const Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>& message);
};

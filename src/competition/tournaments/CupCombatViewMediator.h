#pragma once

#include "combat/core/AbstractCombatViewMediator.h"
#include "competition/tournaments/CupCombatController.h"
#include "engine/motion/Tween.h"

/// Shows how a round of a cup ends, and leads back to the cup: `WayBack` says how.
class CupCombatViewMediator
    : public ModeMediator<OneOnOneCombatViewMediator, CupCombatModel, CupCombatEvents, CupCombatController> {
 public:
  using ModeMediator::ModeMediator;

  void Dispose() override;

 protected:
  void SetupEvents(const Ref<::CombatEvents>& events) override;
  void HandleGameOver() override;

  virtual void HandleCurrentBattleCompleted(
      const Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>& message);
  virtual void HandleFinalBattleCompleted(
      const Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>& message);
  /// Ends this fight if it is theirs.
  void HandleBattleComplete(uint64_t loserId, uint64_t winnerId);
  bool IsOwnBattle(uint64_t loserId, uint64_t winnerId) const;
  /// The fight is left, and the player is back at the cup.
  void ReturnToTournament();

 private:
  Tween _leaving;
};

#pragma once

#include <optional>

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

  // What the cup has told of this battle.
  bool IsWon() const;
  bool IsFinal() const { return _isFinal; }
  /// 0 until then.
  uint32_t TournamentType() const { return _tournamentType; }

  /// The fight is left, and the player is back at the cup.
  void ReturnToTournament();

 private:
  void HandleCurrentBattleCompleted(
      const Shared<protocol::tournaments::ProtoCurrentTnmCombatCompleteEvt>& message);
  void HandleFinalBattleCompleted(
      const Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>& message);
  /// Ends this fight if it is theirs.
  void HandleBattleComplete(uint64_t loserId, uint64_t winnerId, uint32_t tournamentType, bool isFinal);

  Tween _leaving;
  std::optional<uint64_t> _loserId;
  uint32_t _tournamentType = 0;
  bool _isFinal = false;
};

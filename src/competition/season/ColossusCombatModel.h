#pragma once

#include "competition/season/ColossusCombatRewards.h"
#include "competition/vortex/VortexCombatController.h"

namespace protocol::dic {
class ColossusDic;
}

class ColossusCombatEvents final : public VortexCombatEvents {};

/// Two squads fight for a colossus by the rules of the vortex.
class ColossusCombatModel final : public VortexCombatModel {
 public:
  using VortexCombatModel::VortexCombatModel;

  /// Empty if nobody has told.
  Row<protocol::dic::ColossusDic> Colossus;
  ColossusCombatRewards Rewards() const;

  /// The clan's treasury pays for each fight, so none follows at once.
  Shared<protocol::ResourceSet> GetNextCombatCost() const override { return {}; }
  protocol::combat::CombatTypes CombatType() const override;
  std::vector<int64_t> CombatParams() const override;
  AwaitText GetAwaitText() const override;
};

class ColossusCombatController final
    : public ModeController<VortexCombatController, ColossusCombatModel, ColossusCombatEvents> {
 public:
  using ModeController::ModeController;

 private:
  void HandleJoinToCombatInfoChanged() override;
  /// Adds what the season gives or takes, which the fight itself doesn't tell.
  void HandleComplete(const Shared<protocol::partycombat::ProtoCombatCompleteEvt>& message) override;
};

#pragma once

#include "combat/arena/ArenaRequests.h"
#include "combat/core/CombatModel.h"

/// Of what was asked for, only one is there; after a restart perhaps neither.
class ArenaCombatModel final : public CombatModel {
 public:
  using CombatModel::CombatModel;
  ~ArenaCombatModel() override;

  PlayLists GetPlayList() const override;
  Shared<protocol::ResourceSet> GetNextCombatCost() const override;

  /// None in a fight against a player.
  Ref<arena::AttackRequestedMonster> RequestedMonster;
  /// Always there.
  Ref<arena::ArenaCombatRequested> RequestedArena = Make<arena::ArenaCombatRequested>();
};

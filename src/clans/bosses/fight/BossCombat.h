#pragma once

#include "clans/bosses/teams/TeamData.h"
#include "combat/core/AbstractCombat.h"
#include "combat/core/CombatSpellData.h"

class BossService;
class CombatEvents;
namespace protocol::boss {
class MinionAttackServerCancelationEvt;
}

namespace boss {

class BossInstanceModel;

/// A fight with a boss, for which its `BossController` asks.
class BossCombat final : public AbstractCombat {
 public:
  /// `instance`: none if the fight is taken up again.
  BossCombat(Ref<IGame> game, Ref<BossInstanceModel> instance, Ref<UserData> user, Ref<BackTime> await);

 private:
  void InitMVC() override;

  Ref<BossInstanceModel> _instance;
};

/// A fight with a boss's minion, who comes when his time is up.
class BossMinionCombat final : public AbstractCombat {
 public:
  BossMinionCombat(Ref<IGame> game, Ref<UserData> user, Ref<BackTime> await);

  /// None before it runs.
  Ref<::CombatEvents> Events() const;

 private:
  void InitMVC() override;
};

/// A spell that the helpers of a cult have brought with them, or any other.
class BossCombatSpellData final : public CombatSpellData {
 public:
  using CombatSpellData::CombatSpellData;

  std::string ToolTipId() const override { return "Prefabs/UI/ToolTip/BossCombatSpellToolTipView"; }

  /// Those whose cult has it.
  std::vector<Ref<TeamAssistantData>> Assistants;
};

}  // namespace boss

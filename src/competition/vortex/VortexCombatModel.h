#pragma once

#include "combat/core/CombatEvents.h"
#include "combat/core/CombatModel.h"
#include "combat/core/CombatPlayer.h"
#include "combat/core/CombatSpellData.h"

namespace protocol::combat {
enum CombatTypes : int;
}

class VortexCombatEvents : public TeamCombatEvents {};

/// A mage of a squad. His mana comes from stones of his own colour, the boost from the work of all.
class VortexCombatPlayer final : public TeamCombatPlayer {
 public:
  using TeamCombatPlayer::TeamCombatPlayer;

  void SetPlayerSkills(const PlayerSkills& skills) override;

  /// What the last change of the skills has brought.
  int64_t LastManaBoostDelta = 0;
};

class VortexCombatSpellData final : public CombatSpellData {
 public:
  using CombatSpellData::CombatSpellData;

  /// Who has fallen only looks on.
  bool CanUse() const override;
  std::string AnimationAssetId() const override;
};

class VortexCombatEventData final : public CombatEventData {
 public:
  using CombatEventData::CombatEventData;

  std::string AnimationAssetId() const override;
};

/// Two squads on one field. Their mages take turns.
class VortexCombatModel : public TeamCombatModel {
 public:
  struct AwaitText {
    std::string Title;
    std::string Description;
  };
  struct Levels {
    int32_t Lowest = 0;
    int32_t Highest = 0;
  };

  using TeamCombatModel::TeamCombatModel;

  /// Who may enter the vortex.
  static Levels LevelRangeForAvail(const Dicts& dicts);

  /// Whether the bars write numbers when the fight begins.
  bool SkillNumbersOnBarsEnabled = true;

  int32_t SpellSlotsCount() const override { return 4; }
  int32_t ElixirsSlotsCount() const override { return 0; }
  Ref<CombatPlayer> MyPlayer() const override;
  protocol::combat::TurnStates GetTurnState(uint64_t userId) const override;
  /// Also while it is a friend's turn.
  bool GetSpellsEnabled(uint64_t userId) const override;
  Shared<protocol::ResourceSet> GetNextCombatCost() const override;

  // What the server is asked for, and what the player reads while he waits.

  virtual protocol::combat::CombatTypes CombatType() const;
  virtual std::vector<int64_t> CombatParams() const { return {}; }
  virtual AwaitText GetAwaitText() const;

 protected:
  Ref<CombatPlayer> CreatePlayer(const Shared<protocol::combat::PlayerInfo>& playerInfo) override;
  Ref<CombatEventData> CreateCombatEventData(Row<protocol::dic::CombatEventDic> row) override;
};

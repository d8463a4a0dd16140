/*
 * Turns bus events about monster fights, boss fights and isles into analytics events. Each Init
 * ties a bus event to a callback, mostly with an event name and a set of properties to fill, and
 * the free Add functions write the groups of properties that several events share. Monster prices
 * come from a common base class, which checks the static table before it asks the player's
 * account. The fight listeners keep no state of their own; the isle listener remembers whose bonus
 * it has already logged.
 */
#include <set>

#include "analytics/AnalyticsParts.h"
#include "analytics/listeners/GameAnalyticsListener.h"
#include "clans/bosses/BossInfo.h"
#include "clans/bosses/BossInstanceModel.h"
#include "clans/bosses/teams/TeamData.h"
#include "combat/arena/ArenaRequests.h"
#include "data/cost/ResourceSetExt.h"
#include "data/monsters/MonsterData.h"
#include "data/rows/DicIslesExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "engine/text/CultureInfo.h"
#include "framework/app/IGame.h"
#include "framework/bus/BossScope.h"
#include "framework/bus/CombatScope.h"
#include "framework/bus/IsleScope.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicBoss.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/Names.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"

namespace {

/// A listener of fights with monsters.
class MonsterAnalyticsListener : public GameAnalyticsListener {
 protected:
  using MonsterRow = Row<protocol::dic::MonsterDic>;

  // What the player has paid. A monster that usually costs nothing has no price, whatever his account says.

  static void AddAttackPrice(EventProperties& properties, const BaseEventBusEventArgs& args,
                             const MonsterRow& monster) {
    // The table row decides only whether there is a price at all; the amount itself is the
    // account's, which may differ from the row.
    if (!ResourceSetExt::IsZero(monster->attack_price())) {
      AddPrice(properties, AccountOf(args).GetMonsterAttackCost(monster));
    }
  }
  static void AddKickPrice(EventProperties& properties, const BaseEventBusEventArgs& args,
                           const MonsterRow& monster) {
    if (!ResourceSetExt::IsZero(monster->kick_price())) {
      AddPrice(properties, AccountOf(args).GetMonsterKickCost(monster));
    }
  }

 private:
  // Follows the event's game down to the battle account without a test on the way, so it may be
  // used only for events raised once the accounts are loaded.
  static const BattleAccount& AccountOf(const BaseEventBusEventArgs& args) {
    return *args.Game->Get<AccountsManager>()->Model()->BattleAccount;
  }
};

class CombatAnalyticsListener final : public MonsterAnalyticsListener {
  std::string_view Theme() const override { return "combat"; }
  void Init() override;
};

// The invariant culture keeps the names the same whatever the language of the device.
std::string LowerName(auto value) { return CultureInfo::Invariant().ToLower(protocol::ProgramName(value)); }

// The arena and the monster are optional and are tested one by one, so a fight without either is
// logged with its combat type alone.
void AddFight(EventProperties& properties, const CombatScope::CombatEventArgs& args) {
  properties.Set("combat_type", LowerName(args.CombatType));
  if (const auto& arena = args.ArenaCombatRequested) {
    properties.Set("arena_type", LowerName(arena->RequestedCombatType));
  }
  if (const auto& request = args.AttackRequestedMonster) {
    const MonsterData& monster = *request->Monster();
    properties.Set("monster_id", monster.MonsterDic()->monster_id());
    properties.Set("monster_from_cave", request->FromCave());
    properties.Set("monster_title", monster.Title());
    properties.Set("monster_level", monster.Level());
  }
}

// Writes the same four monster keys as AddFight, so attacks, kicks and fights can be compared. A
// key renamed in one of them must be renamed in the other. The cave flag is passed in because a
// kick has no attack request to ask.
void AddMonster(EventProperties& properties, const MonsterData& monster, bool isFromCave) {
  properties.Set("monster_from_cave", isFromCave);
  properties.Set("monster_id", monster.MonsterDic()->monster_id());
  properties.Set("monster_title", monster.Title());
  properties.Set("monster_level", monster.Level());
}

void CombatAnalyticsListener::Init() {
  const auto& scope = Bus().CombatScope;
  On(scope, &CombatScope::AttackMonsterEvent, "attack_monster",
     [](const auto& args, EventProperties& properties) {
       // An attack always needs its request here, unlike in AddFight, where it may be missing.
       const auto monster = args.AttackRequestedMonster->Monster();
       AddAttackPrice(properties, args, monster->MonsterDic());
       AddMonster(properties, *monster, args.AttackRequestedMonster->FromCave());
     });
  On(scope, &CombatScope::CombatStartedEvent, "combat_started",
     [](const auto& args, EventProperties& properties) { AddFight(properties, args); });
  On(scope, &CombatScope::CombatFinishedEvent, "combat_finished",
     [](const auto& args, EventProperties& properties) {
       // Repeats what was told at the start, so that a finished fight can be read without its
       // first record.
       AddFight(properties, args);
       properties.Set("is_win", args.IsWin);
       properties.Set("opponent_id", args.OpponentId);
     });
  On(scope, &CombatScope::KickMonsterEvent, "kick_monster",
     [](const auto& args, EventProperties& properties) {
       AddKickPrice(properties, args, args.MonsterData->MonsterDic());
       // For a kick, an owner id of 0 is what marks a monster from the cave.
       AddMonster(properties, *args.MonsterData, args.OwnerId == 0);
     });
}

class BossAnalyticsListener final : public MonsterAnalyticsListener {
  std::string_view Theme() const override { return "boss"; }
  void Init() override;
  // A member, not a free function like AddBoss, because it calls AddPrice, which is protected in
  // the base.
  static void AddAttack(EventProperties& properties, const BossScope::AttackBossEventArgs& args);
};

// Without an instance it adds nothing, and the event is still logged with the rest of its
// properties.
void AddBoss(EventProperties& properties, const Ref<boss::BossInstanceModel>& instance) {
  if (!instance) {
    return;
  }
  const auto& monster = *instance->BossInfo()->MonsterDic;
  properties.Set("boss_instance_id", instance->Id());
  properties.Set("boss_monster_id", monster.monster_id());
  properties.Set("boss_monster_title", MonsterDictExt::GetTitle(monster));
  properties.Set("boss_type_title", instance->BossInfo()->BossTypeDic->type_id());
}

void AddMinion(EventProperties& properties, const BossScope::MinionEventArgs& args) {
  AddBoss(properties, args.BossInstanceModel);
  properties.Set("minion_monster_id", args.MonsterData->MonsterDic()->monster_id());
  properties.Set("minion_monster_title", args.MonsterData->Title());
}

void BossAnalyticsListener::Init() {
  const auto& scope = Bus().BossScope;
  On(scope, &BossScope::AttackBossEvent, "boss_attack", [](const auto& args, EventProperties& properties) {
    AddBoss(properties, args.BossInstanceModel);
    AddAttack(properties, args);
  });
  On(scope, &BossScope::MinionAttackEvent, "minion_attack",
     [](const auto& args, EventProperties& properties) { AddMinion(properties, args); });
  // Paying off a minion adds the kick price; the attack on a minion above is logged without any
  // price.
  On(scope, &BossScope::MinionKickedEvent, "minion_payoff",
     [](const auto& args, EventProperties& properties) {
       AddMinion(properties, args);
       AddKickPrice(properties, args, args.MonsterData->MonsterDic());
     });
  On(scope, &BossScope::AcceptInviteEvent, "accept_invite",
     [](const auto& args, EventProperties& properties) {
       AddBoss(properties, args.BossInstanceModel);
       properties.Set("captain_id", args.CaptainId);
     });
}

/// The player's helpers, and how hard he has hit.
void BossAnalyticsListener::AddAttack(EventProperties& properties,
                                      const BossScope::AttackBossEventArgs& args) {
  const auto& instance = args.BossInstanceModel;
  const auto team = instance ? instance->MyTeam() : Ref<boss::TeamData>();
  // -1 means that there is no instance or no team, which differs from 0, a team without
  // assistants.
  properties.Set("assistants_count", team ? static_cast<int32_t>(team->Assistants().size()) : -1);
  if (!instance) {
    return;
  }
  const auto& options = instance->BossInfo()->BossAttackOptions;
  // The option and then its variant are looked up by the ids in the event. If either is not found,
  // the event keeps the assistants count but has no price and no bonus keys. The elements are
  // pointers, and the projection looks through them to the member.
  const auto option = std::ranges::find(options, args.OptionId, &boss::BossAttackOption::OptionId);
  if (option == options.end()) {
    return;
  }
  const auto& variants = (*option)->Variants();
  const auto variant = std::ranges::find(variants, args.VariantId, &boss::BossAttackOptionVariant::VariantId);
  if (variant == variants.end()) {
    return;
  }
  AddPrice(properties, (*variant)->Price());
  properties.Set("attack_option_has_bonus", variants.size() > 1);
  // The weight is the variant's place, counted from 1, divided by the number of variants: the
  // third of four gives 3 / 4 = 0.75, and the last one gives 1. Both are cast to float because
  // whole-number division would give 0 for all but the last. A sole variant gets no weight.
  if (variants.size() > 1) {
    const auto place = static_cast<float>(variant - variants.begin() + 1);
    properties.Set("attack_option_bonus_weight", place / static_cast<float>(variants.size()));
  }
}

class IsleAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "isle"; }
  void Init() override;
  void LogBonus(const IsleScope::IsleBonusEventArgs& args);

  /// Whose isles have been told: only the first bonus of each counts.
  std::set<uint64_t> _loggedCollectBonusOwners;
};

void IsleAnalyticsListener::Init() {
  const auto& scope = Bus().IsleScope;
  // Bound without an event name, as LogBonus decides for itself whether anything is logged.
  On(scope, &IsleScope::IsleBonusCollectedEvent, [this](const auto& args) { LogBonus(args); });
  On(scope, &IsleScope::IsleAnimationButtonClickEvent, "isle_animation_button_click",
     [](const auto& args, EventProperties& properties) {
       properties.Set("animation_id", args.AnimationId);
       // An id that is not in the tables is still logged, only without a price.
       if (const auto row = DictExt::GetIsleAnimationDic(TablesOf(args), args.AnimationId)) {
         AddPrice(properties, row->price());
       }
     });
  // Takes the common base of the building events, so one callback serves all three. It assigns the
  // whole set of properties, so it must run before anything else is added, as in accelerate_build
  // below.
  const auto building = [](const IsleScope::BuildingEventArgs& args, EventProperties& properties) {
    properties = {{"building_type_id", args.BuildingType}, {"building_level", args.Level}};
    const auto type = static_cast<int32_t>(args.BuildingType);
    if (const auto row = DictExt::GetUserBuildingTypeDic(TablesOf(args), type)) {
      properties.Set("building_title", UserBuildingTypeDicExt::GetTitle(*row));
    }
  };
  On(scope, &IsleScope::StartBuildEvent, "start_build", building);
  On(scope, &IsleScope::CancelBuildEvent, "cancel_build", building);
  // The callback is captured by copy, because the local one is gone when Init returns.
  On(scope, &IsleScope::AccelerateBuildEvent, "accelerate_build",
     [building](const auto& args, EventProperties& properties) {
       building(args, properties);
       // Set only when the building stands on someone else's isle, so a missing key means the
       // player's own.
       if (args.OwnerId != PlayerOf(args)) {
         properties.Set("isle_owner_id", std::to_string(args.OwnerId));
       }
     });
}

void IsleAnalyticsListener::LogBonus(const IsleScope::IsleBonusEventArgs& args) {
  // insert tells whether the owner is new: bonuses from owners 7, 7 and 9 give two events, for 7
  // and for 9.
  if (_loggedCollectBonusOwners.insert(args.OwnerId).second) {
    LogEvent("isle_bonus_collected",
             {{"owner_id", args.OwnerId}, {"resource", GetResourceAnalyticsName(args.Resource)}});
  }
}

// The listeners are registered in this order, and && would skip the rest after one that returns
// false.
const bool ARE_KNOWN = AnalyticsParts::AddListener<CombatAnalyticsListener>("CombatAnalyticsListener") &&
                       AnalyticsParts::AddListener<BossAnalyticsListener>("BossAnalyticsListener") &&
                       AnalyticsParts::AddListener<IsleAnalyticsListener>("IsleAnalyticsListener");

}  // namespace

/*
 * Checks which records the combat, boss and isle analytics listeners make of events published on
 * the bus. A test pairs filled events with expected records, and PlayTable sends them to a
 * listener taken from KnownListener. Titles, levels and prices in the expectations come from the
 * text tables in ROWS, and the player is number 7. PlayTable raises the rows again after disposing
 * the listener, so the filling lambdas must bear a second call.
 */
#include "clans/bosses/BossInfo.h"
#include "clans/bosses/BossInstanceModel.h"
#include "combat/arena/ArenaRequests.h"
#include "data/caches/CacheManager.h"
#include "data/monsters/MonsterData.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/BossScope.h"
#include "framework/bus/CombatScope.h"
#include "framework/bus/IsleScope.h"
#include "framework/time/BackTime.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ModBoss.pb.h"
#include "protocol/ModCombat.pb.h"
#include "tests/analytics/ListenedGame.h"
#include "tests/net/ScriptedConnection.h"

namespace {

/// Monster 2 is usually free, and monster 3 costs less with a premium account.
constexpr const char* ROWS = R"(
    monsters { monster_id: 2 level: 8 attack_battle_price { energy: 9 }
               messages { content_string_id: 16 message: "Rat" } }
    monsters { monster_id: 3 level: 9 attack_price { energy: 4 } kick_price { money_game: 30 }
               messages { content_string_id: 16 message: "Wolf" } }
    boss_categories { category_id: 1 }
    boss_types { type_id: 5 monster_id: 3
        attack_option_set { option_id: 1 variant_set { variant_id: 1 } }
        attack_option_set { option_id: 2 variant_set { variant_id: 1 } variant_set { variant_id: 2 }
                         variant_set { variant_id: 3 price { money_real: 6 } } variant_set { variant_id: 4 } } }
    isle_animations { animation_id: 4 price { new_resource: 2 } }
    user_building_types { type_id: 6 messages { content_string_id: 42 message: "Mill" } })";

// Gives a fixed owner and monster as the source of an attack request, so a test can choose whose
// monster is attacked. Owner 0 goes with monster_from_cave true in the expected records, owner 5
// with false.
struct Lair final : Object, IMonsterSource {
  Lair(uint64_t owner, Ref<MonsterData> inside) : owner(owner), monster(std::move(inside)) {}
  uint64_t OwnerId() const override { return owner; }
  Ref<MonsterData> Monster() const override { return monster; }

  uint64_t owner;
  Ref<MonsterData> monster;
};

// The engine is declared before the game, so it is constructed first and destroyed last. Swapping
// the two fields would build the game without it.
struct FightListeners : testing::Test {
  Ref<MonsterData> Monster(uint32_t id) const { return MonsterData::Create(id, {}, *game.tables); }
  Ref<arena::AttackRequestedMonster> Attack(uint32_t id, uint64_t owner) const {
    return Make<arena::AttackRequestedMonster>(Make<Lair>(owner, Monster(id)));
  }

  TestEngine test;
  ListenedGame game{ROWS};
};

TEST_F(FightListeners, TellOfFights) {
  using namespace protocol::combat;
  // The expected arena_type is the enum name in lower case without underscores: ARENA_LEVEL_COMBAT
  // becomes arenalevelcombat.
  const auto arena = Make<arena::ArenaCombatRequested>();
  arena->RequestedCombatType = ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT;
  const auto scope = &EventBus::CombatScope;
  PlayTable(KnownListener("CombatAnalyticsListener"),
            {{Raise(scope, &CombatScope::CombatStartedEvent,
                    [=](auto& args) {
                      args.CombatType = ARENA_COMBAT;
                      args.ArenaCombatRequested = arena;
                    }),
              "combat/combat_started",
              {{"combat_type", "arenacombat"}, {"arena_type", "arenalevelcombat"}}},
             {Raise(scope, &CombatScope::CombatFinishedEvent,
                    [this](auto& args) {
                      // For this cast value the expected record shows the number as text, where
                      // the row above has a name.
                      args.CombatType = CombatTypes(99);
                      args.AttackRequestedMonster = Attack(2, 0);
                      // 1 << 40 doesn't fit in 32 bits, so a narrowing on the way to the record
                      // would fail the comparison. The outcome isn't filled in here, and is_win is
                      // expected to be false.
                      args.OpponentId = 1ull << 40;
                    }),
              "combat/combat_finished",
              {{"combat_type", "99"},
               {"monster_id", 2u},
               {"monster_from_cave", true},
               {"monster_title", "Rat"},
               {"monster_level", 8u},
               {"is_win", false},
               {"opponent_id", uint64_t{1} << 40}}}});
}

TEST_F(FightListeners, TellWhatMonstersCost) {
  // The request is made when the row is raised, not when the table is built, so both passes of
  // PlayTable get a fresh one.
  const auto attack = [this](uint32_t id, uint64_t owner) {
    return Raise(&EventBus::CombatScope, &CombatScope::AttackMonsterEvent,
                 [=, this](auto& args) { args.AttackRequestedMonster = Attack(id, owner); });
  };
  const auto kick = [this](uint64_t owner) {
    return Raise(&EventBus::CombatScope, &CombatScope::KickMonsterEvent, [=, this](auto& args) {
      args.MonsterData = Monster(3);
      args.OwnerId = owner;
    });
  };
  // Amounts are doubles in the record, ids and levels unsigned. Attacking monster 3 gives
  // price_energy 4 from attack_price, kicking it gives price_crystals 30 from the money_game of
  // kick_price. Monster 2 has 9 energy in attack_battle_price but no attack_price, and its record
  // is expected without a price.
  const auto wolf = [](const char* price, double amount, bool isFromCave) {
    return EventProperties{{price, amount},
                           {"monster_from_cave", isFromCave},
                           {"monster_id", 3u},
                           {"monster_title", "Wolf"},
                           {"monster_level", 9u}};
  };
  PlayTable(
      KnownListener("CombatAnalyticsListener"),
      {{attack(3, 5), "combat/attack_monster", wolf("price_energy", 4, false)},
       {attack(2, 0),
        "combat/attack_monster",
        {{"monster_from_cave", true}, {"monster_id", 2u}, {"monster_title", "Rat"}, {"monster_level", 8u}}},
       {kick(0), "combat/kick_monster", wolf("price_crystals", 30, true)},
       {kick(5), "combat/kick_monster", wolf("price_crystals", 30, false)}});
}

TEST_F(FightListeners, TellHowABossIsHunted) {
  // Members of a team are known players.
  const ServiceFactory factory(Make<ScriptedConnection>(), Make<AppScope>());
  const auto players = Make<CacheManager>(game.game);
  players->Init();
  game.game->Add<CacheManager>(players);
  // Type 5 leads to monster 3 in ROWS, hence the Wolf in the records. The rows share this one
  // hunt, so what one row changes in it reaches the later ones.
  const auto hunt =
      Make<boss::BossInstanceModel>(game.tables, game.user, boss::BossInfo::Create(5, 1, *game.tables),
                                    Read<protocol::boss::InstanceInfo>("id: 12"));
  // Kinds count in the comparison: the instance id is int64, the monster id unsigned. Type 5 has
  // no message in ROWS, and its title is expected to be the plain int 5.
  const EventProperties boss{{"boss_instance_id", int64_t{12}},
                             {"boss_monster_id", 3u},
                             {"boss_monster_title", "Wolf"},
                             {"boss_type_title", 5}};
  const auto with = [&](std::vector<EventProperties::Entry> more) {
    EventProperties all = boss;
    for (const auto& [name, value] : more) {
      all.Set(name, value);
    }
    return all;
  };
  // Option 9 isn't in ROWS, so no bonus properties are expected. Option 1 has a single variant and
  // counts as no bonus. Variant 3 of option 2 is the third of four, costs 6 diamonds and is
  // expected to weigh 3 / 4 = 0.75.
  const auto attack = [&](int64_t option, int32_t variant) {
    return Raise(&EventBus::BossScope, &BossScope::AttackBossEvent, [=](auto& args) {
      args.BossInstanceModel = hunt;
      args.OptionId = option;
      args.VariantId = variant;
    });
  };
  const auto minion = [&](auto event) {
    return Raise(&EventBus::BossScope, event, [=, this](auto& args) {
      args.BossInstanceModel = hunt;
      args.MonsterData = Monster(3);
    });
  };
  PlayTable(
      KnownListener("BossAnalyticsListener"),
      {{attack(9, 1), "boss/boss_attack", with({{"assistants_count", -1}})},
       {[&](EventBus& bus) {
          // The team is set inside the row, after the first attack has been compared. Until then
          // assistants_count is expected to be -1; with a team that lists no members it is 0.
          // Setting it earlier would break the first row.
          hunt->SetMyTeam(Read<protocol::boss::TeamInfo>("instance_id: 12"));
          attack(1, 1)(bus);
        },
        "boss/boss_attack", with({{"assistants_count", 0}, {"attack_option_has_bonus", false}})},
       {attack(2, 3), "boss/boss_attack",
        with({{"assistants_count", 0},
              {"price_diamonds", 6.0},
              {"attack_option_has_bonus", true},
              {"attack_option_bonus_weight", 0.75f}})},
       {minion(&BossScope::MinionAttackEvent), "boss/minion_attack",
        with({{"minion_monster_id", 3u}, {"minion_monster_title", "Wolf"}})},
       {minion(&BossScope::MinionKickedEvent), "boss/minion_payoff",
        with({{"minion_monster_id", 3u}, {"minion_monster_title", "Wolf"}, {"price_crystals", 30.0}})},
       {Raise(&EventBus::BossScope, &BossScope::AcceptInviteEvent, [](auto& args) { args.CaptainId = 8; }),
        "boss/accept_invite",
        {{"captain_id", uint64_t{8}}}}});
  players->Deinit();
}

TEST_F(FightListeners, TellOfIsles) {
  const auto scope = &EventBus::IsleScope;
  // A second bonus from owner 5 is expected to give no record, while owner 7 gives one again, so
  // these rows depend on their order.
  const auto bonus = [=](uint64_t owner) {
    return Raise(scope, &IsleScope::IsleBonusCollectedEvent, [=](auto& args) {
      args.OwnerId = owner;
      args.Resource = protocol::consts::ENERGY;
    });
  };
  const auto build = [=](auto event, uint32_t type, uint64_t owner) {
    return Raise(scope, event, [=](auto& args) {
      args.BuildingType = type;
      args.Level = 2;
      args.OwnerId = owner;
    });
  };
  const auto press = [=](uint32_t id) {
    return Raise(scope, &IsleScope::IsleAnimationButtonClickEvent,
                 [=](auto& args) { args.AnimationId = id; });
  };
  const EventProperties mill{{"building_type_id", 6u}, {"building_level", 2u}, {"building_title", "Mill"}};
  // Owner 7 is the player, so mill names no owner. For owner 5 the id is added, as text and not as
  // a number.
  EventProperties elsewhere = mill;
  elsewhere.Set("isle_owner_id", "5");
  // The empty vector picks the constructor that expects no calls; a row given a name would expect
  // one. Animation 9 and building type 99 have no rows in ROWS, so their records lack the price
  // and the title.
  PlayTable(KnownListener("IsleAnalyticsListener"),
            {{bonus(5), "isle/isle_bonus_collected", {{"owner_id", uint64_t{5}}, {"resource", "energy"}}},
             {bonus(5), std::vector<AnalyticsCall>()},
             {bonus(7), "isle/isle_bonus_collected", {{"owner_id", uint64_t{7}}, {"resource", "energy"}}},
             {press(4), "isle/isle_animation_button_click", {{"animation_id", 4u}, {"price_onyxes", 2.0}}},
             {press(9), "isle/isle_animation_button_click", {{"animation_id", 9u}}},
             {build(&IsleScope::StartBuildEvent, 6, 7), "isle/start_build", mill},
             {build(&IsleScope::CancelBuildEvent, 99, 7),
              "isle/cancel_build",
              {{"building_type_id", 99u}, {"building_level", 2u}}},
             {build(&IsleScope::AccelerateBuildEvent, 6, 7), "isle/accelerate_build", mill},
             {build(&IsleScope::AccelerateBuildEvent, 6, 5), "isle/accelerate_build", elsewhere}});
}

}  // namespace

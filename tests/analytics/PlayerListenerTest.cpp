/*
 * Checks which user properties and events the user listener derives from the player's data. The
 * fixture fills one user, and a table row raises an event that carries this user and lists the
 * expected calls. The first test covers the event that tells everything at once, the second the
 * events for single changes, and the third joining a clan. Names of triggers and leagues come from
 * the small tables in ROWS.
 */
#include "data/clans/ClanData.h"
#include "framework/bus/UserScope.h"
#include "framework/time/BackTime.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/ModMain.pb.h"
#include "tests/analytics/ListenedGame.h"

namespace {

// Trigger 8 has no name, and no expectation below mentions it. The others carry id and name in
// their property, such as trigger_7_arena_wins. Silver is the title of league 2.
constexpr const char* ROWS = R"(
    triggers { trigger_id: 7 name: "arena_wins" } triggers { trigger_id: 8 } triggers { trigger_id: 9 name: "gifts" }
    clan_leagues { league_id: 2 messages { content_string_id: 121 message: "Silver" } })";

struct PlayerListener : testing::Test {
  PlayerListener() {
    auto& record = *game.user->UserInfo();
    record.set_nick("Lumi");
    record.set_cult_id(3);
    record.set_apr_id(21);
    record.set_gender(2);
    record.set_rank_id(4);
    game.user->SetExperience(1500);
    game.user->SetLicenseCount(5);
    // The position in the list gives the skill's number: the first value, 100, is told as skill_1
    // and the second, 10, as skill_2. All other parts are zero, so the absolute values of the
    // character come out unchanged.
    game.user->SetRawUserSkills(*Read<protocol::main::ProtoSkillsChangedEvt>(
        "character { absolute: [100, 10] relative: [0, 0] } items { absolute: [0, 0] relative: [0, 0] } "
        "medals { absolute: [0, 0] relative: [0, 0] }"));
  }

  // The args get nothing but the user, so the listener has to read the new values from it. The
  // lambda looks at game.user when the event is raised, and a row therefore sees what was changed
  // before it.
  std::function<void(EventBus&)> Changes(BusEvent<UserScope::BaseUserEventArgs> UserScope::*event) {
    return Raise(&EventBus::UserScope, event, [this](auto& args) { args.UserData = game.user; });
  }
  /// Nothing but these values are set, one by one.
  static std::vector<AnalyticsCall> Sets(const EventProperties& values) {
    // Makes a separate call for each value, in the order given, as the listener does.
    std::vector<AnalyticsCall> calls;
    for (const auto& value : values) {
      calls.push_back({"SetUserProperty", {value}});
    }
    return calls;
  }

  // The engine is made before the game and the game before the constructor's body, which fills its
  // user.
  TestEngine test;
  ListenedGame game{ROWS};
};

TEST_F(PlayerListener, TellsWhoPlays) {
  // The second nick is an e-mail address and goes out as ***, while the first goes out unchanged.
  game.user->RefAccounts = {Read<protocol::RefAccountInfo>("ref_id: 14 ref_nick: 'Lu'"),
                            Read<protocol::RefAccountInfo>("ref_id: 100 ref_nick: 'lu@mail.example'")};
  // Told as balance_diamonds. The other four balances are told as well, with 0, although nothing
  // sets them here.
  game.user->SetMoney(*Read<protocol::ResourceSet>("money_real: 120"));
  // Trigger 9 gets no value, but having a name it is still told, as 0.
  game.user->Triggers()->Update({Read<protocol::TriggerValue>("trigger_id: 7 value: 30")});
  google::protobuf::RepeatedPtrField<protocol::AccountInfo> accounts;
  *accounts.Add() = *Read<protocol::AccountInfo>("account_id: 1 back_timer: 90000");
  // The timer is in milliseconds and the property in seconds, so 90000 is told as 90 for account
  // 1, the battle account. The two accounts that aren't in the list are told as 0.
  game.user->Accounts()->SetAccounts(accounts);

  PlayTable(KnownListener("UserAnalyticsListener"), {{Changes(&UserScope::UserDataInitializedEvent),
                                                      Sets({{"nick", "Lumi"},
                                                            {"cult_id", 3u},
                                                            {"apr_id", 21u},
                                                            {"gender_id", 2u},
                                                            {"exp", uint64_t{1500}},
                                                            {"level", 10u},
                                                            {"skill_1_extra_health_current", int64_t{100}},
                                                            {"skill_2_max_health", int64_t{10}},
                                                            {"rank_id", 4u},
                                                            {"balance_diamonds", 120.0},
                                                            {"balance_crystals", 0.0},
                                                            {"balance_onyxes", 0.0},
                                                            {"balance_colossus_fragments", 0.0},
                                                            {"balance_energy", 0.0},
                                                            {"trigger_7_arena_wins", int64_t{30}},
                                                            {"trigger_9_gifts", int64_t{0}},
                                                            {"ref_14", "Lu"},
                                                            {"ref_100", "***"},
                                                            {"account_battleaccount_backtime", 90.0F},
                                                            {"account_manufactureaccount_backtime", 0.0F},
                                                            {"account_marketaccount_backtime", 0.0F},
                                                            {"tree_licence_count", 5u}})}});
}

TEST_F(PlayerListener, TellsWhatChanges) {
  // A new level first sets the property and then sends an event that repeats it. The calls are
  // compared in this order.
  auto level = Sets({{"level", 10u}});
  level.push_back({"user/level_changed", {{"level", 10u}}});
  // The nick works the same way, but its event has no properties: the new nick is told by the
  // property alone.
  auto nick = Sets({{"nick", "Lumi"}});
  nick.push_back({"user/nick_changed", {}});
  // A change tells its own group of properties and leaves the rest alone. The balance row expects
  // no call at all, neither a property nor an event. Triggers and accounts are 0 here, because
  // this test gives them no values.
  PlayTable(KnownListener("UserAnalyticsListener"),
            {{Changes(&UserScope::BalanceChangedEvent), std::vector<AnalyticsCall>()},
             {Changes(&UserScope::TriggersChangedEvent),
              Sets({{"trigger_7_arena_wins", int64_t{0}}, {"trigger_9_gifts", int64_t{0}}})},
             {Changes(&UserScope::NickChangedEvent), nick},
             {Changes(&UserScope::AprChangedEvent), Sets({{"apr_id", 21u}})},
             {Changes(&UserScope::CultChangedEvent), Sets({{"cult_id", 3u}})},
             {Changes(&UserScope::GenderChangedEvent), Sets({{"gender_id", 2u}})},
             {Changes(&UserScope::LevelChangedEvent), level},
             {Changes(&UserScope::SkillsChangedEvent),
              Sets({{"skill_1_extra_health_current", int64_t{100}}, {"skill_2_max_health", int64_t{10}}})},
             {Changes(&UserScope::ExpChangedEvent), Sets({{"exp", uint64_t{1500}}})},
             {Changes(&UserScope::AccountsChangedEvent), Sets({{"account_battleaccount_backtime", 0.0F},
                                                               {"account_manufactureaccount_backtime", 0.0F},
                                                               {"account_marketaccount_backtime", 0.0F}})},
             {Changes(&UserScope::TreeLicenceCountChangedEvent), Sets({{"tree_licence_count", 5u}})}});
}

TEST_F(PlayerListener, TellsOfTheClan) {
  // The clan is put in when its row is played, not when the table is built. Otherwise the first
  // row, which expects a user without a clan, would already find one.
  const auto joins = [this](const char* clan) {
    return [this, clan](EventBus& bus) {
      // The clan's text holds only the league's id, 2; its title, Silver, has to come from the
      // tables passed along.
      game.user->ClanData = world::ClanData::Create(Read<protocol::ClanInfo>(clan), game.tables->D());
      Changes (&UserScope::UserClanUpdatedEvent)(bus);
    };
  };
  // The rows build on each other, as the user keeps the clan of the row before. Types differ:
  // without a clan clan_id is the number 0, with one it is text such as "5". The second clan has
  // no league, so its league id goes back to 0 and nothing of Silver is left over.
  PlayTable(
      KnownListener("UserAnalyticsListener"),
      {{Changes(&UserScope::UserClanUpdatedEvent), Sets({{"clan_id", 0},
                                                         {"clan_name", ""},
                                                         {"clan_league_id", 0},
                                                         {"clan_league_title", ""},
                                                         {"clan_chief", false}})},
       {joins("clan_id: 5 title: 'Owls' league_info { league_id: 2 }"), Sets({{"clan_id", "5"},
                                                                              {"clan_name", "Owls"},
                                                                              {"clan_league_id", 2u},
                                                                              {"clan_league_title", "Silver"},
                                                                              {"clan_chief", false}})},
       {joins("clan_id: 6 title: 'Cats'"), Sets({{"clan_id", "6"},
                                                 {"clan_name", "Cats"},
                                                 {"clan_league_id", 0u},
                                                 {"clan_league_title", ""},
                                                 {"clan_chief", false}})}});
}

}  // namespace

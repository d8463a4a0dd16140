/*
 * Feeds a player's record to the managers without a server: a scripted connection collects the
 * requests, Answer replies to one of them and Push raises a server event directly. Start plays the
 * answers that make up the record and sets user, so tests that need a player call it first. To
 * play a lost line, a test empties the list of sent requests, calls RequestOwners::TellLoggedIn
 * and answers what is asked for again. The clock advances in seconds, while the server's timers
 * are in milliseconds.
 */
#include <gmock/gmock.h>

#include "data/caches/CacheManager.h"
#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/login/AuthData.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/UserScope.h"
#include "framework/EventBus.h"
#include "framework/LocalProps.h"
#include "framework/time/BackTime.h"
#include "framework/TriggersAccumulator.h"
#include "net/errors/FeatureCalls.h"
#include "net/services/BalanceService.h"
#include "net/services/ClansService.h"
#include "net/services/MainService.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModAuth.pb.h"
#include "protocol/ModBalance.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModTree.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/ThemeDuelStateManager.h"
#include "session/user/InitCompleteManager.h"
#include "session/user/UserManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/protocol/Read.h"
#include "tests/resources/Bundles.h"

using namespace protocol;
using protocol::balance::ProtoGetEnergyRegenStatusAns;
using protocol::balance::ProtoGetUserBalanceAns;
using protocol::balance::ProtoResourcesChangedEvt;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Levels 7 and 8 differ in their arena energy, 4 against 5, which is how tests tell the row in
// use. Energy comes back by 0.1 of the maximum every 60000 ms. Levels 0 and 9 have no row, and
// tests rely on that.
constexpr const char* ROWS = R"(
    aprs { apr_id: 1 }
    parameters { name: "increment_interval" value: "60000" }
    parameters { name: "intcrement_percent_per_interval" value: "0.1" }
    parameters { name: "balance_limit" value: "0.5" }
    user_levels { level: 1 }
    user_levels { level: 7 exp_to_achive: 700 arena_level_cost { energy: 4 } arena_level_battle_cost { energy: 2 }
                  balance_limit { money_game: 1001 energy: -1 } }
    user_levels { level: 8 exp_to_achive: 2000 arena_level_cost { energy: 5 } }
    accounts { account_id: 5 sort_order: 1 }
    accounts { account_id: 1 sort_order: 3 }
    accounts { account_id: 3 sort_order: 2 }
    accounts { account_id: 11 type_id: 2 sort_order: 4 }
    accounts { account_id: 12 type_id: 2 }
    battle_account_coefs { themeduel_equal_attack: 1.5 }
    user_account_levels { levels { account_id: 1 lower_bound: 5 } turn_timeout: 20 }
    user_account_levels { levels { account_id: 1 lower_bound: 7 upper_bound: 9 } turn_timeout: 30 }
    clan_account_levels { levels { account_id: 12 } auto_income_coeff { money_game: 0.05 } })";

class Lumi final : public Object, public IAuthDataProvider {
 public:
  // The same id as in the record that Start answers with, and in the clan event that makes him
  // leave.
  Lumi() { _data->UserId = 1; }
  // The type needs its leading colons because the method of the same name hides it inside the
  // class.
  Ref<::AuthData> AuthData() const override { return _data; }

 private:
  Ref<::AuthData> _data = Make<::AuthData>();
};

struct PlayerTest : testing::Test {
  // Login, dictionaries and managers are put into the game before the caches are initialised. The
  // player is initialised in Start and not here, so that a test can look at the state before. told
  // keeps the events in the order they came.
  PlayerTest() {
    game->login = Make<Lumi>();
    game->Add<IDictProvider>(Make<GivenDicts>(ROWS));
    game->Add(caches);
    game->Add(player);
    caches->Init();
    bus->UserScope->UserDataInitializedEvent += [this](auto&) { told.push_back("player"); };
    bus->UserScope->BalanceChangedEvent += [this](auto&) { told.push_back("balance"); };
    bus->UserScope->LevelChangedEvent += [this](auto&) { told.push_back("level"); };
    player->InitCompleteEvent += [this](auto&) { told.push_back("ready"); };
  }
  // Ends the player before the caches, the reverse of the start, then takes the game out of its
  // global place so that the next test begins without it. SettingsComeFromTheServerAndGoBack never
  // initialises the player, so Deinit has to bear that.
  ~PlayerTest() override {
    player->Deinit();
    caches->Deinit();
    Game::SetInstance({});
  }

  /// Answers the first request that waits for this message.
  template <class Message>
  void Answer(const std::string& text = "") {
    // Compares the names of the message types and skips commands that expect no answer. If two
    // requests wait for the same type, the one that stands first in the list is taken.
    const auto asked = std::ranges::find_if(connection->sent, [](const auto& command) {
      return command->AnswerType() && command->AnswerType()->GetTypeName() == Message().GetTypeName();
    });
    ASSERT_NE(asked, connection->sent.end()) << "nobody asks for " << Message().GetTypeName();
    // Held by a reference of its own and taken off the list before it runs: the answer may lead to
    // new requests, which would change the list under the iterator.
    const Ref<SrvCommand> command = *asked;
    connection->sent.erase(asked);
    command->Execute(Read<Message>(text), 1);
  }
  template <class Message>
  void Push(Event<Shared<Message>>& event, const std::string& text) {
    // Calls the event's listeners at once; no request has to be open for it.
    event(Read<Message>(text));
  }

  // Each answer needs its request in the list at that moment, so their order has to fit the order
  // in which the player asks. Later tests reckon from these numbers: level 7, 500 money_game, 3
  // money_real, 40 energy out of 100.
  void Start() {
    player->Init();
    Answer<main::ProtoGetExtUsersInfoAns>(
        "users { user_info { user_id: 1 nick: \"Lumi\" apr_id: 1 level: 7 } }");
    Answer<main::ProtoGetUserSkillsAns>("character {} items {} medals {}");
    Answer<main::ProtoGetUserStatsAns>();
    Answer<main::ProtoGetUserMedalsAns>();
    Answer<ProtoGetUserBalanceAns>("balance { money_game: 500 money_real: 3 energy: 40 }");
    Answer<craft::ProtoGetUserProfessionsAns>();
    Answer<protocol::clans::ProtoGetOwnClanInfoAns>("i_clan_id: 9 i_is_request: true");
    // The accounts text goes into this answer, so a test has to set it before Start.
    Answer<main::ProtoGetUserInfoAns>("exp_curr: 500 license_count: 1 tree_level: 4 " + accounts);
    Answer<ProtoGetEnergyRegenStatusAns>("energy_backtimer: 4000 max_energy: 100");
    user = player->User();
  }

  double Energy() const { return user->Money()->energy(); }
  static auto& Balance() { return ServiceFactory::GetService<BalanceService>()->BalanceChangedEvent; }

  // Made from top to bottom: the factory takes the connection, and both managers take the game.
  // The engine comes first and is therefore destroyed last.
  ResourcesEngine test;
  Ref<EventBus> bus = Make<EventBus>();
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  ServiceFactory factory{connection, Make<AppScope>()};
  Ref<SmallGame> game = SmallGame::Run();
  Ref<CacheManager> caches = Make<CacheManager>(game);
  Ref<UserManager> player = Make<UserManager>(game);
  std::string accounts;
  Ref<UserData> user;
  std::vector<std::string> told;
};

TEST_F(PlayerTest, IsReadyWhenTheServerHasToldAll) {
  EXPECT_FALSE(player->User());
  Start();
  EXPECT_THAT(told, ElementsAre("player", "balance", "ready"));
  EXPECT_EQ(user->LevelDic->exp_to_achive(), 700u);
  EXPECT_EQ(player->Model()->RequestedClanId, 9u);
  // 500 points out of the 2000 that the next level, 8, asks for.
  EXPECT_EQ(player->Model()->ExperienceProgress(), 0.25f);
  EXPECT_FALSE(player->Model()->Profession);
}

TEST(EnergyRegenStatus, TellsWhenEnergyIsBack) {
  // A step gives the maximum times the share, here 10. With 75 of 100 there are 25 missing, which
  // takes three steps: the first after 4 s and two more of 60 s, 124 in all. With 95 one step is
  // enough and both times are 4. At or above the maximum, without a backtimer or with a share of
  // 0, nothing is awaited and both are 0.
  const struct {
    double energy;
    uint32_t maximum, backtimer;
    double share;
    float next, full;
  } cases[] = {
      {75, 100, 4000, 0.1, 4, 124}, {95, 100, 4000, 0.1, 4, 4}, {100, 100, 4000, 0.1, 0, 0},
      {130, 100, 4000, 0.1, 0, 0},  {40, 100, 0, 0.1, 0, 0},    {40, 100, 4000, 0, 0, 0},
  };
  TestEngine test;
  for (const auto& each : cases) {
    SCOPED_TRACE(each.energy);
    const auto status = Make<EnergyRegenStatus>(each.energy, each.maximum, each.backtimer,
                                                EnergyRegeneration{60000, each.share});
    EXPECT_NEAR(status->EnergyRecoveryBacktime()->Backtime(), each.next, 0.01);
    EXPECT_NEAR(status->FullEnergyRecoveryBacktime()->Backtime(), each.full, 0.01);
  }
}

TEST_F(PlayerTest, EnergyComesBackStepByStep) {
  Start();
  // The first step is due after 4 s and takes 40 to 50. The next is due at 64 s, so the following
  // 60 s bring just one more.
  test.Advance(4.1);
  EXPECT_EQ(Energy(), 50);
  test.Advance(60);
  EXPECT_EQ(Energy(), 60);
  // Up to the maximum, and no further.
  test.Advance(600);
  EXPECT_EQ(Energy(), 100);

  // Spent from full, it comes back again.
  Push(Balance(),
       "current_value { money_game: -1 money_real: 0 energy: 95 new_resource: -1 "
       "colossus_fragments: -1 } energy_backtimer: 5000");
  // -1 leaves a resource as it was, while 0 is a real amount: the 500 stay and the 3 become 0.
  EXPECT_EQ(user->Money()->money_game(), 500);
  EXPECT_EQ(user->Money()->money_real(), 0);
  EXPECT_NEAR(player->Model()->CurrentEnergyRegenStatus()->FullEnergyRecoveryBacktime()->Backtime(), 5, 0.1);
  // 95 and a step of 10 would be 105; the last step gives no more than what is missing.
  test.Advance(5.1);
  EXPECT_EQ(Energy(), 100);
}

TEST_F(PlayerTest, ANewLevelsEnergyStays) {
  Start();
  // It comes while a recovery is under way.
  Push(Balance(),
       "current_value { money_game: -1 money_real: -1 energy: 109 new_resource: -1 colossus_fragments: -1 }");
  // Above the maximum of 100 no step may be added, and the recovery under way mustn't cut the
  // amount down to 100 either.
  test.Advance(600);
  EXPECT_EQ(Energy(), 109);
}

TEST_F(PlayerTest, LevelIsToldOnceItsPricesAreKnown) {
  Start();
  told.clear();
  double price = 0;
  // Reads the price inside the event: if LevelDic still pointed to level 7, it would be 4.
  user->OnUserLevelChangedEvent += [&] { price = user->LevelDic->arena_level_cost().energy(); };
  Push(ServiceFactory::GetService<MainService>()->NewLevelEvent, "level: 8");
  EXPECT_EQ(price, 5);
  // Level 8 is the last row, so there is nothing left to reach and the progress is full.
  EXPECT_EQ(player->Model()->ExperienceProgress(), 1);
  EXPECT_THAT(told, ElementsAre("level"));
  // The handler reads LevelDic, and level 0 has no row that it could point to.
  user->OnUserLevelChangedEvent.Clear();
  Push(ServiceFactory::GetService<MainService>()->NewLevelEvent, "level: 0");
  EXPECT_EQ(player->Model()->ExperienceProgress(), 1) << "the first level asks for nothing";
}

TEST_F(PlayerTest, ALevelGainedWhileTheLineWasLostCountsLikeAnyOther) {
  Start();
  // Drops requests still open after Start, so that Answer can't take one of them for the one sent
  // after the new login.
  connection->sent.clear();
  RequestOwners::TellLoggedIn();
  // The level comes with the record here and not by NewLevelEvent, yet it has to bring the new row
  // and leave its mark in the local props.
  Answer<main::ProtoGetExtUsersInfoAns>("users { user_info { user_id: 1 apr_id: 1 level: 8 } }");
  EXPECT_EQ(user->LevelDic->arena_level_cost().energy(), 5);
  int64_t reached = 0;
  player->Model()->LocalProps()->TryGetProp(LocalProps::Scopes::User,
                                            LocalProps::Names::ReceivedNewUserLevelForNotify, reached);
  EXPECT_EQ(reached, 8) << "else its reward is never offered";
}

TEST_F(PlayerTest, OnlyTheOwnClanThatIsGoneIsLeft) {
  Start();
  const auto service = ServiceFactory::GetService<ClansService>();
  const auto join = [&] {
    user->ClanData = ::world::ClanData::Create(Read<ClanInfo>("clan_id: 3 cult_id: 5 flags: 1"),
                                               game->Get<IDictProvider>()->D());
  };
  join();
  EXPECT_THAT(player->Model()->AvailableCults(), ElementsAre(consts::HATE, consts::FEAR, consts::SUFFERING));
  // Neither ends his membership: user 2 isn't him, and an error code means that the clan was not
  // unregistered.
  Push(service->UserLeftClanEvent, "user_id: 2 clan_id: 3");
  Push(service->ClanUnregisteredEvent, "error_code: -11");
  EXPECT_TRUE(user->ClanData);
  Push(service->UserLeftClanEvent, "user_id: 1 clan_id: 3");
  EXPECT_FALSE(user->ClanData);
  // Joined again, since the clan is gone by now and the second way of losing it needs one.
  join();
  Push(service->ClanUnregisteredEvent, "");
  EXPECT_FALSE(user->ClanData);
}

TEST_F(PlayerTest, LicencesAreBoughtRefusedOrLost) {
  Start();
  std::vector<int32_t> outcomes;
  const auto buy = [&] {
    // The payer counts as paying from here until the request ends. In outcomes, 1 stands for
    // success and any other number is the fault code.
    const auto purchase = player->Payer()->Await(player->Controller()->BuyLicense());
    purchase->AddResultHandler([&](auto&) { outcomes.push_back(1); });
    purchase->AddFaultHandler([&](auto& token) { outcomes.push_back(token.Fault()); });
    EXPECT_TRUE(player->Payer()->IsPaying());
  };
  buy();
  // A positive error_code is a success here: the number of licences goes from 1 to 2.
  Answer<tree::ProtoBuyLicenseAns>("error_code: 2");
  EXPECT_EQ(user->LicenseCount(), 2u);
  told.clear();
  // These calls are shared by the whole program, so they are kept and put back right after the
  // answer. The replacement refers to lacks, which doesn't outlive the test.
  const FeatureCalls calls = FeatureCalls::Get();
  std::vector<consts::Resources> lacks;
  FeatureCalls::Get().ShowNotEnoughResourcesWindow = [&](auto resource) { lacks.push_back(resource); };
  buy();
  Answer<tree::ProtoBuyLicenseAns>("error_code: -14");
  FeatureCalls::Get() = calls;
  EXPECT_THAT(lacks, ElementsAre(consts::DIAMONDS));
  EXPECT_EQ(user->LicenseCount(), 2u);
  buy();
  connection->SetState(ConnectionStates::CLOSE);
  // The third purchase ends with the line. Neither of its handlers is called, so outcomes keeps
  // two entries, but the payer has to be free again.
  test.Advance(0.1);
  EXPECT_THAT(outcomes, ElementsAre(1, -14));
  EXPECT_FALSE(player->Payer()->IsPaying()) << "a lost purchase keeps no button off";
}

TEST_F(PlayerTest, AfterALostLineThePurseIsAskedForAgain) {
  Start();
  connection->sent.clear();
  RequestOwners::TellLoggedIn();
  // The list was emptied, so this finds a request only if the new login made the player ask for
  // his balance again.
  Answer<ProtoGetUserBalanceAns>("balance { money_game: 90 energy: 40 }");
  EXPECT_EQ(user->Money()->money_game(), 90);
}

/// The record came in several answers, and what the server told between them reached nobody.
TEST_F(PlayerTest, WhatChangedBeforeAnybodyListenedIsAskedFor) {
  Start();
  const auto counter = [&] { return user->Triggers()->TryGetValue(945)->value(); };
  const auto strength = [&] { return user->SkillsData().TotalAbsoluteSkills().GetAbsoluteTotal(); };
  // The list isn't emptied before this. Start has used up one request of this type, so a second
  // one must have been sent for the answer to find it.
  Answer<main::ProtoGetUserStatsAns>("triggers { trigger_id: 945 value: 1 }");
  Answer<main::ProtoGetUserSkillsAns>("character { absolute: [0, 65] } items {} medals {}");
  EXPECT_EQ(counter(), 1);
  EXPECT_EQ(strength(), 65);
  // Asks for the user's record once more; the level 8 in it must bring the row of level 8 as well.
  player->Controller()->UpdateUserInfo();
  Answer<main::ProtoGetUserInfoAns>("level: 8");
  EXPECT_EQ(user->LevelDic->arena_level_cost().energy(), 5);

  connection->sent.clear();
  RequestOwners::TellLoggedIn();
  Answer<main::ProtoGetUserStatsAns>("triggers { trigger_id: 945 value: 2 }");
  EXPECT_EQ(counter(), 2) << "the line was lost";
}

TEST_F(PlayerTest, PurseTellsWhatItCanPay) {
  Start();
  const auto payer = player->Payer();
  int changes = 0;
  payer->ChangedEvent += [&] { ++changes; };
  const Money price = Money::FromResource(MoneyType::CRYSTALS, 450);
  EXPECT_TRUE(payer->CanPay(price));
  // Each part of a price has to be covered: 450 of 500 crystals are there, but 4 diamonds are more
  // than the 3 he has.
  EXPECT_FALSE(payer->CanPay(price + Money::FromResource(MoneyType::DIAMONDS, 4)));
  EXPECT_FALSE(payer->CanPay(Money::FromResource(MoneyType::PORTAL_POINTS, 1)));
  // One short of the price. ChangedEvent comes once for this balance; the payment below adds one
  // at its start and one at its end, which makes 3.
  Push(Balance(), "current_value { money_game: 449 money_real: -1 energy: -1 }");
  EXPECT_EQ(changes, 1);
  EXPECT_FALSE(payer->CanPay(price));

  // A request that ends without an outcome ends the payment, too.
  const auto request = Make<OpToken<>>();
  payer->Await(request);
  request->Dispose();
  test.Advance(0.1);
  EXPECT_FALSE(payer->IsPaying());
  EXPECT_EQ(changes, 3);
}

TEST_F(PlayerTest, SettingsComeFromTheServerAndGoBack) {
  const auto manager = Make<InitCompleteManager>(game);
  manager->Init();
  EXPECT_TRUE(manager->Settings()->MusicEnabled) << "all is on as long as nobody has told";
  // A key that isn't in the text keeps its default, so sound stays on.
  Answer<main::ProtoInitCompleteAns>(R"(settings: '{"musicEnabled":false}')");
  EXPECT_FALSE(manager->Settings()->MusicEnabled);
  EXPECT_TRUE(manager->Settings()->SoundEnabled);
  manager->Settings()->SoundEnabled = false;
  // Sends the whole set of settings, not just the one that was changed.
  manager->CommitSettings();
  main::ProtoUserSettingsSaveCmd sent;
  ASSERT_TRUE(sent.ParseFromString(connection->sent.back()->Payload));
  EXPECT_EQ(sent.settings(), R"({"soundEnabled":false,"musicEnabled":false,"CombatAnimationsEnabled":true,)"
                             R"("CombatSpellAnimationsEnabled":true,"WorldMovementAnimationsEnabled":true})");
  // What a lost line has swallowed is told again, what was heard isn't.
  connection->SetState(ConnectionStates::CLOSE);
  test.Advance(0.1);
  connection->SetState(ConnectionStates::OPEN);
  // In the first round the save has had no answer before the line was lost, so it is sent again
  // and now answered. In the second round nothing is open, so nothing is sent.
  for (const size_t expected : {1, 0}) {
    connection->sent.clear();
    RequestOwners::TellLoggedIn();
    ASSERT_EQ(connection->sent.size(), expected);
    if (expected) {
      ASSERT_TRUE(sent.ParseFromString(connection->sent.back()->Payload));
      EXPECT_THAT(sent.settings(), testing::HasSubstr(R"("soundEnabled":false)"));
      Answer<main::ProtoStackableChangesAns>("");
    }
  }
  for (const char* odd : {"", "{", "[]", "null", R"({"musicEnabled":"no"})"}) {
    // A new object for each text, so that the defaults are there again. Text that is broken, holds
    // no object or has a value of the wrong kind must leave them as they are.
    const auto settings = Make<UserSettings>();
    settings->Read(odd);
    EXPECT_TRUE(settings->MusicEnabled) << odd;
  }
  manager->Deinit();
}

/// An event whose attempts cost 3 of each.
class ThemeDuel final : public ThemeDuelStateManager {
 public:
  using ThemeDuelStateManager::ThemeDuelStateManager;
  // Fixed, so that the prices below can be reckoned: 3 times 1.5 gives the halves that the
  // rounding is checked with.
  Shared<ResourceSet> Price() const override { return price; }
  Shared<ResourceSet> price = Read<ResourceSet>("money_game: 3 money_real: 3 energy: 3");
};

TEST_F(PlayerTest, PremiumAccountsChangePricesUntilTheyEnd) {
  // Set before Start, which puts it into the answer. All three run for 10 s, so 11 s later the
  // same questions must give the prices without them.
  accounts =
      "accounts { account_id: 1 back_timer: 10000 } accounts { account_id: 5 back_timer: 10000 }"
      "accounts { account_id: 12 back_timer: 10000 }";
  Start();
  const auto manager = Make<AccountsManager>(game);
  manager->Init();
  const auto model = manager->Model();
  std::vector<uint32_t> ids;
  for (const auto& account : model->AvailAccounts()) {
    ids.push_back(account->Id());
  }
  // Sorted by sort_order, 1 to 4. Of the two rows with type_id 2, 12 has no sort_order and isn't
  // listed.
  EXPECT_THAT(ids, ElementsAre(5, 3, 1, 11));

  const auto duel = Make<ThemeDuel>(game);
  const auto& battle = *model->BattleAccount;
  // With the account, arena_level_battle_cost of level 7 applies; once it has ended,
  // arena_level_cost does, which is 4.
  EXPECT_EQ(battle.GetArenaLevelCost(*user)->energy(), 2);
  const auto price = battle.GetThemeDuelCombatPrice(*duel);
  // 3 times 1.5 is 4.5, which becomes 5 for money_game but 4 for energy.
  EXPECT_EQ(price->money_game(), 5);
  EXPECT_EQ(price->energy(), 4) << "halves go to the even neighbour";
  // Level 7 fits both rows, the one from 5 upwards with 20 and the one from 7 to 9 with 30.
  EXPECT_EQ(battle.GetTurnTimeout(*user), 30u) << "the last fitting row counts";
  // 1001 and half of it make 1501.5, which ends as 1501. The energy limit of -1 comes out as 0.
  EXPECT_EQ(model->TradeAccount->GetBalanceLimit(*user)->money_game(), 1501);
  EXPECT_EQ(model->TradeAccount->GetBalanceLimit(*user)->energy(), 0);
  EXPECT_FALSE(model->ClanAccountGroup->IsExpired());
  // The row says 0.05 and the income is told in hundredths, thus 5.
  EXPECT_EQ(model->ClanAccountGroup->Nested().at(1)->GetAutoIncome(0).money_game(), 5);
  EXPECT_EQ(model->TryGetAccount(11), model->ClanAccountGroup->Nested().at(0)) << "never the group";
  EXPECT_FALSE(model->TryGetAccount(2));

  test.Advance(11);
  EXPECT_EQ(battle.GetArenaLevelCost(*user)->energy(), 4);
  // Without the account the very same set is handed on, not a copy: the pointers are compared.
  EXPECT_EQ(battle.GetThemeDuelCombatPrice(*duel), duel->price);
  EXPECT_EQ(model->TradeAccount->GetBalanceLimit(*user)->money_game(), 1001);
  EXPECT_TRUE(model->ClanAccountGroup->IsExpired());
  EXPECT_TRUE(model->TryGetAccount(1)->IsExpired());
  manager->Deinit();
}

}  // namespace

/*
 * Checks how an isle follows news from the server, the player's commands and the passing of time.
 * Tell raises the events of WorldService as if news had come in, while calls on the isle's
 * controller leave commands in the connection's `sent` list for the test to answer. The results
 * are read from the isle's model and events, the toasts and the requests noted by World. Hooks for
 * toasts, feature calls and isle openers are global, so they are swapped for a test and put back
 * afterwards.
 */
#include <gmock/gmock.h>

#include "framework/app/Game.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/IsleScope.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "net/errors/FeatureCalls.h"
#include "net/PlayerNotices.h"
#include "net/services/WorldService.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModTree.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/UserBuildingData.h"
#include "session/isles/UserIsle.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/BankManager.h"
#include "session/managers/WorldManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/protocol/Read.h"
#include "tests/resources/Bundles.h"

using namespace protocol::consts;
using namespace protocol::world;
using protocol::tree::ProtoGetBonusAns;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr uint64_t OWN = 1;
// Type 3 is the shop, and its step to level 2 costs 100, doubled by the parameter. View 31 shows
// it at level 1 and view 32 at level 2, so news that names just a view can be traced to the
// building. The isle set places an arena marker but no shop marker.
constexpr const char* ROWS = R"(
    parameters { name: "money_real_to_time_rate" value: "60000" }
    parameters { name: "user_buildings_build_price_coef" value: "2" }
    user_building_levels { type_id: 3 level: 2 requirement_id: 7 }
    requirements { requirement_id: 7 price { money_game: 100 } }
    user_building_types { type_id: 3 messages { content_string_id: 42 message: "Shop" } }
    user_building_views { building_view_id: 31 type_id: 3 level: 1 assets { content_resource_id: 19 asset_id: "small" } }
    user_building_views { building_view_id: 32 type_id: 3 level: 2 assets { content_resource_id: 19 asset_id: "large" } }
    isle_set { isle_id: 1 arena_marker_info { position { x: 5 y: 6 } } }
    accounts { account_id: 1 } accounts { account_id: 3 } accounts { account_id: 5 })";

class Accounts final : public AccountsManager {
 public:
  // The model takes the dictionary provider from the game at once, so that provider has to be
  // added before this manager is made.
  Accounts(const Ref<IGame>& game, const Ref<UserData>& user)
      : AccountsManager(game), _model(Make<AccountsModel>(game->Get<IDictProvider>(), user)) {}
  Ref<AccountsModel> Model() const override { return _model; }

 private:
  Ref<AccountsModel> _model;
};

class World final : public WorldManager {
 public:
  using WorldManager::WorldManager;
  Ref<world::WorldControllerEvents> Events() const override { return _events; }
  void RequestMonster(uint64_t ownerId) override { asked.push_back(ownerId); }

  std::vector<uint64_t> asked;

 private:
  Ref<world::WorldControllerEvents> _events = Make<world::WorldControllerEvents>();
};

struct UserIsleTest : testing::Test {
  UserIsleTest() {
    game->Add<IDictProvider>(dicts);
    game->Add<WorldManager>(sky);
    lumi = Person(OWN);
    game->Add<AccountsManager>(Make<Accounts>(game, lumi));
    // The global hook now refers to this fixture, so the destructor has to put `notices` back.
    // That field read the old hook before this body ran.
    PlayerNotices::Get().ShowToast = [this](ToastTheme, const std::string& text) { toasts.push_back(text); };
    home = Isle(lumi,
                "buildings { building_view_id: 31 building_info { type: 3 level: 1 } }"
                "isle_id: 1 resource_id: CRYSTALS bonus_ids: [ 1, 0, 2 ]");
  }
  ~UserIsleTest() override {
    // Done here, while the game and the services still exist; members are destroyed after this
    // body.
    home->Dispose();
    PlayerNotices::Get().ShowToast = notices;
    Game::SetInstance({});
  }

  Ref<UserData> Person(uint64_t id) {
    return UserData::Create(Read<protocol::UserInfo>("user_id: " + std::to_string(id)), *dicts);
  }
  Ref<world::UserIsle> Isle(const Ref<UserData>& owner, const std::string& information) {
    return Make<world::UserIsle>(owner, lumi, Read<ProtoGetUserIsleInfoAns::IsleInformation>(information),
                                 600000, game);
  }
  /// The server tells it of the own isle.
  template <class News>
  void Tell(Event<Shared<News>> WorldService::*event, const std::string& text) {
    (*ServiceFactory::GetService<WorldService>().*event)(Read<News>("owner_id: 1 " + text));
  }
  Ref<world::UserBuildingData> Shop() const {
    return As<world::UserBuildingData>(home->Model()->GetBuilding(BUILDING_SHOP));
  }
  /// Picks all three places; these are the server's answers.
  void Pick(const std::vector<int>& codes) {
    home->Controller()->CollectAllBonuses({1, 3});
    for (const int code : codes) {
      ASSERT_FALSE(connection->sent.empty());
      // Takes the newest command off the list before executing it, because a success may send the
      // next command at once and the next round has to find that one at the back. The copied Ref
      // keeps the command alive after pop_back.
      const Ref<SrvCommand> command = connection->sent.back();
      connection->sent.pop_back();
      const auto answer = std::make_shared<ProtoGetBonusAns>();
      answer->set_error_code(code);
      command->Execute(answer, 1);
    }
  }

  ResourcesEngine test;
  Ref<EventBus> bus = Make<EventBus>();
  Ref<ScriptedConnection> connection = Make<ScriptedConnection>();
  ServiceFactory factory{connection, Make<AppScope>()};
  Ref<SmallGame> game = SmallGame::Run();
  Ref<GivenDicts> dicts = Make<GivenDicts>(ROWS);
  Ref<World> sky = Make<World>(game);
  decltype(PlayerNotices::ShowToast) notices = PlayerNotices::Get().ShowToast;
  std::vector<std::string> toasts;
  Ref<UserData> lumi;
  Ref<world::UserIsle> home;
};

TEST_F(UserIsleTest, ABuildingGrows) {
  // The start and the cut to 30 s both report the current level, 1. News without remain_time means
  // that no time is left and reports 2; told twice, it stays at 2 and does not climb to 3.
  std::vector<uint32_t> levels;
  const auto keep = [&](const auto& args) { levels.push_back(args.Level); };
  bus->IsleScope->StartBuildEvent += keep;
  bus->IsleScope->AccelerateBuildEvent += keep;
  Tell(&WorldService::BuildingStartedEvent, "building_type: 3 back_timer: 90000");
  EXPECT_TRUE(Shop()->IsUpgrading());
  Tell(&WorldService::BuildingAcceleratedEvent, "building_type: 3 remain_time: 30000");
  Tell(&WorldService::BuildingAcceleratedEvent, "building_type: 3");
  Tell(&WorldService::BuildingAcceleratedEvent, "building_type: 3");
  EXPECT_THAT(levels, ElementsAre(1, 1, 2, 2));
  Tell(&WorldService::BuildingFinishedEvent, "building_view_id: 32 level: 2");
  EXPECT_EQ(Shop()->Level(), 2u);
  EXPECT_EQ(Shop()->IsleViewAssetId(), "large");
  EXPECT_EQ(toasts.size(), 1u);
  // View 99 is not in the tables, so the news is ignored together with its level.
  Tell(&WorldService::BuildingFinishedEvent, "building_view_id: 99 level: 3");
  EXPECT_EQ(Shop()->Level(), 2u);
}

TEST_F(UserIsleTest, NewsOfOtherIslesChangeNothing) {
  const auto other = Isle(Person(2), "buildings { building_view_id: 31 building_info { type: 3 level: 1 } }");
  Tell(&WorldService::BuildingFinishedEvent, "building_view_id: 32 level: 2");
  EXPECT_EQ(other->Model()->GetBuildingLevel(BUILDING_SHOP), 1u);
  other->Dispose();
  // A disposed isle must have stopped listening, so this news has to pass without reaching it.
  Tell(&WorldService::BuildingFinishedEvent, "building_view_id: 32 level: 2");
}

TEST_F(UserIsleTest, AnotherLookLeavesTheWorkAsItIs) {
  Tell(&WorldService::BuildingStartedEvent, "building_type: 3 back_timer: 90000");
  test.Advance(60);
  Tell(&WorldService::UserIsleBuildingViewChangedEvent, "building_view_id: 32");
  EXPECT_EQ(Shop()->IsleViewAssetId(), "large");
  // 90 s less the 60 s gone by: a change of view must not restart the timer.
  EXPECT_NEAR(Shop()->UpgradeBacktime()->Backtime(), 30, 0.5);
}

TEST_F(UserIsleTest, OneStartAtATime) {
  home->Controller()->StartBuild(BUILDING_SHOP);
  // Swallowed, as the first start still awaits its answer. `sent` keeps commands that Answer has
  // served, so the counts below are running totals.
  home->Controller()->StartBuild(BUILDING_SHOP);
  EXPECT_EQ(connection->sent.size(), 1u);
  connection->Answer<ProtoStartBuildingAns>([](auto&) {});
  home->Controller()->StartBuild(BUILDING_SHOP);
  EXPECT_EQ(connection->sent.size(), 2u);

  // The pending start is lost with the connection, which must lift the block just as an answer
  // would.
  connection->SetState(ConnectionStates::CLOSE);
  test.Advance(0.1);
  connection->SetState(ConnectionStates::OPEN);
  home->Controller()->StartBuild(BUILDING_SHOP);
  EXPECT_EQ(connection->sent.size(), 3u);
}

TEST_F(UserIsleTest, ARefusedBuildingTellsThePriceThatThePlayerHasSeen) {
  double price = 0;
  const FeatureCalls calls = FeatureCalls::Get();
  // The lambda refers to a local variable, so the copy in `calls` has to go back before the test
  // ends.
  FeatureCalls::Get().ShowRequirementsWindow = [&](const auto&, const auto&, const auto& requirement,
                                                   const auto&) {
    price = requirement->price().money_game();
  };
  home->Controller()->StartBuild(BUILDING_SHOP);
  connection->Answer<ProtoStartBuildingAns>([](auto& answer) { answer.set_error_code(-1000); });
  FeatureCalls::Get() = calls;
  // The table's 100 times the coefficient 2, not the bare 100.
  EXPECT_EQ(price, 200);
}

TEST_F(UserIsleTest, FruitCostsALicence) {
  lumi->SetLicenseCount(2);
  std::vector<uint64_t> picked;
  home->Events()->IsleBonusCollectedEvent += [&](uint32_t place) { picked.push_back(place); };
  // bonus_ids 1, 0, 2 put fruit at places 1 and 3, counted from one, and leave place 2 empty. The
  // two picks together cost one licence, from 2 to 1, and show one toast.
  Pick({0, 0});
  EXPECT_THAT(picked, ElementsAre(1, 3));
  EXPECT_THAT(home->Model()->IsleInformation()->bonus_ids(), ElementsAre(0, 0, 0));
  EXPECT_EQ(lumi->LicenseCount(), 1u);
  EXPECT_EQ(toasts.size(), 1u);
  Pick({});
  EXPECT_THAT(connection->sent, IsEmpty());
}

TEST_F(UserIsleTest, ARefusedFruitCanBePickedLater) {
  lumi->SetLicenseCount(2);
  Pick({ProtoGetBonusAns::USER_NEED_REGEN});
  EXPECT_EQ(lumi->LicenseCount(), 2u);
  EXPECT_THAT(toasts, IsEmpty());
  Pick({0});
  EXPECT_EQ(connection->sent.size(), 1u);
  connection->SetState(ConnectionStates::CLOSE);
  test.Advance(0.1);
  connection->SetState(ConnectionStates::OPEN);
  // Drops the lost command, so that Pick answers those sent from here on.
  connection->sent.clear();
  Pick({0, 0});
}

TEST_F(UserIsleTest, AnIsleMayTurnToDiamonds) {
  int found = 0;
  home->Events()->DiamondIsleFoundEvent += [&] { ++found; };
  // The isle was built with CRYSTALS; this answer changes its bonus to DIAMONDS, and picking can
  // go on afterwards.
  Pick({ProtoGetBonusAns::LUCKY_ISLE});
  EXPECT_EQ(found, 1);
  EXPECT_EQ(home->Model()->IsleBonusResourceType(), DIAMONDS);
  EXPECT_EQ(lumi->LicenseCount(), 0u);
  Pick({0, 0});
  EXPECT_THAT(home->Model()->IsleInformation()->bonus_ids(), ElementsAre(0, 0, 0));
}

TEST_F(UserIsleTest, DecorationsComeAndGo) {
  std::vector<uint32_t> told;
  home->Events()->DecorationAddedEvent += [&](uint32_t id) { told.push_back(id); };
  Tell(&WorldService::UserIsleDecorationAddedEvent, "decoration_ids: [ 7, 8 ]");
  Tell(&WorldService::UserIsleDecorationAddedEvent, "decoration_ids: [ 8, 9 ]");
  Tell(&WorldService::UserIsleDecorationRemovedEvent, "decoration_ids: [ 7, 6 ]");
  // 8 is reported twice because the event repeats what the server says, while the model holds it
  // once. Removing 6, which is not there, changes nothing.
  EXPECT_THAT(told, ElementsAre(7, 8, 8, 9));
  EXPECT_THAT(home->Model()->IsleInformation()->decoration_ids(), ElementsAre(8, 9));
}

TEST_F(UserIsleTest, AccountsHaveTheirMarkers) {
  // On somebody else's isle the server's two flags decide; on the player's own isle, below, his
  // accounts do.
  const auto marked = Isle(Person(2), "isle_id: 1 show_arena_marker: true show_shop_marker: true");
  EXPECT_EQ(marked->Model()->CurrentAccountMarkers().size(), 2u);
  marked->Dispose();

  EXPECT_THAT(home->Model()->CurrentAccountMarkers(), IsEmpty());
  int changes = 0;
  home->Events()->AccountMarkersChangedEvent += [&] { ++changes; };
  google::protobuf::RepeatedPtrField<protocol::AccountInfo> accounts;
  *accounts.Add() = *Read<protocol::AccountInfo>("account_id: 1 back_timer: 60000");
  lumi->Accounts()->SetAccounts(accounts);
  // The same list again is no change, so `changes` stays at 1.
  lumi->Accounts()->SetAccounts(accounts);
  EXPECT_EQ(changes, 1);
  ASSERT_EQ(home->Model()->CurrentAccountMarkers().size(), 1u);
  EXPECT_EQ(home->Model()->CurrentAccountMarkers()[0].Position.x, 5);
}

TEST_F(UserIsleTest, AnEmptyPlaceWaitsForItsMonster) {
  // The wait is 5000 ms: nothing is asked after 3 s, and after 6 s the owner's id, 2, has been
  // noted.
  const auto other = Isle(Person(2), "monster_info { respawn_timer: 5000 }");
  test.Advance(3);
  EXPECT_THAT(sky->asked, IsEmpty());
  test.Advance(3);
  EXPECT_THAT(sky->asked, ElementsAre(2));
  other->Controller()->SetIsleInformation(
      Read<ProtoGetUserIsleInfoAns::IsleInformation>("monster_info { respawn_timer: 5000 }"));
  other->Model()->SetMonster(nullptr);
  // A new wait of 5 s has begun, but a monster that flew away ends it, so 10 s later there is
  // still one request.
  sky->Events()->MonsterChangedEvent(2, world::MonsterChangeReason::FLEW_AWAY);
  test.Advance(10);
  EXPECT_THAT(sky->asked, ElementsAre(2));
  other->Dispose();
}

TEST_F(UserIsleTest, WhatOpensOnAnIsle) {
  const std::string all = [] {
    std::string buildings;
    for (int type = BUILDING_TREE; type <= BUILDING_CAVE; ++type) {
      buildings += "buildings { building_info { type: " + std::to_string(type) + " level: 1 } }";
    }
    return buildings;
  }();
  std::vector<int> opened;
  // A copy of the global table, put back at the end because the openers added below refer to the
  // local `opened`.
  const auto openersBefore = IsleOpeners::All();
  for (int type = BUILDING_TREE; type <= BUILDING_CAVE; ++type) {
    IsleOpeners::Add(type, [&opened, type](const Ref<world::UserIsle>&) { opened.push_back(type); });
  }
  const auto openAll = [&](const Ref<world::UserIsle>& isle) {
    for (uint32_t type = BUILDING_TREE; type <= BUILDING_CAVE; ++type) {
      isle->TryOpenBuildingByType(type);
    }
    isle->Dispose();
    // Must open nothing after Dispose; otherwise a second BUILDING_TREE would end the list.
    isle->TryOpenBuildingByType(BUILDING_TREE);
    return std::exchange(opened, {});
  };
  EXPECT_THAT(openAll(Isle(lumi, all)),
              ElementsAre(BUILDING_TREE, BUILDING_SHOP, BUILDING_SCHOOL, BUILDING_CAVE));
  // The cave opens for its owner alone, though this isle has the same buildings at level 1.
  EXPECT_THAT(openAll(Isle(Person(2), all)), ElementsAre(BUILDING_TREE, BUILDING_SHOP, BUILDING_SCHOOL));
  // Without a level the building stands at 0, and then even the owner can't open it.
  EXPECT_THAT(openAll(Isle(lumi, "buildings { building_info { type: 3 } }")), IsEmpty());
  IsleOpeners::All() = openersBefore;
}

TEST_F(UserIsleTest, AnIsleGrowsStale) {
  // The isle's life is 600 s, counted from its making in the constructor: 599 s is within it, 602
  // s beyond.
  test.Advance(599);
  EXPECT_FALSE(home->IsDeprecated());
  test.Advance(3);
  EXPECT_TRUE(home->IsDeprecated());
}

}  // namespace

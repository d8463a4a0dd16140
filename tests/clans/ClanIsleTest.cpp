/*
 * Plays visits to clan isles in a whole running game against a practice server, covering paid
 * building work, news about buildings and the opening of what stands there. A test starts with
 * Begin, which gets into the game and fetches the world manager, or with BeginOn, which travels on
 * to an isle. It then acts through the client or changes the server with Do and Push. The client
 * catches up as the game runs, so tests wait for a condition before they check the outcome.
 */
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "engine/scene/Templates.h"
#include "practice/clans/Clan.h"
#include "practice/World.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/isles/ClanBuildingData.h"
#include "session/isles/WorldModel.h"
#include "session/managers/ClansManager.h"
#include "session/managers/FeatureWindows.h"
#include "session/managers/WorldManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/DialogWindow.h"
#include "world/clan/ClanBuildingInfoView.h"
#include "world/clan/ClanIsleOpeners.h"

namespace {

using namespace protocol::consts;
using namespace protocol::clanIsle;
using world::ClanIsle;

// The clan after this one, OWN_CLAN + 1, serves as the foreign one.
constexpr uint64_t OWN_CLAN = practice::FIRST_CLAN;

class ClanIsleTest : public WholeGame {
 protected:
  // Returns void because gtest's ASSERT macros can stand only in functions that do.
  void Begin() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    sky = ::Game::Instance()->Get<WorldManager>();
  }
  void BeginOn(uint64_t clan) {
    Begin();
    sky->GoToClanIsleById(clan);
    // Waits for the arrival too, since an isle can be the model's current one before it says so
    // itself. Isle() is asked first, as it is empty away from clan isles.
    ASSERT_TRUE(test.RunFastUntil([&] { return Isle() && Isle()->Id() == clan && Isle()->IsCurrentIsle(); }));
  }
  Ref<ClanIsle> Isle() const { return As<ClanIsle>(sky->Model()->CurrentIsle()); }
  Ref<world::BaseBuildingData> Building(uint32_t type) const { return Isle()->Model()->GetBuilding(type); }
  static PopupController& Popups() { return IApp::Instance().PopupController(); }

  /// The panel as a building's window has it.
  Ref<SceneObject> ShowPanel(uint32_t type) {
    // The panel must lie under the world's root before Init ties it to the isle. The isle has to
    // be there already, so call this after BeginOn.
    const auto panel = Templates::Get()
                           .Parse(R"(<Canvas><ClanBuildingInfoView layout="column"><Text field="_titleLabel"/>
                                       <LevelCounterPlate/><BuildingPanel discounts="CLAN_ISLE_BUILDINGS"/>
                                     </ClanBuildingInfoView></Canvas>)")
                           ->Copy(&World::Get().Root());
    panel->GetBelow<world::ClanBuildingInfoView>()->Init(Isle(), type);
    return panel;
  }
  // Changes the server's side alone. The client's payer learns of it later, so callers wait for
  // the new balance before they click.
  void SetTreasury(double crystals, double diamonds) {
    server.Do([&] {
      protocol::NullableResourceSet amounts = practice::AsNews({});
      amounts.set_money_game(crystals);
      amounts.set_money_real(diamonds);
      practice::OwnClan(server)->treasury.Set(amounts);
    });
  }

  Ref<WorldManager> sky;
};

/// The button that says so.
Ref<Button> ButtonOf(const SceneObject& place, const std::string& words) {
  for (const auto& button : place.AllBelow<Button>()) {
    for (const auto& text : button->GetObject().AllBelow<Text>()) {
      // The words must match exactly. An empty result is of use as well: it is how a test says
      // that no such button is shown.
      if (text->GetText() == words) {
        return button;
      }
    }
  }
  return {};
}

// Follows one upgrade from a treasury that is too poor, through a double click, to its early end
// for a price that has to be confirmed.
TEST_F(ClanIsleTest, TheHeadBuildsForTheTreasurysMoneyAndPaysOnce) {
  BeginOn(OWN_CLAN);
  const auto panel = ShowPanel(BUILDING_MAGIC_TOWER);
  const auto build = ButtonOf(*panel, "Upgrade");
  ASSERT_TRUE(build);
  SetTreasury(10, 0);
  ASSERT_TRUE(test.RunFastUntil(
      [] { return ::Game::Instance()->Get<ClansManager>()->Payer()->Balance(MoneyType::CRYSTALS) == 10; }));
  build->ClickedEvent();
  EXPECT_TRUE(Popups().HasOpenWindow<DialogWindow>()) << "who can't pay is told";
  EXPECT_EQ(Count(CLAN_ISLAND, START_CLAN_BUILDING), 0);
  // Clears the dialog about the missing money, so that the next one found is the question about
  // accelerating.
  Popups().CloseAllForce();

  SetTreasury(3000, 5);
  ASSERT_TRUE(test.RunFastUntil(
      [] { return ::Game::Instance()->Get<ClansManager>()->Payer()->Balance(MoneyType::CRYSTALS) == 3000; }));
  build->ClickedEvent();
  // Clicked again before the game runs on, when the first answer can't have come yet. The second
  // click must not send, or pay for, another start.
  build->ClickedEvent();
  ASSERT_TRUE(test.RunFastUntil([this] { return Building(BUILDING_MAGIC_TOWER)->IsUpgrading(); }));
  EXPECT_EQ(Count(CLAN_ISLAND, START_CLAN_BUILDING), 1);

  panel->GetBelow<WorkView>()->AccelerateButton().ClickedEvent();
  ASSERT_TRUE(Popups().HasOpenWindow<DialogWindow>());
  ButtonOf(Popups().GetLastWindow<DialogWindow>()->GetObject(), DialogWindow::YES_LABEL())->ClickedEvent();
  ASSERT_TRUE(test.RunFastUntil([this] { return Building(BUILDING_MAGIC_TOWER)->Level() == 2; }));
  EXPECT_EQ(Count(CLAN_ISLAND, ACCELERATE_CLAN_BUILDING), 1);
  EXPECT_FALSE(Building(BUILDING_MAGIC_TOWER)->IsUpgrading());
}

TEST_F(ClanIsleTest, WorkWhoseAnswerWasLostIsSeenOnceTheLineIsBack) {
  BeginOn(OWN_CLAN);
  // The server still carries out the command and just its answer is lost. The client therefore has
  // to learn of the work from the state it gets later, without sending the command again, and the
  // payer must be free for the next purchase.
  server.LoseAnswer(CLAN_ISLAND, START_CLAN_BUILDING);
  Isle()->Controller()->StartBuild(BUILDING_GOLEM);
  // Here time may not fly: the new line would seem too slow.
  ASSERT_TRUE(test.RunUntil([this] { return Building(BUILDING_GOLEM)->IsUpgrading(); }));
  EXPECT_EQ(Count(CLAN_ISLAND, START_CLAN_BUILDING), 1);
  EXPECT_FALSE(::Game::Instance()->Get<ClansManager>()->Payer()->IsPaying());
}

TEST_F(ClanIsleTest, WhoIsNoLongerHeadOnlyLooksOn) {
  BeginOn(OWN_CLAN);
  const auto panel = ShowPanel(BUILDING_MAGIC_TOWER);
  ASSERT_TRUE(ButtonOf(*panel, "Upgrade"));
  server.Do([this] {
    auto& members = practice::OwnClan(server)->members;
    // The first member is the head, so the swap hands the clan over. It comes before the news is
    // filled in, because the news names the new members[0].
    std::swap(members[0], members[1]);
    protocol::clans::ProtoClanLeaderChangedEvt news;
    news.set_clan_id(OWN_CLAN);
    news.mutable_new_leader()->set_user_id(members[0]);
    server.Push(CLANS, protocol::clans::CLAN_LEADER_CHANGED, news);
  });
  // The panel isn't built anew here: the one already shown has to drop its button.
  ASSERT_TRUE(test.RunFastUntil([&] { return !ButtonOf(*panel, "Upgrade"); }));
  EXPECT_EQ(sky->Model()->User()->UserId(), practice::Hero::LUMI) << "the new head's record is another one";
}

TEST_F(ClanIsleTest, NewsOfBuildingsConcernOnlyTheIsleWhereThePlayerIs) {
  BeginOn(OWN_CLAN + 1);
  const auto first = Isle();
  sky->GoToClanIsleById(OWN_CLAN);
  ASSERT_TRUE(test.RunFastUntil([&] { return Isle()->Id() == OWN_CLAN && Isle()->IsCurrentIsle(); }));
  // After the move home the model offers the other clan's isle as a neighbour. The object visited
  // before is a thing of the past, as the last check confirms.
  const auto neighbour = As<ClanIsle>(sky->Model()->GetClanIsle(OWN_CLAN + 1));
  ASSERT_TRUE(neighbour);
  // Without this wait the level noted below might be read before the isle's data has come, and the
  // comparison would prove nothing.
  ASSERT_TRUE(test.RunFastUntil([&] { return neighbour->Model()->IsleInformation() != nullptr; }));
  const uint32_t before = neighbour->Model()->GetBuildingLevel(BUILDING_ZIGGURAT);
  ProtoBuildingFinishedEvt news;
  // This news names no clan, so the client has to apply it to the isle where the player is, and
  // the neighbour must keep its level.
  news.set_building_type(BUILDING_ZIGGURAT);
  news.set_new_level(7);
  server.Push(CLAN_ISLAND, BUILDING_FINISHED, news);
  ASSERT_TRUE(test.RunFastUntil([this] { return Building(BUILDING_ZIGGURAT)->Level() == 7; }));
  EXPECT_EQ(neighbour->Model()->GetBuildingLevel(BUILDING_ZIGGURAT), before);
  EXPECT_TRUE(first->IsDisposed());
}

TEST_F(ClanIsleTest, TheGolemsShieldEndsWithItsTime) {
  BeginOn(OWN_CLAN);
  int changes = 0;
  Isle()->Events()->GolemStateChangedEvent += [&] { ++changes; };
  const auto push = [this](uint64_t clan, uint32_t millis) {
    ProtoGolemStateChangedEvt news;
    news.set_clan_id(clan);
    news.set_backtimer(millis);
    server.Push(CLAN_ISLAND, GOLEM_STATE_CHANGED, news);
  };
  // The foreign news goes first and lasts ten minutes. If it were taken for the own golem's, it
  // would add a change too many and its long time would get in the way.
  push(OWN_CLAN + 1, 600'000);
  push(OWN_CLAN, 1500);
  ASSERT_TRUE(test.RunUntil([&] { return changes == 1; }));
  EXPECT_TRUE(Isle()->Model()->GolemHasShield());
  // No second news is pushed: the client's own timer has to end the shield after 1500 milliseconds
  // and tell of it.
  ASSERT_TRUE(test.RunUntil([&] { return changes == 2; })) << "else its bubble stays for ever";
  EXPECT_FALSE(Isle()->Model()->GolemHasShield());
}

TEST_F(ClanIsleTest, WhatOpensHangsOnItsLevelAndOnTheClan) {
  BeginOn(OWN_CLAN);
  // A copy to put back at the end. The openers added here refer to local variables of this test
  // and must not outlive it.
  const auto openers = ClanIsleOpeners::All();
  int opened = 0;
  for (const auto type : {BUILDING_ZIGGURAT, BUILDING_MAGIC_TOWER, BUILDING_GOLEM, BUILDING_CLAN_SHOP}) {
    ClanIsleOpeners::Add(type, [&](const Ref<ClanIsle>&) { ++opened; });
  }
  const auto own = Isle();
  sky->GoToClanIsleById(OWN_CLAN + 1);
  ASSERT_TRUE(test.RunFastUntil([&] { return Isle() != own && Isle()->IsCurrentIsle(); }));
  const auto expectOpen = [&](const Ref<ClanIsle>& isle, uint32_t type, uint32_t level, bool isOpen) {
    SCOPED_TRACE(testing::Message() << "clan " << isle->Id() << ", building " << type << ", level " << level);
    if (const auto building = isle->Model()->GetBuilding(type)) {
      building->SetLevel(level);
    }
    EXPECT_EQ(isle->TryOpenBuildingByType(type), isOpen);
  };
  // The foreign isle comes first because the player has just travelled there. The ziggurat opens
  // at level 0 on both isles, the golem from level 1 on both, the magic tower from level 1 on the
  // own isle alone, and the clan shop stays shut although it has an opener.
  for (const bool isOwn : {false, true}) {
    if (isOwn) {
      sky->GoToClanIsleById(OWN_CLAN);
      ASSERT_TRUE(test.RunFastUntil([&] { return Isle()->Id() == OWN_CLAN && Isle()->IsCurrentIsle(); }));
    }
    expectOpen(Isle(), BUILDING_ZIGGURAT, 0, true);
    expectOpen(Isle(), BUILDING_MAGIC_TOWER, 0, false);
    expectOpen(Isle(), BUILDING_MAGIC_TOWER, 1, isOwn);
    expectOpen(Isle(), BUILDING_GOLEM, 0, false);
    expectOpen(Isle(), BUILDING_GOLEM, 1, true);
    expectOpen(Isle(), BUILDING_CLAN_SHOP, 1, false);
  }
  // Two openings on the foreign isle, ziggurat and golem, and three at home with the tower: 2 + 3
  // = 5. A refused building must not have called its opener.
  EXPECT_EQ(opened, 5);
  EXPECT_FALSE(own->TryOpenBuildingByType(BUILDING_ZIGGURAT)) << "it is over";
  ClanIsleOpeners::All() = openers;
}

TEST_F(ClanIsleTest, TheLastWishCounts) {
  Begin();
  sky->GoToClanIsleById(OWN_CLAN);
  sky->GoHome();
  // Gives the journey that was called off time to arrive after all, which would show here. The
  // second half does the same the other way round.
  test.Advance(3);
  EXPECT_TRUE(sky->Model()->IsAtHome());
  sky->GoHome();
  sky->GoToClanIsleById(OWN_CLAN);
  ASSERT_TRUE(test.RunFastUntil([this] { return Isle() && Isle()->IsCurrentIsle(); }));
  test.Advance(3);
  EXPECT_TRUE(Isle());
}

TEST_F(ClanIsleTest, ADoorLeadsToTheBuildingFromAnywhere) {
  Begin();
  const auto openers = ClanIsleOpeners::All();
  std::vector<uint64_t> opened;
  ClanIsleOpeners::Add(BUILDING_ZIGGURAT, [&](const Ref<ClanIsle>& isle) { opened.push_back(isle->Id()); });
  FeatureWindows::Get().ShowClanIsleBuildings(sky->Model()->User());
  // The player is still at home, so the opener has to wait for the journey. Opening now would mean
  // that it got an isle where she is not.
  EXPECT_TRUE(opened.empty());
  ASSERT_TRUE(test.RunFastUntil([&] { return !opened.empty(); }));
  EXPECT_FALSE(sky->Model()->IsMovingOnWorldLevel);
  FeatureWindows::Get().ShowClanIsleBuildings(sky->Model()->User());
  // Already on the isle, the second call must open at once, so there is no waiting before this
  // check.
  EXPECT_EQ(opened, (std::vector<uint64_t>{OWN_CLAN, OWN_CLAN}));
  ClanIsleOpeners::All() = openers;
}

}  // namespace

/*
 * Leads a clan war from its declaration to the end of its fight, and checks what a member sees as
 * attacker, viewer and fighter. The practice server is steered by console lines through Order, and
 * the war's state is read back from the client's model, so a test gives an order and then waits
 * for State or the view to follow. BeginWar must come before Watches unless the test declares its
 * own war, because there is nothing to look at until a war is active. For the field itself, the
 * stones on the screen are compared with those the server holds.
 */
#include "clans/fight/ClanCombat.h"
#include "clans/fight/ClanCombatView.h"
#include "clans/info/ClanInfoWindow.h"
#include "clans/wars/ClanWarsManager.h"
#include "clans/wars/ClanWarsView.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "practice/clans/Clan.h"
#include "practice/combat/Fights.h"
#include "practice/server/Console.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/clans/ClansModel.h"
#include "session/combat/CombatManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::clanWar;
using protocol::consts::CLAN_WARS;
using std::chrono::milliseconds;

namespace {

class Wars : public WholeGame {
 protected:
  static constexpr uint64_t ENEMY = practice::LAST_CLAN - 3;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    wars = ::Game::Instance()->Get<ClanWarsManager>();
    clans = ::Game::Instance()->Get<ClansManager>();
    // Declaring a war is checked against the treasury, which arrives some time after the player is
    // in the game.
    ASSERT_TRUE(IsSoon([&] { return bool(clans->Treasury()); }));
  }
  bool IsSoon(const std::function<bool()>& isTrue) { return test.RunFastUntil(isTrue); }
  // Works outside server.Do as well as inside it, where a test needs the order to fall into the
  // same step as another change.
  void Order(const std::string& line) { practice::Obey(server, line); }

  // Gives the unknown state while there is no war, so tests can wait on it without looking for
  // null first.
  ClanWarStates State() const {
    const auto war = wars->Model()->WarInfo();
    return war ? war->war_state() : UNKNOWN_CLAN_WAR_STATE;
  }
  static protocol::ResourceSet Crystals(int amount) {
    protocol::ResourceSet set;
    set.set_money_game(amount);
    return set;
  }

  // The fight

  void SetThought(milliseconds thought) {
    // The rules are shared by all fighters. This also sets pace to 0, so a test that wants another
    // pace must set it afterwards.
    server.Do([&] {
      auto& rules = server.Remembered<practice::FightRules>(practice::GameServer::EVERYBODY);
      rules.pace = 0;
      rules.thought = thought;
    });
  }
  static Ref<clans::ClanCombatView> View() { return World::Get().Root().GetBelow<clans::ClanCombatView>(); }
  // The first order starts the preparation, the second ends it; tests can rely on an active war
  // from here on.
  void BeginWar() {
    Order("war");
    Order("war now");
    ASSERT_TRUE(IsSoon([&] { return State() == WAR_STATE_ACTIVE; }));
  }
  // False if view mode can't be entered, in which case nothing is waited for. Otherwise it waits
  // for the start button, which shows that the scene is ready to be used.
  bool Watches() {
    return ClanCombat::TryRunViewMode(::Game::Instance()) &&
           test.RunUntil([] { return View() && View()->StartButton().GetObject().IsActive(); });
  }
  // One number per cell in the order of StoneField::All, with 0 where no stone is shown. Needs the
  // view to exist.
  static std::string SeenStones() {
    std::string stones;
    for (const auto cell : practice::StoneField::All()) {
      const auto stone = View()->GameField().TryGetStoneComponentByCoords(cell.x, cell.y);
      stones += std::to_string(stone ? stone->StoneType() : 0);
    }
    return stones;
  }
  // The same string from the server's field, read inside server.Do. Without a fight it consists of
  // dashes, which can't equal what SeenStones builds from stone numbers.
  std::string TrueStones() {
    std::string stones;
    server.Do([&] {
      const auto* fight = server.Remembered<practice::Fights>().Current();
      for (const auto cell : practice::StoneField::All()) {
        stones += fight ? std::to_string(fight->Field().At(cell)) : "-";
      }
    });
    return stones;
  }

  Ref<ClanWarsManager> wars;
  Ref<ClansManager> clans;
};

TEST_F(Wars, TwoQuickPressesDeclareAndHurryOneWar) {
  const auto press = [&] { wars->Controller()->DeclareWar(ENEMY, Crystals(500), "They"); };
  press();
  press();
  ASSERT_TRUE(IsSoon([&] { return State() == WAR_STATE_PREPAIR; }));
  EXPECT_EQ(Count(CLAN_WARS, DECLARATE_WAR), 1);
  EXPECT_EQ(wars->Model()->EnemyClanId(), ENEMY);
  // The treasury held 3400 and the war cost 500, so 2900 means that the second press was free of
  // charge.
  EXPECT_EQ(clans->Treasury()->Money()->money_game(), 2900);

  wars->Controller()->AccelerateWarPreparation();
  wars->Controller()->AccelerateWarPreparation();
  ASSERT_TRUE(IsSoon([&] { return State() == WAR_STATE_ACCELERATED; }));
  // It begins so soon that nobody may pay for that again.
  wars->Controller()->AccelerateWarPreparation();
  test.Advance(1);
  // Three presses, one request: the second came before the answer, and the third is turned down by
  // the client with the message below.
  EXPECT_EQ(Count(CLAN_WARS, ACCELERATE_WAR_PREPARATION), 1);
  EXPECT_TRUE(IsShown("CLANS/CLAN_WARS/ACCELERATION_DISABLED"));
}

TEST_F(Wars, WhatTheTreasuryLacksIsntAskedFor) {
  Order("treasury money_game: 499");
  // The client must know of the 499 before the declaration, or it would judge by the old amount,
  // which is enough.
  ASSERT_TRUE(IsSoon([&] { return clans->Treasury()->Money()->money_game() == 499; }));
  wars->Controller()->DeclareWar(ENEMY, Crystals(500), "They");
  test.Advance(1);
  EXPECT_EQ(Count(CLAN_WARS, DECLARATE_WAR), 0);
  EXPECT_TRUE(IsShown("CLANS/OFFICE/NOT_ENOUGH_RESOURCES_TITLE"));
}

TEST_F(Wars, AWarThatComesWhileTheLineIsLostIsKnownAfterwards) {
  // The war starts in the same server step after the cut, so the client can't get the news of it
  // as it happens.
  server.Do([&] {
    server.Cut();
    Order("war");
  });
  ASSERT_TRUE(IsSoon([&] { return State() == WAR_STATE_PREPAIR; }));
  // The war made by this order was declared by the other side.
  EXPECT_FALSE(wars->Model()->IsAttacker());
  // It stays behind when the player goes.
  Order("expel");
  // Leaving the clan must clear both the active war and the enemy's id, though the war itself goes
  // on.
  EXPECT_TRUE(IsSoon([&] { return !wars->TryGetActiveWar(); }));
  EXPECT_EQ(wars->Model()->EnemyClanId(), 0u);
}

TEST_F(Wars, TheListsOfEnemiesScrollToTheirEnd) {
  clans->ShowClanInfoWindow(practice::FIRST_CLAN, ClansManager::Tab::WARS);
  const auto window = IApp::Instance().PopupController().GetLastWindow<ClanInfoWindow>();
  const auto view = window->GetObject().GetBelow<ClanWarsView>(true);
  ASSERT_TRUE(IsSoon([&] { return view->TabBar()->Data().size() == 3; }));
  view->TabBar()->SelectByIndex(1);
  auto& list = view->Politics()->List();
  ASSERT_TRUE(IsSoon([&] { return list.Data().Count() > 0; }));
  auto& golden = view->Politics()->Leagues().GetElementByIndex(1);
  golden.ClickedEvent(golden);
  int seen = 0;
  ASSERT_TRUE(IsSoon([&] {
    list.ScrollTo(list.Data().Count() - 1);
    // Compares the count of the previous check, so the loop scrolls once more after passing 600.
    // With counts of 580, 640 and 640 it sees 0, 580 and then 640, and stops at the third.
    return std::exchange(seen, list.Data().Count()) > 600;
  }));
  std::set<uint64_t> all;
  for (int i = 0; i < list.Data().Count(); ++i) {
    all.insert(list.Data()[i]->ClanData->ClanId());
  }
  // A set keeps each id once, so a clan that came on two pages makes it smaller than the list.
  EXPECT_EQ(static_cast<int>(all.size()), list.Data().Count()) << "some came twice";
}

TEST_F(Wars, NobodyWatchesAWarThatEndsWhileTheFieldIsPrepared) {
  BeginWar();
  ASSERT_TRUE(ClanCombat::TryRunViewMode(::Game::Instance()));
  // Waits for the request to be sent, so that the war ends after the client has asked to watch and
  // while it still prepares the field.
  ASSERT_TRUE(test.RunUntil([&] { return Count(CLAN_WARS, JOIN_COMBAT_AS_VIEWER) == 1; }));
  Order("war over");
  const auto fights = ::Game::Instance()->Get<CombatManager>();
  // Its scene takes another moment to go, if it was there already.
  EXPECT_TRUE(IsSoon([&] { return !fights->ShownCombat() && !View(); }));
}

TEST_F(Wars, WhoIsSentAwayWatchesNoMore) {
  BeginWar();
  // The fight has to be on the screen first, or its absence after the expulsion would prove
  // nothing.
  ASSERT_TRUE(Watches());
  Order("expel");
  const auto fights = ::Game::Instance()->Get<CombatManager>();
  EXPECT_TRUE(IsSoon([&] { return !fights->ShownCombat(); }));
}

TEST_F(Wars, AnEnemyOfOldIsntOfferedForNothing) {
  BeginWar();
  clans->ShowClanInfoWindow(clans->OwnClanId(), ClansManager::Tab::WARS);
  const auto find = [] { return World::Get().Root().GetBelow<ClanPoliticsView>(true); };
  Finger finger{test};
  ASSERT_TRUE(IsSoon([] { return bool(Finger::FindText("Politics")); }));
  finger.Tap("Politics");
  finger.Tap("At war");
  ASSERT_TRUE(find()->InfoBox().GetObject().IsActive());
  Order("war over");
  // The box was opened for a clan that was an enemy at the time; it must hide by itself when the
  // war is over, without another tap.
  EXPECT_TRUE(IsSoon([&] { return !find()->InfoBox().GetObject().IsActive(); }));
}

TEST_F(Wars, WhoComesFirstFindsNobodyOfHisClanAndMayStepIn) {
  wars->Controller()->DeclareWar(ENEMY, Crystals(500), "They");
  ASSERT_TRUE(IsSoon([&] { return State() == WAR_STATE_PREPAIR; }));
  Order("war now");
  ASSERT_TRUE(IsSoon([&] { return State() == WAR_STATE_ACTIVE; }));
  ASSERT_TRUE(Watches());
  // True stands for the own side. It is empty because no clanmate has come, yet the clan's title
  // is shown there all the same.
  EXPECT_FALSE(View()->PanelOf(true).Player());
  EXPECT_TRUE(View()->PanelOf(false).Player());
  EXPECT_TRUE(View()->ExitFromViewModeButton().GetObject().IsActive());
  EXPECT_EQ(View()->PlayersOf(true).ClanTitle(), clans->Model()->User()->ClanData->ClanInfo()->title());
  EXPECT_EQ(View()->TurnStatePointer().TurnState(), protocol::combat::NO_TURN);

  // Turns the viewer into a fighter in the same view: the empty panel gets its player, the turn is
  // his and his spells appear.
  View()->StartButton().ClickedEvent();
  ASSERT_TRUE(test.RunUntil([] { return bool(View()->PanelOf(true).Player()); }));
  EXPECT_EQ(View()->TurnStatePointer().TurnState(), protocol::combat::MY_TURN);
  EXPECT_FALSE(View()->Spells().empty());
}

TEST_F(Wars, WhoWatchesSeesEachMoveAndMakesNone) {
  BeginWar();
  // They begin before the scene is there.
  SetThought(milliseconds(400));
  ASSERT_TRUE(Watches());
  // With an hour to think, the others stop moving, so the two strings of stones can become equal
  // and stay so.
  SetThought(std::chrono::hours(1));
  EXPECT_TRUE(test.RunUntil([&] { return SeenStones() == TrueStones(); })) << SeenStones() << TrueStones();
  EXPECT_FALSE(View()->GameField().IsInteractive());
  EXPECT_NE(View()->TurnStatePointer().TurnState(), protocol::combat::MY_TURN);

  Order("turn 1");
  View()->StartButton().ClickedEvent();
  View()->StartButton().ClickedEvent();
  ASSERT_TRUE(test.RunUntil([] { return !View()->StartButton().GetObject().IsActive(); }));
  // The button was pressed twice before it went away, and one request to fight is all that may
  // follow.
  EXPECT_EQ(Count(CLAN_WARS, REQUEST_CLAN_COMBAT), 1);
  EXPECT_FALSE(View()->Spells().empty());
  EXPECT_FALSE(View()->ExitFromViewModeButton().GetObject().IsActive());

  // The others don't wait any more; each move takes its time, or they would be done.
  SetThought(milliseconds(400));
  // Comes after SetThought, which would put pace back to 0.
  server.Do([&] {
    server.Remembered<practice::FightRules>(practice::GameServer::EVERYBODY).pace = 1;
    server.Remembered<practice::Fights>().Tell();
  });
  // A clanmate's turn doesn't look like the player's own.
  ASSERT_TRUE(
      test.RunUntil([] { return View()->TurnStatePointer().TurnState() == protocol::combat::LEFT_PLAYER; }));
  EXPECT_TRUE(IsShown("COMBAT/TURN/FRIEND"));

  // Who falls looks on.
  server.Do([&] {
    // Health at 0 takes the fighter out, and Tell passes the change on to the client.
    auto& fights = server.Remembered<practice::Fights>();
    fights.Current()->Set(0, practice::Referee::HEALTH, 0);
    fights.Tell();
  });
  // The fallen player is back in the viewer's place: he may leave and has no spells, but unlike a
  // newcomer he isn't offered the start button again.
  ASSERT_TRUE(test.RunUntil([] { return View()->ExitFromViewModeButton().GetObject().IsActive(); }));
  EXPECT_TRUE(View()->Spells().empty());
  EXPECT_FALSE(View()->StartButton().GetObject().IsActive());

  // Time ends the war: nobody has won.
  Order("war over");
  EXPECT_TRUE(IsShownSoon("TIE"));
}

}  // namespace

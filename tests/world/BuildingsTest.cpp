/*
 * Plays through buildings, cave, monsters and looks in a whole game against a test server. Begin
 * logs in and fetches the player's isle, and OpenCave goes on from there to an open cave window.
 * The tests script the server's answers with On or send news with Push, press buttons, and let
 * time run until the answer has taken effect. Count tells how often a command reached the server,
 * which is how they prove that hasty or outdated presses cost nothing.
 */
#include "data/cost/Payer.h"
#include "data/monsters/MonsterData.h"
#include "engine/testing/Finger.h"
#include "engine/ui/PointerData.h"
#include "framework/app/IApp.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "practice/world/Isles.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCave.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/WorldModel.h"
#include "session/login/GameRestart.h"
#include "session/managers/AprsManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/elements/Links.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "views/dialogs/NotEnoughResourcesWindow.h"
#include "views/looks/AprInfoWindow.h"
#include "views/looks/ConfirmBuyAprWindow.h"
#include "world/buildings/BuildingInfoViewMediator.h"
#include "world/buildings/TreeWindow.h"
#include "world/cave/CaveWindow.h"

namespace {

using namespace protocol::consts;
using namespace protocol::world;
using protocol::cave::ProtoGetCaveInfoAns;
using world::CaveWindow;

// The medal id under which the look is found in AprDataByMedalId. The server's news of a new medal
// uses the same id.
constexpr uint32_t LOOK_FOR_SALE = 23;

class BuildingsTest : public WholeGame {
 protected:
  // Fills isle, which the other helpers and the tests rely on, so it has to run before them. It
  // returns void because ASSERT_TRUE leaves the function with a plain return.
  void Begin() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    isle = ::Game::Instance()->Get<WorldManager>()->Model()->OwnUserIsle;
  }
  void OpenCave() {
    Begin();
    cave = Popups().Show<CaveWindow>(Make<world::CaveWindowArgs>(isle, BUILDING_CAVE));
    // The close button can't be used right after opening. Waiting for it makes sure that the
    // window is ready before a test goes on.
    ASSERT_TRUE(test.RunFastUntil([this] { return cave->CloseButton().IsInteractable(); }));
  }
  Ref<world::BaseBuildingData> Cave() const { return isle->Model()->GetBuilding(BUILDING_CAVE); }
  static PopupController& Popups() { return IApp::Instance().PopupController(); }
  static bool IsShown(const Component& part) { return part.GetObject().IsActive(); }

  // Tells the client which monster is in the cave now. Zero stands for none, as the test of the
  // vanished horde uses it.
  void PushMonster(uint32_t monster) {
    ProtoGetCaveInfoAns news;
    news.set_monster_id(monster);
    server.Push(CAVE, protocol::cave::NEW_MONSTER_IN_CAVE, news);
  }

  Ref<world::UserIsle> isle;
  Ref<CaveWindow> cave;
};

TEST_F(BuildingsTest, TwoPressesBuildAndPayOnce) {
  Begin();
  const auto window = Popups().Show<world::TreeWindow2>(Make<world::TreeWindow2Args>(isle, BUILDING_TREE));
  const auto place = window->GetBelow<world::TreeView2>()->GetBuildingView(BUILDING_CAVE);
  ButtonWithCost& button = place->GetBelow<BuildButtonWithStates>()->ButtonWithCost();
  // The event is raised twice without a frame in between, so no answer from the server can have
  // arrived before the second press.
  button.ClickedEvent();
  button.ClickedEvent();
  // The first press closes the price until the server has answered. That lock is what swallows the
  // second press, and it must be open again once the work has begun.
  EXPECT_FALSE(button.Price().IsOpen());
  ASSERT_TRUE(test.RunFastUntil([this] { return Cave()->IsUpgrading(); }));
  EXPECT_EQ(Count(WORLD, START_BUILDING), 1);
  EXPECT_TRUE(button.Price().IsOpen());
}

TEST_F(BuildingsTest, AHastySecondPressDoesntHurryTheWork) {
  Begin();
  const auto window = Popups().Show<world::TreeWindow2>(Make<world::TreeWindow2Args>(isle, BUILDING_TREE));
  test.Advance(0.5);
  Finger finger(test);
  // The point is worked out once and kept. When the work begins, the same spot no longer starts
  // the building but offers to speed it up, and a finger that taps twice hits just that.
  const Vector2 place = Finger::PointOf(window->GetBelow<world::TreeView2>()
                                            ->GetBuildingView(BUILDING_CAVE)
                                            ->GetBelow<BuildButtonWithStates>()
                                            ->ButtonWithCost());
  finger.Tap(place);
  ASSERT_TRUE(test.RunUntil([this] { return Cave()->IsUpgrading(); }));
  // This tap comes as soon as the work has begun and must be ignored. Half a second later the same
  // tap counts, and another window lies on top.
  finger.Tap(place);
  test.Advance(0.5);
  EXPECT_EQ(Popups().TopWindow(), window);
  finger.Tap(place);
  EXPECT_NE(Popups().TopWindow(), window) << "it asks whether to pay";
}

TEST_F(BuildingsTest, ARefusalChangesNothing) {
  Begin();
  // The server answers with an error instead of starting the work. The client must show that
  // resources are lacking and leave the cave at level 0, without having assumed success.
  server.On(WORLD, START_BUILDING, "error_code: -13");
  isle->Controller()->StartBuild(BUILDING_CAVE);
  ASSERT_TRUE(test.RunFastUntil([] { return Popups().HasOpenWindow<NotEnoughResourcesWindow>(); }));
  EXPECT_FALSE(Cave()->IsUpgrading());
  EXPECT_EQ(Cave()->Level(), 0u);
}

TEST_F(BuildingsTest, ATallerTreeGivesMoreAtOnce) {
  Begin();
  const auto player = ::Game::Instance()->Get<UserManager>()->Model();
  // The upper limit isn't there right after the login. Without this wait the test might compare
  // with 0, and any later value would pass as more.
  ASSERT_TRUE(test.RunFastUntil([&] { return player->CurrentEnergyRegenStatus()->MaxEnergy() > 0; }));
  const uint32_t energy = player->CurrentEnergyRegenStatus()->MaxEnergy();
  // Despite its name this holds the level of the tree before the work ends.
  const uint32_t licences = player->User()->TreeLevel();
  // The tree is finished on the server's side, and both the energy limit and the tree's level must
  // follow in the running game, without a new login.
  server.Do([this] { practice::FinishBuilding(server, BUILDING_TREE); });
  EXPECT_TRUE(test.RunFastUntil([&] { return player->CurrentEnergyRegenStatus()->MaxEnergy() > energy; }));
  EXPECT_EQ(player->User()->TreeLevel(), licences + 1);
}

TEST_F(BuildingsTest, AnEndedWorkLeavesItsQuestionWithoutEffect) {
  Begin();
  isle->Controller()->StartBuild(BUILDING_CAVE);
  ASSERT_TRUE(test.RunFastUntil([this] { return Cave()->IsUpgrading(); }));
  // The question is opened while the work is still going on, and it stays open when the work ends
  // below.
  world::AskToAccelerateBuild(isle->Controller(), *Cave());
  const auto question = Popups().GetWindows<DialogWindow>().at(0);
  // The server reports that the cave has reached level 1. The owner's id makes the news count for
  // the player's own isle.
  ProtoBuildingFinishedEvt news;
  news.set_building_view_id(51);
  news.set_level(1);
  news.set_owner_id(isle->Id());
  server.Push(WORLD, BUILDING_FINISHED, news);
  ASSERT_TRUE(test.RunFastUntil([this] { return Cave()->Level() == 1; }));
  // The question is answered only now, when there is nothing left to speed up. No command may go
  // out, or the player would pay for finished work.
  question->GetBelow<Button>()->ClickedEvent();
  test.Advance(0.5);
  EXPECT_EQ(Count(WORLD, ACCELERATE_BUILDING), 0);
}

TEST_F(BuildingsTest, AMonsterIsFoughtOnlyOnceTheServerHasConfirmedIt) {
  OpenCave();
  // The answer to the search names the monster before the server has pushed it as the cave's
  // inhabitant. In between, its picture is shown but the attack button is not.
  server.On(CAVE, protocol::cave::SEARCH_CAVE, "monster_id: 103");
  cave->SearchButton().ClickedEvent();
  // The second press falls into the time in which the first search is unanswered, so the server
  // must see a single search.
  cave->SearchButton().ClickedEvent();
  ASSERT_TRUE(test.RunFastUntil([this] { return IsShown(cave->MonsterInfoView()); }));
  EXPECT_EQ(Count(CAVE, protocol::cave::SEARCH_CAVE), 1);
  const ButtonWithCost& attack = cave->MonsterInfoView().AttackButton();
  EXPECT_FALSE(IsShown(attack));
  // The news confirms the monster found by the search, and with it the attack button appears.
  PushMonster(103);
  ASSERT_TRUE(test.RunFastUntil([&] { return IsShown(attack); }));
  // Driving the monster away fails this time. A dialog reports it, and the monster's view must not
  // be hidden in advance.
  server.On(WORLD, KICK_MONSTER, "error_code: -7");
  cave->MonsterInfoView().KickButton().ClickedEvent();
  ASSERT_TRUE(test.RunFastUntil([] { return Popups().HasOpenWindow<DialogWindow>(); }));
  EXPECT_TRUE(IsShown(cave->MonsterInfoView())) << "whom the server doesn't drive away stays";
}

TEST_F(BuildingsTest, TheSecondOfTwoQuickPressesSearchesNoFurther) {
  OpenCave();
  server.On(CAVE, protocol::cave::SEARCH_CAVE, "rewards { reward_id: 1 params: 2500 }");
  const auto searches = [this] { return Count(CAVE, protocol::cave::SEARCH_CAVE); };
  const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
  Finger finger(test);
  test.Advance(0.5);
  finger.Tap(cave->SearchButton());
  // Waiting until the payer is done rules out the payment lock as the reason why the next tap
  // fails. What stops it is the short pause after the search.
  ASSERT_TRUE(test.RunUntil([&] { return searches() == 1 && !payer->IsPaying(); }));
  finger.Tap(cave->SearchButton());
  test.Advance(0.5);
  EXPECT_EQ(searches(), 1);
  // By now half a second has gone by, and the same tap leads to the second search. The pause must
  // not make the button useless for good.
  finger.Tap(cave->SearchButton());
  EXPECT_TRUE(test.RunUntil([&] { return searches() == 2; }));
}

TEST_F(BuildingsTest, AHordeThatCannotBeShownLocksNobodyIn) {
  // An answer without monsters: the cave has a horde according to the news, but there is nothing
  // to show.
  server.On(WORLD, GET_HORDE_STATE_INFO, "");
  OpenCave();
  // Waits for the given number of requests in all, then checks that the horde's view is hidden and
  // that the window can be closed. The count is a total, so the first call expects 1 and the
  // second 2.
  const auto expectOpen = [this](int asked) {
    ASSERT_TRUE(test.RunFastUntil([&] { return Count(WORLD, GET_HORDE_STATE_INFO) == asked; }));
    ASSERT_TRUE(test.RunFastUntil([this] { return cave->CloseButton().IsInteractable(); }));
    test.Advance(0.2);
    EXPECT_FALSE(IsShown(cave->HordeView()));
    EXPECT_TRUE(cave->CheckForClose());
  };
  PushMonster(110);
  expectOpen(1);
  // One whom the static data lack.
  server.On(WORLD, GET_HORDE_STATE_INFO,
            "monsters_info { monster_id: 110 } monsters_info { monster_id: 9999 }");
  // Makes the view ask for the horde again. The answer has one known monster and one that isn't in
  // the tables, and a single unknown one is enough to keep the whole horde hidden.
  cave->HordeView().SetMainMonsterId(110);
  expectOpen(2);
}

TEST_F(BuildingsTest, WhoHasBegunAHordeIsAskedBeforeHeLeaves) {
  server.On(WORLD, GET_HORDE_STATE_INFO,
            "monsters_info { monster_id: 110 } monsters_info { monster_id: 111 }");
  OpenCave();
  PushMonster(110);
  ASSERT_TRUE(test.RunFastUntil([this] { return IsShown(cave->HordeView()); }));
  // The window refuses to be closed just like that, because leaving would give up a horde that is
  // under way.
  EXPECT_FALSE(cave->CheckForClose());
  EXPECT_TRUE(IsShown(cave->HordeView().AttackButton()));
  // With two monsters in the answer there is no way to drive the horde away. Where the answer
  // holds just one, as in the test of what was found in the cave, that button is there.
  EXPECT_FALSE(IsShown(cave->HordeView().KickButton()));
  // The tree covers the cave window, which is then inactive but not closed.
  Popups().Show<world::TreeWindow2>(Make<world::TreeWindow2Args>(isle, BUILDING_TREE));
  EXPECT_FALSE(IsShown(*cave));
  // Closing everything takes the tree away but has to spare the cave, since its own check still
  // objects. It comes back into view.
  Popups().CloseAll(WindowCloseReason::unknown);
  EXPECT_TRUE(IsShown(*cave)) << "a covered horde is under way, too";
  // The player's own press on the close button brings up the question, and the cave stays open
  // until that is answered.
  cave->CloseButton().ClickedEvent();
  EXPECT_TRUE(Popups().HasOpenWindow<DialogWindow>());
  EXPECT_TRUE(Popups().HasOpenWindow<CaveWindow>());
}

TEST_F(BuildingsTest, AVanishedHordeIsLeftWithoutAQuestion) {
  server.On(WORLD, GET_HORDE_STATE_INFO,
            "monsters_info { monster_id: 110 } monsters_info { monster_id: 111 }");
  OpenCave();
  PushMonster(110);
  ASSERT_TRUE(test.RunFastUntil([this] { return IsShown(cave->HordeView()); }));
  // The horde ends from the server's side. After that the close button must work at once, with no
  // question about a fight that no longer exists.
  PushMonster(0);
  ASSERT_TRUE(test.RunFastUntil([this] { return !IsShown(cave->HordeView()); }));
  cave->CloseButton().ClickedEvent();
  EXPECT_FALSE(Popups().HasOpenWindow<DialogWindow>());
  EXPECT_FALSE(Popups().HasOpenWindow<CaveWindow>());
}

// Opens three places in turn and presses each usable button twice within one frame. The window is
// closed and opened anew for each button, because a press may have changed or closed it. Index 0
// takes the first button, index 1 the second of a fresh window, and so on until the index runs
// past the list.
TEST_F(BuildingsTest, EveryButtonTakesTwoPressesInOneFrame) {
  // No fight follows, which would take the isle away.
  server.On(WORLD, ATTACK_MONSTER, "");
  Begin();
  const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
  // Adds up the commands that may follow from a press with a price. The test compares the sum
  // before and after a press, so earlier rounds don't disturb it.
  const auto countPayments = [this] {
    return Count(WORLD, START_BUILDING) + Count(WORLD, ACCELERATE_BUILDING) + Count(WORLD, KICK_MONSTER) +
           Count(CAVE, protocol::cave::SEARCH_CAVE);
  };
  // The plus signs turn the enumerators into plain integers, which gives the list a single element
  // type.
  for (const int place : {+BUILDING_TREE, +BUILDING_CAVE, +ISLE_MONSTER}) {
    for (size_t index = 0;; ++index) {
      SCOPED_TRACE(testing::Message() << "place " << place << ", button " << index);
      Popups().CloseAllForce();
      // An earlier round may have driven the monster away. Then there is no window left to open
      // for this place, and the loop has to end here.
      if (place == ISLE_MONSTER && !isle->Model()->Monster()) {
        break;
      }
      ASSERT_TRUE(IsleOpeners::Open(place, isle));
      ASSERT_TRUE(test.RunUntil([] { return Popups().TopWindow() != nullptr; }));
      // Gives the window half a second to settle, so that the buttons are collected in the state
      // in which a player would press them.
      test.Advance(0.5);
      const auto window = Popups().TopWindow();
      auto buttons = window->GetObject().AllBelow<Button>();
      // Hidden and locked buttons are dropped, since a finger couldn't press them.
      std::erase_if(
          buttons, [](const auto& each) { return !each->GetObject().IsActive() || !each->IsInteractable(); });
      if (index >= buttons.size()) {
        break;
      }
      const auto button = buttons[index];
      // A button must have a listener or be a link in a text. Anything else would be a button that
      // can be pressed without effect.
      EXPECT_TRUE(!button->ClickedEvent.IsEmpty() || button->Get<WikiUriRouter>())
          << button->GetObject().Name() << " does nothing";
      const int before = countPayments();
      PointerData finger;
      button->OnPointerClick(finger);
      // The first press may have destroyed the button along with its window, and then there is
      // nothing left to press.
      if (button->IsAlive()) {
        button->OnPointerClick(finger);
      }
      test.Advance(0.3);
      // A payment that is still running would fall into the next round's count, so it has to end
      // first.
      ASSERT_TRUE(test.RunFastUntil([&] { return !payer->IsPaying(); }));
      // Many buttons cost nothing, so no payment is fine as well. Two for one button are not.
      EXPECT_LE(countPayments(), before + 1);
    }
  }
  // An exception in a listener might end up in the log without failing a check above, so the log
  // is searched at the end.
  for (const auto& entry : test.log) {
    EXPECT_NE(entry.kind, Log::Kind::EXCEPTION) << entry.text;
  }
}

TEST_F(BuildingsTest, WhatWasFoundInTheCaveTakesTwoPresses) {
  // The three empty answers replace what the server would do by itself, so the test alone decides
  // through PushMonster who is in the cave.
  server.On(WORLD, KICK_MONSTER, "");
  server.On(WORLD, ATTACK_MONSTER, "");
  server.On(WORLD, GET_HORDE_STATE_INFO, "monsters_info { monster_id: 110 }");
  OpenCave();
  // Who has this account isn't asked about worn things.
  server.Do([this] { practice::SetAccount(server, 1, std::chrono::hours(1)); });
  const auto pressTwice = [](ButtonWithCost& button) {
    button.ClickedEvent();
    button.ClickedEvent();
  };
  // Count goes on adding over the whole test, so one kick is expected after the first monster and
  // two after the second.
  int kicks = 0;
  for (const uint32_t monster : {103u, 110u}) {
    SCOPED_TRACE(monster);
    PushMonster(monster);
    // Monster 110 appears as a horde and 103 as a single one, and each has its button in a view of
    // its own.
    ButtonWithCost& kick =
        monster == 110 ? cave->HordeView().KickButton() : cave->MonsterInfoView().KickButton();
    ASSERT_TRUE(test.RunFastUntil([&] { return kick.GetObject().IsActive(); }));
    pressTwice(kick);
    // The button vanishes once the monster is gone. Waiting for it keeps the next monster's news
    // from mixing with the end of this kick.
    ASSERT_TRUE(test.RunFastUntil([&] { return !kick.GetObject().IsActive(); }));
    EXPECT_EQ(Count(WORLD, KICK_MONSTER), ++kicks);
  }
  // The horde was driven away in the loop, so it has to come once more before it can be attacked.
  PushMonster(110);
  ButtonWithCost& attack = cave->HordeView().AttackButton();
  ASSERT_TRUE(test.RunFastUntil([&] { return attack.GetObject().IsActive(); }));
  pressTwice(attack);
  ASSERT_TRUE(test.RunFastUntil([this] { return Count(WORLD, ATTACK_MONSTER) > 0; }));
  // A second attack would need a moment to reach the server. Without this pause the count below
  // could be right just because it was taken too early.
  test.Advance(0.5);
  EXPECT_EQ(Count(WORLD, ATTACK_MONSTER), 1);
  EXPECT_FALSE(Popups().HasOpenWindow<CaveWindow>());
}

// Piles up windows and questions that all belong to one game, restarts that game and checks that
// none of the looks' windows and dialogs reach the next one, where they would act on data that no
// longer count.
TEST_F(BuildingsTest, OpenWindowsAndQuestionsEndWithTheirGame) {
  OpenCave();
  Popups().Show<world::TreeWindow2>(Make<world::TreeWindow2Args>(isle, BUILDING_TREE));
  isle->Controller()->StartBuild(BUILDING_CAVE);
  ASSERT_TRUE(test.RunFastUntil([this] { return Cave()->IsUpgrading(); }));
  // Kept so that the new game can be told from the old one after the restart.
  const auto game = ::Game::Instance();
  const auto looks = game->Get<AprsManager>();
  looks->ShowAprsWindow();
  const auto look = looks->Controller()->Model()->AprDataByMedalId().at(LOOK_FOR_SALE);
  looks->ShowAprInfoWindow(look, {look}, looks->Controller());
  Popups().GetLastWindow<AprInfoWindow>()->BuyButton().ClickedEvent();
  ASSERT_TRUE(Popups().HasOpenWindow<ConfirmBuyAprWindow>());
  world::AskToAccelerateBuild(isle->Controller(), *Cave());
  IApp::Instance().GameRestart()->Restart(game);
  // Being in a game isn't enough as a sign, as that may still be the old one. The instance must
  // have changed, too.
  ASSERT_TRUE(test.RunFastUntil([&] { return IsInGame() && ::Game::Instance() != game; }));
  EXPECT_FALSE(Popups().HasOpenWindow<AprInfoWindow>());
  EXPECT_FALSE(Popups().HasOpenWindow<DialogWindow>());
}

TEST_F(BuildingsTest, ALookThatCameMeanwhileIsNotPaidFor) {
  Begin();
  const auto looks = ::Game::Instance()->Get<AprsManager>();
  const auto look = looks->Controller()->Model()->AprDataByMedalId().at(LOOK_FOR_SALE);
  looks->ShowAprInfoWindow(look, {look}, looks->Controller());
  // Leads to the question whether to buy, which is still open when the look arrives by another
  // way.
  Popups().GetLastWindow<AprInfoWindow>()->BuyButton().ClickedEvent();
  const auto question = Popups().GetLastWindow<ConfirmBuyAprWindow>();
  protocol::main::ProtoNewMedalsEvt news;
  news.add_medals()->set_medal_id(LOOK_FOR_SALE);
  server.Push(MAIN, protocol::main::NEW_MEDALS, news);
  // The press must come after the client has taken in the news, otherwise it would be an ordinary
  // purchase.
  ASSERT_TRUE(test.RunFastUntil([&] { return look->IsAprAchieved(); }));
  // Consent to an outdated question. The look is already the player's, so no purchase may be sent.
  question->GetBelow<ButtonWithCost>()->ClickedEvent();
  test.Advance(0.5);
  EXPECT_EQ(Count(SERVICE, protocol::services::BUY_MEDAL), 0);
}

}  // namespace

/*
 * Drives the monster windows of an isle inside a whole running game, by raising button events and
 * by changing the isle's monster. Open brings the player into the game and shows the window for
 * the current isle; Tell then plays the part of the server's news. Results are read from the popup
 * controller and from the count of kick requests.
 */
#include "framework/app/IApp.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/state/ClientStateHandlers.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"
#include "world/monsters/IsleMonsterInfoWindow.h"
#include "world/monsters/IsleMonsterInfoWindow2.h"

namespace {

using world::IsleMonsterInfoWindow2;
using world::MonsterChangeReason;

class MonsterWindowTest : public WholeGame {
 protected:
  // A failed assertion in here ends only Open, not the test that called it, so isle and window
  // would then still be null.
  void Open() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    isle = ::Game::Instance()->Get<WorldManager>()->Model()->CurrentUserIsle();
    window = Popups().Show<IsleMonsterInfoWindow2>(Make<world::AttackMonsterWindowArgs>(isle));
  }
  static PopupController& Popups() { return IApp::Instance().PopupController(); }
  int Kicks() const { return Count(protocol::consts::WORLD, protocol::world::KICK_MONSTER); }
  // The model changes before the event is raised, so a listener that reads the isle finds the new
  // monster.
  void Tell(const protocol::world::MonsterInfo* monster, MonsterChangeReason reason) {
    isle->Model()->SetMonster(monster);
    isle->Events()->MonsterChangedEvent(reason);
  }

  Ref<world::UserIsle> isle;
  Ref<IsleMonsterInfoWindow2> window;
};

TEST_F(MonsterWindowTest, OneKickAtATimeAndTheNextMonsterTakesThePlace) {
  Open();
  ButtonWithCost& button = window->MonsterInfoView().KickButton();
  const auto first = isle->Model()->Monster();
  button.ClickedEvent();
  // No time passes between the two clicks, so the second comes while the first kick is still
  // unanswered and must not be sent.
  button.ClickedEvent();
  EXPECT_FALSE(button.Price().IsOpen());
  // The place may be empty for a while, and null differs from the first monster too, so both
  // halves of the condition are needed.
  ASSERT_TRUE(
      test.RunFastUntil([&] { return isle->Model()->Monster() && isle->Model()->Monster() != first; }));
  EXPECT_EQ(Kicks(), 1);
  EXPECT_TRUE(button.Price().IsOpen());
  EXPECT_TRUE(Popups().HasOpenWindow<IsleMonsterInfoWindow2>());
}

TEST_F(MonsterWindowTest, AnEmptyPlaceTakesNoOrders) {
  Open();
  protocol::world::MonsterInfo nobody;
  // A record with a respawn timer and no monster id means an empty place, which is not the same as
  // no record at all: this one keeps the window open, the null below closes it.
  nobody.set_respawn_timer(60'000);
  Tell(&nobody, MonsterChangeReason::DEFAULT);
  window->MonsterInfoView().KickButton().ClickedEvent();
  window->MonsterInfoView().AttackButton().ClickedEvent();
  test.Advance(0.2);
  EXPECT_EQ(Kicks(), 0);
  EXPECT_TRUE(Popups().HasOpenWindow<IsleMonsterInfoWindow2>());
  Tell(nullptr, MonsterChangeReason::FLEW_AWAY);
  EXPECT_FALSE(Popups().HasOpenWindow<IsleMonsterInfoWindow2>());
  EXPECT_TRUE(Popups().HasOpenWindow<DialogWindow>());
}

TEST_F(MonsterWindowTest, AHordeThatSomebodyElseHasBeatenClosesItsWindow) {
  Open();
  // Closed first, so that the window found later is the one ShowMonsterWindow chose for monster
  // 110.
  window->Close(WindowCloseReason::button);
  protocol::world::MonsterInfo monster;
  monster.set_monster_id(110);
  Tell(&monster, MonsterChangeReason::DEFAULT);
  ASSERT_TRUE(isle->ShowMonsterWindow());
  EXPECT_TRUE(Popups().HasOpenWindow<world::IsleMonsterInfoWindow>());
  monster.Clear();
  monster.set_respawn_timer(60'000);
  Tell(&monster, MonsterChangeReason::DEFAULT);
  EXPECT_FALSE(Popups().HasOpenWindow<world::IsleMonsterInfoWindow>());
}

TEST_F(MonsterWindowTest, AHordeThatCantBeReachedOpensNothingElsewhere) {
  Start();
  ASSERT_TRUE(GetsIntoGame());
  server.On(protocol::consts::WORLD, protocol::world::GET_USER_ISLE_INFO, "status_code: NO_NEED_USERS");
  protocol::main::ProtoGetClientStateAns state;
  state.set_state(protocol::main::HORDE);
  state.add_params(77);
  ClientStateHandlers::Handle(::Game::Instance(), state);
  ASSERT_TRUE(test.RunUntil([&] { return bool(Popups().TopWindow()); }));
  // Takes away the popup that followed the refusal, so the last check can only find a window
  // opened by the journey to isle 11.
  Popups().CloseAllForce();
  const auto world = ::Game::Instance()->Get<WorldManager>();
  world->GoToUserIsleById(11);
  EXPECT_EQ(world->Model()->CurrentIsle()->Id(), 11u);
  EXPECT_FALSE(Popups().TopWindow());
}

}  // namespace

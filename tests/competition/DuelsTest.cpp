/*
 * Checks what a player sees of a duel between its announcement and its beginning or end. Pushes
 * announce it or pay it off, the practice server begins it, and the tests look at the duel window
 * and at the fight that the combat manager shows. Several tests let a second message overtake the
 * first, so that what was being prepared has to be dropped or used again. The player is 1, and the
 * side on which that number stands decides whether the window comes.
 */
#include "competition/duels/DuelCombat.h"
#include "competition/duels/DuelWindow.h"
#include "competition/tournaments/BlitzTournamentCombat.h"
#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "practice/combat/Fights.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicSettings.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModDuel.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/combat/CombatManager.h"
#include "session/login/GameRestart.h"
#include "session/managers/DuelManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::duel;
using protocol::consts::DUEL;

namespace {

struct DuelsTest : WholeGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }

  static Ref<DuelWindow> Window() { return IApp::Instance().PopupController().GetLastWindow<DuelWindow>(); }
  bool IsSoon(const std::function<bool()>& isTrue) { return test.RunFastUntil(isTrue); }

  // The default is ten minutes, far longer than a test runs, so a duel begins or ends by the
  // server's word and not by its countdown.
  void Announce(uint64_t attacker, uint64_t defender, uint64_t millis = 600'000) {
    DuelStateInfo state;
    state.set_attacker(attacker);
    state.set_defender(defender);
    state.set_backtimer(millis);
    state.set_duel_type(1);
    server.Push(DUEL, NEW_DUEL, state);
  }
  // Only the id is filled in, which is enough for the cache to give a UserData to show the window
  // with.
  Ref<UserData> Person(uint64_t id) {
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(id);
    return ::Game::Instance()->Get<CacheManager>()->UsersBasic()->GetData(info);
  }
  static Ref<DuelCombat> Combat() {
    // Empty when no fight is shown, but also when the shown one is of another kind.
    return As<DuelCombat>(::Game::Instance()->Get<CombatManager>()->ShownCombat());
  }
};

TEST_F(DuelsTest, AnAttackedPlayerCantLeaveBeforeTheDuelIsPaidOff) {
  Announce(26, 1);
  ASSERT_TRUE(IsSoon([] { return bool(Window()); }));
  // An order to close all windows mustn't remove this one while the player is under attack. The
  // pay-off then takes away both the window and the fight.
  IApp::Instance().PopupController().CloseAll(WindowCloseReason::close);
  EXPECT_TRUE(Window());
  ASSERT_TRUE(Combat());
  server.Push(DUEL, PAID_OFF, ProtoDuelPaidOffEvt());
  EXPECT_TRUE(IsSoon([] { return !Window() && !Combat(); }));
}

TEST_F(DuelsTest, AWindowThatWouldComeTooLateStaysClosed) {
  // The client has yet to ask who 4711 is, and the window waits for that. The pay-off is sent
  // right behind, so that it overtakes the window.
  Announce(4711, 1);
  server.Push(DUEL, PAID_OFF, ProtoDuelPaidOffEvt());
  const auto people = ::Game::Instance()->Get<CacheManager>()->UsersBasic();
  ASSERT_TRUE(IsSoon([&] { return bool(people->Find(4711)); })) << "it asks who that is";
  // The person is known now, so nothing else holds the window back, and a late one would show
  // within this time.
  test.Advance(0.5);
  EXPECT_FALSE(Window());
}

TEST_F(DuelsTest, NoWindowComesOverAFightThatWasCalledBeforeItsTime) {
  Announce(4711, 1);
  server.Do([this] {
    practice::FightMode duel;
    duel.rival = practice::FighterOf(server, 26);
    duel.type = protocol::combat::DUEL_COMBAT;
    server.Remembered<practice::Fights>().Begin(std::move(duel), {}, {});
  });
  ASSERT_TRUE(IsSoon([] { return Combat() && Combat()->GetState() == CombatStates::Process; }));
  // Makes sure that 4711 has been found. Otherwise the window could be missing just because it was
  // still waiting for that person.
  ASSERT_TRUE(::Game::Instance()->Get<CacheManager>()->UsersBasic()->Find(4711));
  EXPECT_FALSE(Window());
}

TEST_F(DuelsTest, AnnouncedAgainItIsTheSameFight) {
  Announce(1, 26);
  ASSERT_TRUE(IsSoon([] { return bool(Combat()); }));
  const auto combat = Combat();
  Announce(1, 26);
  test.Advance(0.5);
  // Compares the objects themselves, so a new fight with the same data would fail.
  EXPECT_EQ(Combat(), combat);
  EXPECT_FALSE(Window()) << "who attacks sees the waiting window";
}

TEST_F(DuelsTest, ARoundThatIsCalledInsteadIsFoughtAsWhatItIs) {
  Announce(26, 1);
  ASSERT_TRUE(IsSoon([] { return bool(Combat()); }));
  server.Do([this] {
    practice::FightMode round;
    round.rival = practice::FighterOf(server, 31);
    round.type = protocol::combat::BLITZ_TNM_COMBAT;
    server.Remembered<practice::Fights>().Begin(std::move(round), {}, {});
  });
  EXPECT_TRUE(IsSoon([] {
    // Read once, so that kind and state belong to the same fight. The kind is asked first, which
    // keeps GetState from being called when nothing is shown.
    const auto shown = ::Game::Instance()->Get<CombatManager>()->ShownCombat();
    return As<BlitzTournamentCombat>(shown) && shown->GetState() == CombatStates::Process;
  }));
}

/// Its countdown runs out between two questions, and nobody has heard the call.
TEST_F(DuelsTest, OneThatBeginsWhileTheGameStartsIsFought) {
  server.Do([this] {
    practice::FightMode duel;
    duel.rival = practice::FighterOf(server, 26);
    duel.type = protocol::combat::DUEL_COMBAT;
    server.Remembered<practice::Fights>().Begin(std::move(duel), {}, {});
  });
  // The first question hears of a duel. At the second the handler calls Heal and adds nothing to
  // its answer, though the fight has been running on the server since before the restart.
  server.OnForNow(protocol::consts::MAIN, protocol::main::GET_CLIENT_STATE, "state: DUEL");
  server.On(DUEL, GET_DUEL_STATE_INFO,
            [](practice::GameServer& server, ProtoGetDuelStateInfoAns&) { server.Heal(); });
  const auto before = ::Game::Instance();
  IApp::Instance().GameRestart()->Restart(before);
  // IsInGame may still be true of the old game, so the instance has to have changed as well.
  ASSERT_TRUE(test.RunUntil([&] { return ::Game::Instance() != before && IsInGame(); }));
  EXPECT_TRUE(IsSoon([] { return bool(Combat()); }));
}

TEST_F(DuelsTest, WhatWasAskedOfAnotherOpponentIsForgotten) {
  const auto duels = ::Game::Instance()->Get<DuelManager>();
  server.OnForNow(DUEL, GET_DUELS_INFO, "duels { type_id: 1 attack_price_coef: 1.7 }");
  duels->ShowDuelWindow(Person(26));
  const auto model = Window()->WindowArgs()->Controller->Model();
  // The window is there before the answer, so the price can be asked for only after this wait. The
  // 1.7 has to reach it: 85 is 50 times 1.7.
  ASSERT_TRUE(IsSoon([&] { return model->CurrentDuel.has_value(); }));
  EXPECT_EQ(model->RequirementOf(DuelState::ATTACKER)->price().money_game(), 85);
  // No frame runs between this call and the checks, so the old duel has to be dropped at once and
  // not when the next answer comes. Until then the button stays without effect.
  duels->ShowDuelWindow(Person(28));
  EXPECT_FALSE(model->CurrentDuel) << "nobody is attacked at the last one's price";
  EXPECT_FALSE(Window()->ActionButton().IsInteractable());
}

}  // namespace

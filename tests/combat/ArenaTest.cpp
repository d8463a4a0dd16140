/*
 * Drives fights from request to end against the practice server, and breaks them off by restart,
 * refusal, termination and silence. Each test enters the game, opens a fight through Search or
 * Attack and waits for a state of the client. Client and server each keep their own fight, so a
 * test often has to end both before the next one can begin.
 */
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/login/GameRestart.h"
#include "tests/combat/Arena.h"

using namespace protocol::combat;
using protocol::consts::STONE_GAME;
using protocol::consts::WORLD;
using protocol::world::ATTACK_MONSTER;

namespace {

TEST_F(Arena, OpensOneFightAtATime) {
  Enter();
  EXPECT_TRUE(Search());
  // The first search is still open, so neither a second one nor an attack may start beside it.
  EXPECT_FALSE(Search());
  EXPECT_FALSE(Attack());
  EXPECT_TRUE(test.RunUntil([&] { return Count(STONE_GAME, PUT_JOIN_REQUEST) > 0; }));
  EXPECT_FALSE(Search());
  Fight()->Leave();
  // Leave ends the fight for the client; the one on the server is cancelled by itself before the
  // next attack.
  server.Do([&] { server.Remembered<practice::Fights>().Cancel(); });
  EXPECT_TRUE(Attack());
  EXPECT_TRUE(test.RunUntil([&] { return Count(WORLD, ATTACK_MONSTER) > 0; }));
  // It is still the one request of the first search: the refused calls sent none, and the attack
  // went out as ATTACK_MONSTER.
  EXPECT_EQ(Count(STONE_GAME, PUT_JOIN_REQUEST), 1);
  Fight()->Leave();
}

TEST_F(Arena, TakesUpAFightAfterARestart) {
  Enter();
  for (const auto& start : {Search, Attack}) {
    ASSERT_TRUE(start());
    ASSERT_TRUE(test.RunFastUntil(IsFought));
    const auto before = ::Game::Instance();
    IApp::Instance().GameRestart()->Restart(before);
    // Nobody calls start again, so the new game must find the running fight by itself. Comparing
    // with the old instance keeps the wait from ending before the restart has happened.
    ASSERT_TRUE(test.RunFastUntil([&] { return ::Game::Instance() != before && IsInGame() && IsFought(); }));
    EndOnServer();
    EXPECT_TRUE(test.RunFastUntil(IsWorldShown));
  }
}

/// Wherever the server ends it, the player sees his isle again.
TEST_F(Arena, IsLeftForTheWorldAtEachStage) {
  Enter();
  // The moments at which the server breaks off, from right after the request to a fight that is
  // complete. The last entry also acts: it has the server end the fight, then waits for the client
  // to learn of it.
  const std::function<bool()> stages[] = {
      [] { return true; },
      [] { return Fight()->GetState() == CombatStates::Await; },
      [] { return !IsWorldShown(); },
      IsFought,
      [this] {
        if (IsFought()) {
          server.Do([&] {
            auto& fights = server.Remembered<practice::Fights>();
            // The condition is asked again and again, and the client may still be fighting after
            // the server has ended its fight, so End must not be called twice.
            if (fights.Current()) {
              fights.End(false);
            }
          });
        }
        return Fight()->GetState() == CombatStates::Complete;
      },
  };
  for (size_t i = 0; i < std::size(stages); ++i) {
    SCOPED_TRACE(i);
    // Requests add up over the rounds, so each round waits for one more than there were.
    const int asked = Count(STONE_GAME, PUT_JOIN_REQUEST);
    ASSERT_TRUE(Search());
    // Else the server ends none, and begins one behind that.
    ASSERT_TRUE(test.RunUntil([&] { return Count(STONE_GAME, PUT_JOIN_REQUEST) > asked; }));
    ASSERT_TRUE(test.RunFastUntil(stages[i]));
    EndOnServer();
    ASSERT_TRUE(test.RunFastUntil([] { return !Fight() && IsWorldShown(); }));
  }
}

TEST_F(Arena, ARefusedOneIsToldAndAnotherCanBeFought) {
  Enter();
  // The join handler reads this on each call: zero lets the player join, another value is sent as
  // the error. It is changed inside server.Do, like the other state of the server.
  int32_t refusal = 0;
  server.On(STONE_GAME, JOIN_TO_COMBAT, [&](practice::GameServer&, ProtoJoinToCombatAns& answer) {
    if (refusal) {
      answer.set_error_code(refusal);
    } else {
      server.Remembered<practice::Fights>().Join(answer);
    }
  });
  for (const auto& [code, text] : std::vector<std::pair<int32_t, const char*>>{
           {NO_SUCH_GAME, "ERRORS/COMBAT/COMBAT_NOT_FOUND"}, {TECHNICAL, "ERRORS/COMBAT/TECHNICAL"}}) {
    server.Do([&] { refusal = code; });
    ASSERT_TRUE(Attack());
    EXPECT_TRUE(IsShownSoon(text));
    ASSERT_TRUE(test.RunFastUntil([] { return !Fight() && IsWorldShown(); }));
    // A refused join never reached Fights, so what the attack began there is cancelled before the
    // next round.
    server.Do([&] { server.Remembered<practice::Fights>().Cancel(); });
  }
  server.Do([&] { refusal = 0; });
  ASSERT_TRUE(Attack());
  EXPECT_TRUE(test.RunFastUntil(IsFought));
}

/// It is refused for a fight that begins just then, whose call comes before the answer.
TEST_F(Arena, ARefusedOneMakesWayForTheOneThatWasCalled) {
  Enter();
  server.On(WORLD, ATTACK_MONSTER, [](practice::GameServer& server, ProtoRequestCombatAns& answer) {
    practice::FightMode other;
    other.rival = practice::FighterOf(server, 26);
    server.Remembered<practice::Fights>().Begin(std::move(other), {}, {});
    server.Push(STONE_GAME, JUMP_TO_COMBAT);
    answer.set_error_code(YOU_ARE_IN_BATTLE);
  });
  // The second round shows that the first left nothing behind that would block an attack.
  for (int i = 0; i < 2; ++i) {
    SCOPED_TRACE(i);
    ASSERT_TRUE(Attack());
    ASSERT_TRUE(test.RunFastUntil(IsFought));
    EndOnServer();
    ASSERT_TRUE(test.RunFastUntil([] { return !Fight() && IsWorldShown(); }));
  }
}

TEST_F(Arena, ASilentServerIsToldAndHoldsNobodyBack) {
  Enter();
  const std::function<bool()> stages[] = {
      [] { return true; },
      [] { return Fight()->GetState() == CombatStates::Await; },
      [] { return !IsWorldShown(); },
  };
  for (size_t i = 0; i < std::size(stages); ++i) {
    SCOPED_TRACE(i);
    // In the first round the server must be silent before the request goes out. In the others it
    // falls silent only when the stage is reached.
    if (i == 0) {
      server.SetFaults({.isHolding = true});
    }
    ASSERT_TRUE(Search());
    ASSERT_TRUE(test.RunFastUntil(stages[i]));
    server.SetFaults({.isHolding = true});
    ASSERT_TRUE(IsShownSoon("START/SILENT_SERVER"));
    server.SetFaults({});
    // Both ends are fine once the server speaks again: the fight goes on, or the player is back in
    // the world. Only the message must be gone.
    ASSERT_TRUE(test.RunFastUntil(
        [] { return !IsShown("START/SILENT_SERVER") && (IsFought() || (!Fight() && IsWorldShown())); }));
    if (Fight()) {
      EndOnServer();
    }
    ASSERT_TRUE(test.RunFastUntil([] { return !Fight() && IsWorldShown(); }));
  }
}

TEST_F(Arena, ASlowServerBringsAFightBack) {
  Enter();
  server.SetFaults({.isHolding = true});
  ASSERT_TRUE(Search());
  ASSERT_TRUE(IsShownSoon("START/SILENT_SERVER"));
  // The answers are late but not lost, so no fault is lifted here; the wait ends in a fight or in
  // the world.
  EXPECT_TRUE(RunSlowlyUntil([] { return IsFought() || (!Fight() && IsWorldShown()); }));
}

}  // namespace

#include "app/SceneAppManager.h"
#include "combat/arena/ArenaCombat.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "practice/Fights.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/combat/CombatManager.h"
#include "session/login/GameRestart.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::combat;
using protocol::consts::STONE_GAME;
using protocol::consts::WORLD;
using protocol::world::ATTACK_MONSTER;

namespace {

/// The dragon on somebody's isle.
struct Cloud final : Object, IMonsterSource {
  uint64_t OwnerId() const override { return 1; }
  Ref<MonsterData> Monster() const override { return monster; }

  Ref<MonsterData> monster = MonsterData::Create(101, {}, *::Game::Instance()->Get<IDictProvider>());
};

class Arena : public WholeGame {
 protected:
  void Enter() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    game = ::Game::Instance();
  }
  static bool Search() {
    return ArenaCombat::TryRun(::Game::Instance(), ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT, true);
  }
  static bool Attack() {
    return ArenaCombat::TryRun(::Game::Instance(), Make<arena::AttackRequestedMonster>(Make<Cloud>()));
  }
  static Ref<ICombat> Fight() { return ::Game::Instance()->Get<CombatManager>()->CurrentCombat(); }
  static bool IsFought() { return Fight() && Fight()->GetState() == CombatStates::Process; }
  static bool IsWorldShown() {
    return SceneAppManager::Instance().CurrentScenes().back() == Scenes::WorldScene;
  }
  void EndOnServer() {
    server.Do([&] { server.Remembered<practice::Fights>().Cancel(); });
    server.Push(STONE_GAME, COMBAT_TERMINATED);
  }

  Ref<IGame> game;
};

TEST_F(Arena, OpensOneFightAtATime) {
  Enter();
  EXPECT_TRUE(Search());
  EXPECT_FALSE(Search());
  EXPECT_FALSE(Attack());
  EXPECT_TRUE(test.RunUntil([&] { return Count(STONE_GAME, PUT_JOIN_REQUEST) > 0; }));
  EXPECT_FALSE(Search());
  Fight()->Leave();
  server.Do([&] { server.Remembered<practice::Fights>().Cancel(); });
  EXPECT_TRUE(Attack());
  EXPECT_TRUE(test.RunUntil([&] { return Count(WORLD, ATTACK_MONSTER) > 0; }));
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
    ASSERT_TRUE(test.RunFastUntil([&] { return ::Game::Instance() != before && IsInGame() && IsFought(); }));
    EndOnServer();
    EXPECT_TRUE(test.RunFastUntil(IsWorldShown));
  }
}

/// Wherever the server ends it, the player sees his isle again.
TEST_F(Arena, IsLeftForTheWorldAtEachStage) {
  Enter();
  const std::function<bool()> stages[] = {
      [] { return true; },
      [] { return Fight()->GetState() == CombatStates::Await; },
      [] { return !IsWorldShown(); },
      IsFought,
      [this] {
        if (IsFought()) {
          server.Do([&] {
            auto& fights = server.Remembered<practice::Fights>();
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
    const int asked = Count(STONE_GAME, PUT_JOIN_REQUEST);
    ASSERT_TRUE(Search());
    // Else the server ends none, and begins one behind that.
    ASSERT_TRUE(test.RunUntil([&] { return Count(STONE_GAME, PUT_JOIN_REQUEST) > asked; }));
    ASSERT_TRUE(test.RunFastUntil(stages[i]));
    EndOnServer();
    ASSERT_TRUE(test.RunFastUntil([] { return !Fight() && IsWorldShown(); }));
  }
}

}  // namespace

#include "combat/arena/ArenaCombat.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/combat/CombatManager.h"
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
  EXPECT_TRUE(Attack());
  EXPECT_TRUE(test.RunUntil([&] { return Count(WORLD, ATTACK_MONSTER) > 0; }));
  EXPECT_EQ(Count(STONE_GAME, PUT_JOIN_REQUEST), 1);
  Fight()->Leave();
}

}  // namespace

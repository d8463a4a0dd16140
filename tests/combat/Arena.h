/*
 * Gives the fight tests a player in the whole game, two ways to open a fight and a few questions
 * about how far it has come. A test calls Enter first, then Search or Attack, and runs the engine
 * until IsFought or IsWorldShown holds.
 */
#pragma once

#include "app/SceneAppManager.h"
#include "combat/arena/ArenaCombat.h"
#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "practice/combat/Fights.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/combat/CombatManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

/// The dragon on somebody's isle.
struct Cloud final : Object, IMonsterSource {
  uint64_t OwnerId() const override { return 1; }
  Ref<MonsterData> Monster() const override { return monster; }

  // It is built from the running game's tables, so a Cloud can only be made once there is a game.
  Ref<MonsterData> monster = MonsterData::Create(101, {}, *::Game::Instance()->Get<IDictProvider>());
};

/// The whole game, whose player fights.
class Arena : public WholeGame {
 protected:
  void Enter() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    game = ::Game::Instance();
  }
  // The helpers ask for the current game each time and not for the field, since a restart puts
  // another instance in its place.
  static bool Search() {
    return ArenaCombat::TryRun(::Game::Instance(),
                               protocol::combat::ProtoRequestCombatCmd::ARENA_LEVEL_COMBAT, true);
  }
  static bool Attack() {
    return ArenaCombat::TryRun(::Game::Instance(), Make<arena::AttackRequestedMonster>(Make<Cloud>()));
  }
  static Ref<ICombat> Fight() { return ::Game::Instance()->Get<CombatManager>()->CurrentCombat(); }
  static bool IsFought() { return Fight() && Fight()->GetState() == CombatStates::Process; }
  static bool IsWorldShown() {
    return SceneAppManager::Instance().CurrentScenes().back() == Scenes::WorldScene;
  }
  /// Without a result.
  void EndOnServer() {
    // The server drops its fight first, then the push tells the client of it.
    server.Do([&] { server.Remembered<practice::Fights>().Cancel(); });
    server.Push(protocol::consts::STONE_GAME, protocol::combat::COMBAT_TERMINATED);
  }

  Ref<IGame> game;
};

#pragma once

#include <cstdint>
#include <string>

#include "framework/app/GameManager.h"

class IAssetsProvider;
namespace world {
class WorldControllerEvents;
class WorldEngineEvents;
class WorldModel;
}  // namespace world

class WorldManager : public GameManager {
 public:
  using GameManager::GameManager;

  virtual Ref<world::WorldModel> Model() const { return {}; }
  virtual Ref<world::WorldControllerEvents> Events() const { return {}; }
  virtual Ref<world::WorldEngineEvents> WorldEngineEvents() const { return {}; }
  /// The pictures of one of the world's styles; throws if the world has not exactly one of this name.
  virtual Ref<IAssetsProvider> GetAssetsProvider(const std::string&) const { return {}; }

  virtual void GoHome() { NotBuilt(__func__); }
  virtual void GoToUserIsleById(uint64_t /*ownerId*/) { NotBuilt(__func__); }
  virtual void GoToClanIsleById(uint64_t /*clanId*/) { NotBuilt(__func__); }
  /// To the colossi.
  virtual void GoToAxisIsle() { NotBuilt(__func__); }
  /// Sends a visitor away from the player's isle; this costs something.
  virtual void KickFromIsle(uint64_t /*userId*/) { NotBuilt(__func__); }
  /// Asks who sits beside this player's isle.
  virtual void RequestMonster(uint64_t /*ownerId*/) { NotBuilt(__func__); }
  /// Starts the fight against the monster of the isle where the player is. False if nothing came of it.
  virtual bool TryAttackMonsterFromCurrentIsle() {
    NotBuilt(__func__);
    return false;
  }
  /// Pays for driving it away.
  virtual void KickMonsterFromCurrentIsle() { NotBuilt(__func__); }
};

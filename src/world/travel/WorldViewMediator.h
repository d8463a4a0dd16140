#pragma once

#include "engine/Subscriptions.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "world/sky/WorldView.h"

class IGameAudio;
enum class Sounds;

namespace world {

/// Leads the sky's view: it flies to whichever isle becomes the current one, up and down between the levels,
/// and tells the game of its flights.
class WorldViewMediator final : public Object {
 public:
  WorldViewMediator(Ref<WorldView> view, Ref<WorldManager> world);
  void Dispose() override;

 private:
  void OnMade() override;
  void HandleLocationChanged();
  void HandleIsleChanged(uint64_t previousId);
  void HandleLevelChanged(WorldLevel previous, WorldLevel level);
  void HandleFlightBegun(WorldMovementTypes type);
  void HandleArrived();
  void HandleFlightEnded();

  Ref<IGameAudio> Audio() const;
  void PlaySound(Sounds sound) const;
  WorldLevel WantedLevel() const;
  void FlyToCurrentIsle();
  IsleNeighbours Neighbours(const Ref<IIsle>& isle) const;

  Ref<WorldView> _view;
  Ref<WorldManager> _world;
  Subscriptions _subscriptions;
  /// Where the latest flight goes.
  Ref<IIsle> _target;
  WorldMovementTypes _movement{};
};

}  // namespace world

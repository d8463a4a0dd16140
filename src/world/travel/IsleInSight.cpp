/*
 * A press flies on only from a user isle that isn't the current one; without a game, a world or a
 * shown isle it does nothing.
 */
#include "world/travel/IsleInSight.h"

#include "framework/app/Game.h"
#include "protocol/Consts.pb.h"
#include "session/managers/WorldManager.h"

COMPONENT(world::IsleInSight);

namespace world {

void IsleInSight::OnPointerClick(PointerData&) {
  const auto game = Game::Instance();
  const auto world = game ? game->Get<WorldManager>() : Ref<WorldManager>();
  if (world && _isle && !_isle->IsCurrentIsle() && _isle->LocationType() == protocol::consts::USER_ISLE) {
    world->GoToUserIsleById(_isle->Id());
  }
}

}  // namespace world

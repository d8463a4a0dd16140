#include "data/login/AuthData.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/WorldControllerEvents.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "session/state/ClientStateHandlers.h"

namespace {

/// Opens the monster's window on another player's isle as soon as the player is there. If the way there is
/// refused, the next isle ends it.
class HordeVisit final : public Object {
 public:
  explicit HordeVisit(Ref<WorldManager> world) : _world(std::move(world)) {}

  void Go(uint64_t ownerId) {
    _ownerId = ownerId;
    _world->Events()->CurrentIsleChangedEvent += {this, &HordeVisit::HandleArrived};
    _world->GoToUserIsleById(ownerId);
  }

 private:
  void HandleArrived() {
    _world->Events()->CurrentIsleChangedEvent -= {this, &HordeVisit::HandleArrived};
    const auto isle = _world->Model()->CurrentUserIsle();
    if (isle && isle->Id() == _ownerId) {
      IsleOpeners::Open(ISLE_MONSTER, isle);
    }
  }

  const Ref<WorldManager> _world;
  uint64_t _ownerId = 0;
};

/// The parameter is the owner of the isle on which the horde is, or 0 for the own cave.
void GoToHorde(const Ref<IGame>& game, const ClientStateHandlers::Params& params) {
  const auto world = game->Get<WorldManager>();
  if (!world->Model()) {
    return;
  }
  if (params[0] == 0) {
    IsleOpeners::Open(protocol::consts::BUILDING_CAVE, world->Model()->OwnUserIsle);
  } else if (params[0] == game->Login().AuthData()->UserId) {
    IsleOpeners::Open(ISLE_MONSTER, world->Model()->CurrentUserIsle());
  } else {
    Make<HordeVisit>(world)->Go(params[0]);
  }
}

const bool IS_KNOWN = ClientStateHandlers::Add(protocol::main::HORDE, 1, GoToHorde);

}  // namespace

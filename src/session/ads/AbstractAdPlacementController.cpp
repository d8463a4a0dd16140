/*
 * Gives a place's controller the placement's id as the protocol's enum and checks the player
 * against requirements from the dictionary, with both services taken from the game.
 */
#include "session/ads/AbstractAdPlacementController.h"

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "session/requirements/RequirementsManager.h"
#include "session/user/UserManager.h"

namespace ads {

// `game` is read for the base class before it is moved: bases are initialized before members, and
// the move into `_game` comes last.
AbstractAdPlacementModel::AbstractAdPlacementModel(Ref<AdPlacementData> placement, Ref<IGame> game)
    : AbstractModel(game->Get<UserManager>()->User()),
      _placement(std::move(placement)),
      _game(std::move(game)) {}
AbstractAdPlacementModel::~AbstractAdPlacementModel() = default;

// `_placement` stays, so `AdPlacementId` still answers afterwards, but `MeetsRequirement` needs
// `_game` and mustn't be called any more.
void AbstractAdPlacementModel::Dispose() {
  AbstractModel::Dispose();
  _game = nullptr;
}

protocol::services::AdPlacement AbstractAdPlacementModel::AdPlacementId() const {
  return static_cast<protocol::services::AdPlacement>(_placement->AdPlacementId);
}

bool AbstractAdPlacementModel::MeetsRequirement(std::string_view parameter) const {
  const int32_t id = DictExt::GetIntParameter(_game->Get<IDictProvider>()->D(), parameter);
  return id == 0 || _game->Get<RequirementsManager>()->Check(static_cast<uint32_t>(id), User());
}

}  // namespace ads

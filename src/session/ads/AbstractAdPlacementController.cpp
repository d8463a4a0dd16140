#include "session/ads/AbstractAdPlacementController.h"

#include "data/player/UserData.h"
#include "session/user/UserManager.h"

namespace ads {

AbstractAdPlacementModel::AbstractAdPlacementModel(Ref<AdPlacementData> placement, Ref<IGame> game)
    : AbstractModel(game->Get<UserManager>()->User()),
      _placement(std::move(placement)),
      _game(std::move(game)) {}
AbstractAdPlacementModel::~AbstractAdPlacementModel() = default;

void AbstractAdPlacementModel::Dispose() {
  AbstractModel::Dispose();
  _game = nullptr;
}

protocol::services::AdPlacement AbstractAdPlacementModel::AdPlacementId() const {
  return static_cast<protocol::services::AdPlacement>(_placement->AdPlacementId);
}

}  // namespace ads

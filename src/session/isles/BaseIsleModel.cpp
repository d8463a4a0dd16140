/*
 * Holds an isle's buildings by type and lets callers tell a missing place from one that is
 * unbuilt, which is a building at level 0. Disposal lets go of the buildings, the game and the
 * dictionaries.
 */
#include "session/isles/BaseIsleModel.h"

#include "framework/app/IGame.h"
#include "session/isles/BaseBuildingData.h"
#include "session/managers/DiscountsManager.h"

namespace world {

BaseIsleModel::BaseIsleModel(Ref<UserData> owner, Ref<UserData> loggedUser, uint64_t id,
                             Ref<IDictProvider> dictProvider, Ref<IGame> game)
    : OwnedModel(std::move(owner), std::move(loggedUser)),
      _id(id),
      _dictProvider(std::move(dictProvider)),
      _game(std::move(game)) {}

BaseIsleModel::~BaseIsleModel() = default;

void BaseIsleModel::Dispose() {
  OwnedModel::Dispose();
  _isDisposed = true;
  // From here on Dictionaries() would dereference an empty provider, so check IsDisposed() before
  // calling it late.
  _dictProvider = nullptr;
  _game = nullptr;
  DiscountHandler = nullptr;
  Buildings.clear();
}

Ref<BaseBuildingData> BaseIsleModel::GetBuilding(uint32_t type) const {
  const auto found = Buildings.find(type);
  return found == Buildings.end() ? Ref<BaseBuildingData>() : found->second;
}

uint32_t BaseIsleModel::GetBuildingLevel(uint32_t type) const {
  const auto building = GetBuilding(type);
  // A missing place and an unbuilt one both give 0; GetBuilding tells them apart.
  return building ? building->Level() : 0;
}

Ref<BaseBuildingData> BaseIsleModel::TryGetConstructedBuilding(uint32_t type) const {
  return GetBuildingLevel(type) > 0 ? GetBuilding(type) : Ref<BaseBuildingData>();
}

}  // namespace world

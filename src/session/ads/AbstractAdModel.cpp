/*
 * Keeps one data object for each supported place and, where a class has made itself known for that
 * place, a manager that shares this object. What the server tells goes into the data through
 * `UpdatePlacementInfo`, so the manager sees the change without being told. `InitPlacements` has
 * to run first: before it both maps are empty, lookups find none and the server's info is only
 * logged and dropped.
 */
#include "session/ads/AbstractAdModel.h"

#include <ranges>

#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"

namespace ads {

// The map is built at the first call, so `Add` can fill it while the globals of other sources are
// still being initialized, in whatever order that happens.
std::map<uint32_t, AdPlacements::Maker>& AdPlacements::Makers() {
  static std::map<uint32_t, Maker> makers;
  return makers;
}

AbstractAdModel::AbstractAdModel(Ref<UserData> user, Ref<IGame> game)
    : AbstractModel(std::move(user)), _game(std::move(game)) {}
AbstractAdModel::~AbstractAdModel() = default;

void AbstractAdModel::Dispose() {
  AbstractModel::Dispose();
  // The maps are emptied before their entries are disposed, so a lookup made meanwhile finds none
  // instead of a half-disposed object.
  for (const auto& placement : std::exchange(_placements, {}) | std::views::values) {
    placement->Dispose();
  }
  for (const auto& manager : std::exchange(_managers, {}) | std::views::values) {
    manager->Dispose();
  }
  _game = nullptr;
}

uint32_t AbstractAdModel::DefaultAdProviderId() const {
  const auto providers = SupportedAdProviders();
  return providers.empty() ? 0 : providers.front();
}

const std::vector<uint32_t>& AbstractAdModel::SupportedAdPlacements() {
  using namespace protocol::services;
  static const std::vector<uint32_t> placements = {BATTLE_FINISH_REWARD,   BATTLE_BONUSES, ENERGY_REGEN_BONUS,
                                                   DAILY_QUESTS,           BANK_OPTIONS,   DIAMOND_OPTIONS,
                                                   CRYSTAL_ENERGY_OPTIONS, ONYX_OPTIONS,   COLOSSUS_OPTIONS,
                                                   ARTIKUL_OPTIONS,        SPECIAL_OFFERS};
  return placements;
}

void AbstractAdModel::InitPlacements() {
  for (const uint32_t id : SupportedAdPlacements()) {
    const auto data = Make<AdPlacementData>(id);
    _placements[id] = data;
    // A place without a maker still gets its data, so the server's info for it is kept, but
    // `TryGetAdPlacementManager` finds none there and a bank option that names it isn't valid.
    if (const auto maker = AdPlacements::Makers().find(id); maker != AdPlacements::Makers().end()) {
      _managers[id] = maker->second(data, _game);
    }
  }
}

Ref<AdPlacementData> AbstractAdModel::TryGetAdPlacementData(uint32_t placementId) const {
  const auto found = _placements.find(placementId);
  return found == _placements.end() ? Ref<AdPlacementData>() : found->second;
}

Ref<AbstractAdPlacementManager> AbstractAdModel::TryGetAdPlacementManager(uint32_t placementId) const {
  const auto found = _managers.find(placementId);
  return found == _managers.end() ? Ref<AbstractAdPlacementManager>() : found->second;
}

// Options that need no film pass at once. For the others a missing manager, info that hasn't come
// yet and an `avail_count` of 0 all give false. The service that shows films isn't asked here.
bool AbstractAdModel::IsOptionValid(const bank::BankOptionData& option) const {
  if (!option.IsAdOption()) {
    return true;
  }
  const auto manager = TryGetAdPlacementManager(option.PlacementId);
  return manager && manager->AdAvaliableByServer();
}

void AbstractAdModel::UpdatePlacementInfo(const protocol::services::AdPlacementInfo& info) {
  if (const auto placement = TryGetAdPlacementData(info.placement_id())) {
    placement->SetInfo(info);
  } else {
    Debug::LogWarning(
        "AbstractAdModel @SetPlacementInfo, Placements not contain placement with id: {0}, skip",
        info.placement_id());
  }
}

}  // namespace ads

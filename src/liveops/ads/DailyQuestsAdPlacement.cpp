/*
 * Registers the placement for quests that a film finishes, and offers it when the server allows it
 * and the provider has a film.
 */
#include "liveops/ads/DailyQuestsAdPlacement.h"

#include "framework/Debug.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"

namespace ads {

namespace {

const bool IS_KNOWN = AdPlacements::Add<DailyQuestsAdPlacementManager>(protocol::services::DAILY_QUESTS);

}  // namespace

Task<bool> DailyQuestsAdPlacementController::IsAdAvailable() {
  const bool isAllowed = IsAvailableByServer();
  Debug::Log("DailyQuestsAdPlacementController @IsAdAvailable: isAdAvailable {0} ===> needShow {1}",
             isAllowed, isAllowed);
  // The provider isn't asked if the server refuses.
  co_return isAllowed&& co_await IsAdAvailableByProvider();
}

}  // namespace ads

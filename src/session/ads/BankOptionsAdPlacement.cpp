/*
 * Makes one manager class known for seven places of the bank, so each gets its own instance when
 * the model runs `InitPlacements`.
 */
#include "session/ads/BankOptionsAdPlacement.h"

#include "framework/Debug.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"

namespace ads {

namespace {

const bool IS_KNOWN = [] {
  using namespace protocol::services;
  for (const auto placement : {BANK_OPTIONS, DIAMOND_OPTIONS, CRYSTAL_ENERGY_OPTIONS, ONYX_OPTIONS,
                               COLOSSUS_OPTIONS, ARTIKUL_OPTIONS, SPECIAL_OFFERS}) {
    AdPlacements::Add<BankOptionsAdPlacementManager>(placement);
  }
  return true;
}();

}  // namespace

Task<bool> BankOptionsAdPlacementController::IsAdAvailable() {
  const bool isAllowed = IsAvailableByServer();
  Debug::Log("BankOptionsAdPlacementController @IsAdAvailable: isAdAvailable {0} ===> needShow {1}",
             isAllowed, isAllowed);
  // `&&` awaits the right side only if the left is true: the provider isn't asked as long as the
  // server allows no film.
  co_return isAllowed&& co_await IsAdAvailableByProvider();
}

}  // namespace ads

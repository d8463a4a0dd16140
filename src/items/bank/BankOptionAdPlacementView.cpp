/*
 * Ties the ad part of a card to the placement that its option names, and hides it when there is
 * none. Init ends the former offer before it begins another.
 */
#include "items/bank/BankOptionAdPlacementView.h"

#include "session/ads/AdPlacements.h"

using ads::BankOptionsAdPlacementManager;

void BankOptionAdPlacementView::Init(const Ref<bank::BankOptionData>& option) {
  const auto placement = option && option->IsAdOption()
                             ? ads::AdPlacements::Find<BankOptionsAdPlacementManager>(option->PlacementId)
                             : Ref<BankOptionsAdPlacementManager>();
  const uint32_t optionId = placement ? option->OptionId() : 0;
  // A missing placement doesn't count as the same offer, so the part is hidden even on the first
  // call, when the field is empty too.
  if (placement && placement == _placement && optionId == _optionId) {
    // The card is only drawn again: it is the same offer.
    return;
  }
  EndOffer();
  _placement = placement;
  _optionId = optionId;
  GetObject().SetActive(static_cast<bool>(placement));
  if (placement) {
    ShowAvailable(false);
    BeginOffer(placement, optionId);
  }
}

COMPONENT(BankOptionAdPlacementView);

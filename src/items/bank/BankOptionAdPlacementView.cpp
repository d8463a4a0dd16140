#include "items/bank/BankOptionAdPlacementView.h"

#include "session/ads/AdPlacements.h"
#include "session/ads/BankOptionsAdPlacement.h"

using ads::BankOptionsAdPlacementManager;

void BankOptionAdPlacementView::Init(const Ref<bank::BankOptionData>& option) {
  EndOffer();
  const auto placement = option && option->IsAdOption()
                             ? ads::AdPlacements::Find<BankOptionsAdPlacementManager>(option->PlacementId)
                             : Ref<BankOptionsAdPlacementManager>();
  GetObject().SetActive(static_cast<bool>(placement));
  if (placement) {
    ShowAvailable(false);
    BeginOffer(placement, option->OptionId());
  }
}

COMPONENT(BankOptionAdPlacementView);

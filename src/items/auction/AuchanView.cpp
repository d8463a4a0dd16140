/*
 * Draws the cards of the store's grid: the grid hands each card its offer and the payer, and the
 * card fills in the item, price, seal and trade account icon.
 */
#include "items/auction/AuchanView.h"

#include "data/cost/Payer.h"
#include "protocol/Common.pb.h"
#include "protocol/ModAuchan.pb.h"
#include "views/price/Price.h"

// False only for an offer whose state has no picture; no offer at all gives true. The seal is
// hidden in both cases.
bool OfferSeal::Show(const Ref<IActionInfo>& offer) {
  /// By `ActionState`; a later one has none yet.
  constexpr const char* PICTURES[] = {"", "auction/new", "auction/cheaper", "auction/ends", "auction/hit"};
  const auto state = offer ? static_cast<size_t>(offer->State()) : 0;
  // State 0 has no picture, and the upper bound keeps a state beyond the table from reading past
  // its end.
  const bool isMarked = state > 0 && state < std::size(PICTURES);
  GetObject().SetActive(isMarked);
  if (isMarked) {
    SetName(PICTURES[state]);
  }
  return isMarked || !offer;
}

void AuchanArtifactView::SetArtifactData(const Ref<AuchanArtifactData>& data, const Ref<Payer>& payer) {
  _offer = data;
  SetData(data->Artifact());
  _price->Init(payer, Money::FromResourceSet(data->Artifact()->SellPrice()));
  _marker->Show(data->Info());
  _marketAccountIcon->SetActive(OnlyMarketAccount());
}

void AuchanGridScrollView::ShowItem(AuchanArtifactView& card, const Ref<AuchanArtifactData>& item) {
  card.SetArtifactData(item, _payer);
}

COMPONENT(OfferSeal);
COMPONENT(AuchanArtifactView);
COMPONENT(AuchanGridScrollView);
COMPONENT(AuchanView);

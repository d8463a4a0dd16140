/*
 * Keeps a row of item views in step with a list of offers, and turns the game-wide request to buy
 * an artifact into this shop's own event. Show stores the offers and fills the views by index,
 * making new ones only when they run short. HandleBuy later finds the stored offer again by its
 * item and passes it on.
 */
#include "competition/shop/EventShopView.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "framework/Debug.h"
#include "items/auction/ArtifactViewEvents.h"
#include "protocol/ModAuchan.pb.h"
#include "protocol/Names.h"
#include "views/price/Price.h"

void EventShopItemView::SetOffer(const EventOffer& offer, const Ref<::Payer>& payer) {
  _offer = offer;
  _payer = payer;
  SetData(offer.Item);
  _price->Init(payer, offer.Price);
  if (!_marker->Show(offer.Action)) {
    Debug::LogError("{0} Shop hasn't marker for the state {1}.",
                    offer.Item->SlotType == InventorySlotType::PORTALS_SHOP ? "Portals" : "ThemeDuel",
                    protocol::ProgramName(offer.Action->State()));
  }
  _countdown->GetObject().SetActive(offer.Left.Get() != nullptr);
  _countdown->SetBackTime(offer.Left);
}

void EventShopView::Awake() {
  ArtifactViewEvents::RequestBuyAuchanItemEvent += {this, &EventShopView::HandleBuy};
}

void EventShopView::OnDestroy() {
  ArtifactViewEvents::RequestBuyAuchanItemEvent -= {this, &EventShopView::HandleBuy};
}

void EventShopView::Show(std::vector<EventOffer> offers, const Ref<Payer>& payer) {
  _offers = std::move(offers);
  // Runs to the longer of the two lists. With 2 offers and 5 views, the last three views are only
  // switched off; with 5 offers and 2 views, three more are made.
  for (size_t i = 0; i < std::max(_offers.size(), _views.size()); ++i) {
    if (i == _views.size()) {
      _views.push_back(_itemViewTemplate.Make(_shopContentContainer.Get()));
    }
    _views[i]->GetObject().SetActive(i < _offers.size());
    if (i < _offers.size()) {
      _views[i]->SetOffer(_offers[i], payer);
    }
  }
  _nothing->SetActive(_offers.empty());
}

void EventShopView::HandleBuy(const Ref<ArtifactData>& item, bool) {
  // All shops hear of it. Each has objects of its own for what it sells.
  const auto offer = std::ranges::find(_offers, item, &EventOffer::Item);
  if (offer != _offers.end()) {
    // A copy, because a listener that calls Show replaces `_offers` and would leave a reference
    // dangling.
    BuyEvent(EventOffer(*offer));
  }
}

COMPONENT(EventShopItemView);
COMPONENT(EventShopView);

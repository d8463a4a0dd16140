/*
 * Shows lots as cards in a scrolling list, and one lot in full with its buy button; both draw the
 * price through UpdatePrice. UpdateItems changes a list in place, so that lots that stay needn't
 * be set anew. UpdateView enables buying at once, and HoldBuying, called after it, takes that back
 * for SECONDS_TO_LOOK.
 */
#include "items/market/MarketViews.h"

#include <algorithm>
#include <unordered_map>

#include "data/cost/Payer.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "items/bank/BankOptionView.h"
#include "protocol/DicInterface.pb.h"
#include "session/user/UserManager.h"
#include "ui/assets/GameImage.h"
#include "views/items/ArtifactView.h"
#include "views/price/Price.h"

namespace {

/// Nobody reads a new title and price any faster.
constexpr float SECONDS_TO_LOOK = 1;

}  // namespace

COMPONENT(MarketLotPriceView);
COMPONENT(MarketLotListElement);
COMPONENT(MarketLotDataScrollView);
COMPONENT(MarketLotInfoView);

void MarketLotPriceView::UpdatePrice(const MarketLotData& lot, const Ref<Payer>& payer) {
  // Either the price in real money or the game's own is seen; the hidden one gets empty values.
  const auto extPrice = lot.TryGetExtPrice();
  // The store asks for real money itself.
  _price->Init(extPrice ? Ref<Payer>() : payer, extPrice ? Money() : lot.Price());
  _price->GetObject().SetActive(!extPrice);
  _extPrice->SetText(extPrice.value_or(""));
  _extPrice->GetObject().SetActive(extPrice.has_value());
  // The view for points may be missing; where there is one, a lot without points gives it 0.
  if (_vipPointsView) {
    _vipPointsView->SetPoints(lot.TryGetVipPoints().value_or(0));
  }
}

void MarketLotListElement::ApplyArgs() {
  const MarketLotData& lot = *Args()->Lot;
  _artikulView->Interactable = false;
  _artikulView->SetData(lot.Artifact);
  _title->SetText(lot.Artifact->Title());
  _priceView->UpdatePrice(lot, Game::Instance()->Get<UserManager>()->Payer());
  _ribbonIcon->SetAssetId(lot.StickerAssetId);
}

void MarketLotDataScrollView::UpdateItems(const MarketLotList& items) {
  std::unordered_map<MarketLot, int> places;
  for (int i = 0; i < std::ssize(items); ++i) {
    places.emplace(items[static_cast<size_t>(i)], i);
  }
  // Read before the data changes. The check against Count covers a list that is still empty.
  const int first = FirstVisibleIndex();
  const bool hasFirstGone = first < Data().Count() && !places.contains(Data()[first]);
  // Those that stand in another order now go too, and come anew.
  int next = static_cast<int>(items.size());
  // Backwards, so that a removal doesn't shift the places still to be visited. With old A B C D
  // and new B A D E, D (2) and B (0) stay, C is gone, and A (1) now stands behind B and is
  // removed; the loop below puts in A and E.
  for (int i = Data().Count(); i-- > 0;) {
    const auto place = places.find(Data()[i]);
    if (place == places.end() || place->second >= next) {
      RemoveItemsFrom(i, 1, Anchor::VIEW);
    } else {
      next = place->second;
    }
  }
  for (int i = 0; i < std::ssize(items); ++i) {
    const MarketLot& item = items[static_cast<size_t>(i)];
    if (i >= Data().Count() || Data()[i] != item) {
      AddItemsAt(i, {item}, Anchor::VIEW);
    }
  }
  if (Data().Count() != std::ssize(items)) {
    // They stand in another order.
    SetItems(items);
  } else if (hasFirstGone && !items.empty()) {
    // Goes to the place before the lost one: 5 becomes 4, 0 stays 0, and with 3 items left 5
    // becomes 2. An empty list is kept out, as clamp needs an upper bound that isn't below the
    // lower.
    StopMovement();
    ScrollTo(std::clamp(first - 1, 0, static_cast<int>(items.size()) - 1));
  }
}

void MarketLotInfoView::Init() {
  using protocol::dic::ArtikulMenuActionDic;
  _artifactView->SetArgs(
      {.CustomActions = {{ArtikulMenuActionDic::INFO_ACTION, ArtikulMenuActionDic::COMPARE}}});
}

void MarketLotInfoView::UpdateView(const MarketLotData& lot, const Ref<Payer>& payer) {
  // Ends a hold that is still running, which would otherwise go on for the lot shown before.
  StopRoutines();
  _buyButton->SetInteractable(true);
  _content->SetActive(true);
  _artifactView->SetArtifact(lot.Artifact);
  _title->SetText(lot.Artifact->Title());
  _priceView->UpdatePrice(lot, payer);
  _ribbon->SetAssetId(lot.StickerAssetId);
  const bool isForRealMoney = lot.TryGetExtPrice().has_value();
  _buttonText->GetObject().SetActive(!isForRealMoney);
  _buyButton->GetRect().SetLook(isForRealMoney ? *_greenSprite : *_blueSprite);
}

void MarketLotInfoView::HoldBuying() {
  // Without this an earlier hold would enable the button too soon: held at 0 and again at 0.6
  // seconds, it opens at 1.6 and not at 1.
  StopRoutines();
  _buyButton->SetInteractable(false);
  StartRoutine(AllowBuyingSoon());
}

Task<> MarketLotInfoView::AllowBuyingSoon() {
  co_await RealSeconds(SECONDS_TO_LOOK);
  _buyButton->SetInteractable(true);
}

void MarketLotInfoView::Clear() {
  // Stays hidden until UpdateView shows a lot again.
  _content->SetActive(false);
  _artifactView->SetArtifact({});
}

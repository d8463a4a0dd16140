/*
 * Shows the price, stock and time limit of one offer and passes on the click on its button. Init
 * stores what the card tells and draws it with ShowOffer, which runs again when the item reports a
 * change. After a purchase only the quantity is drawn anew. The button buys nothing itself: it
 * raises a shared event, and the purchase is up to whoever listens.
 */
#include "items/auction/AuchanArtifactInfoPopupWindow.h"

#include "data/cost/Payer.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "items/auction/ArtifactViewEvents.h"
#include "items/auction/IPricedView.h"
#include "protocol/Common.pb.h"
#include "session/user/UserManager.h"
#include "ui/progress/BacktimeView.h"
#include "ui/states/ButtonWithCost.h"
#include "views/price/Price.h"

using GameLocalization::GetValue;

void AuchanActionInfoDisplay::Awake() {
  _buyButton->ClickedEvent += {this, &AuchanActionInfoDisplay::HandleBuy};
  ArtifactViewEvents::ArtifactSuccessfullyBoughtEvent += {this, &AuchanActionInfoDisplay::ShowQuantity};
}

void AuchanActionInfoDisplay::Init(const IArtifactView& item, Ref<Payer> payer) {
  ForgetData();
  _artifact = item.Artifact();
  _info = item.Info();
  _backtime = item.Backtime();
  // Null for a card without its own price; then the given payer and the item's sell price are
  // used.
  const auto priced = dynamic_cast<const IPricedView*>(&item);
  _payer = priced ? priced->Purse() : std::move(payer);
  _points = priced ? std::optional(priced->Cost()) : std::nullopt;
  SetCurrentState(item.OnlyMarketAccount() ? AuchanActionInfoDisplayState::MARKET_ITEM
                                           : AuchanActionInfoDisplayState::UNKNOWN_STATE);
  ListenToData(_artifact, &ArtifactData::ArtifactInfoChangedEvent,
               {this, &AuchanActionInfoDisplay::ShowOffer});
  ShowOffer();
}

void AuchanActionInfoDisplay::ShowOffer() {
  // Read afresh on each call, so a changed sell price shows, while a price in points stays as Init
  // found it.
  const Money price = _points.value_or(Money::FromResourceSet(_artifact->SellPrice()));
  // With a normal price of 100 and a price of 80, the old price shows 100 struck through and the
  // new one 80. If both are 100, or there is no info, the first field shows the current price and
  // the new price group is hidden.
  const bool isSale = _info && price != _info->NormalPrice();
  _oldPriceLabel->SetText(GetValue(isSale ? "AUCHAN/OLD_PRICE" : "AUCHAN/PRICE"));
  // The struck price gets no payer, since nobody pays it.
  _oldPrice->Init(isSale ? Ref<Payer>() : _payer, isSale ? _info->NormalPrice() : price);
  _oldPriceLine->SetActive(isSale);
  _newPriceGroup->SetActive(isSale);
  _newPrice->Init(_payer, price);
  _buyButton->Price().Init(_payer, price);

  _marker->Show(_info);
  // Without info neither the countdown nor the text for an unlimited offer is shown.
  _time->SetActive(_info && _backtime);
  _indefiniteText->SetActive(_info && !_backtime);
  _countdown->SetBackTime(_backtime);
  ShowQuantity();
}

void AuchanActionInfoDisplay::ShowQuantity() {
  _quantityLabel->SetText(_info ? std::to_string(_info->Quantity()) : GetValue("AUCHAN/IN_STOCK"));
}

void AuchanActionInfoDisplay::HandleBuy() { ArtifactViewEvents::RequestBuyAuchanItemEvent(_artifact, false); }

void AuchanActionInfoDisplay::OnDestroy() {
  // The event is static and outlives this display, so the handler must be taken off here.
  ArtifactViewEvents::ArtifactSuccessfullyBoughtEvent -= {this, &AuchanActionInfoDisplay::ShowQuantity};
}

void AuchanArtifactInfoPopupWindow::OnShow(ArtifactInfoPopupWindowArgs& args) {
  ArtifactInfoPopupWindow::OnShow(args);
  _actionInfoDisplay->Init(*args.ArtifactView, Game::Instance()->Get<UserManager>()->Payer());
}

COMPONENT(AuchanActionInfoDisplay);
COMPONENT(AuchanArtifactInfoPopupWindow);

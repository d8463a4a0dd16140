/*
 * Passes button presses to the current offer, takes an offer down, and shows either the button or
 * the loading group.
 */
#include "views/ads/AdOfferView.h"

void AdOfferView::Awake() { Listen(_watchButton, &Button::ClickedEvent, {this, &AdOfferView::HandleWatch}); }

void AdOfferView::EndOffer() {
  ForgetData();
  if (const auto offer = std::exchange(_offer, {})) {
    offer->Dispose();
  }
  _question = {};
  _watch = {};
}

void AdOfferView::HandleWatch() {
  // Empty before BeginOffer and after EndOffer.
  if (_watch) {
    _watch();
  }
}

void AdWatchView::ShowAvailable(bool isAvailable) {
  WatchButton().GetObject().SetActive(isAvailable);
  _loadingGroup->SetActive(!isAvailable);
}

/*
 * Extends the item window with a button that opens the market for the same kind of item.
 */
#include "items/market/MarketArtukulInfoPopupWindow.h"

#include "framework/app/Game.h"
#include "session/managers/GameFeatureRouterManager.h"

COMPONENT(MarketArtukulInfoPopupWindow);

void MarketArtukulInfoPopupWindow::OnShow(ArtikulInfoPopupWindowArgs& args) {
  ArtikulInfoPopupWindow::OnShow(args);
  // The id is bound now, so the click needs nothing from `args`.
  _marketButton->ClickedEvent +=
      {this, &MarketArtukulInfoPopupWindow::ShowMarket, args.ArtikulView->Data()->ArtikulId()};
}

void MarketArtukulInfoPopupWindow::ShowMarket(uint32_t artikulId) {
  Game::Instance()->Get<GameFeatureRouterManager>()->ShowMarketWindow(artikulId);
}

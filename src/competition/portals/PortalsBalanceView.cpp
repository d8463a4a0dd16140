/*
 * Fills the portal currency's badge with icon, tooltip and balance at start, then renews only the
 * number when the player's info changes. Whether the badge shows is settled once in Start, which
 * needs a model, an open portal and its config row.
 */
#include "competition/portals/PortalsBalanceView.h"

#include "competition/portals/Portals.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/Game.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicLiveEvents.pb.h"
#include "ui/elements/DropIn.h"
#include "ui/tooltips/TextToolTip.h"

void PortalsBalanceView::Start() {
  const auto portals = Game::Find<Portals>();
  const bool hasPortal = portals && portals->Model() && portals->Model()->HasPortal() && portals->GetConfig();
  _view->GetObject().SetActive(hasPortal);
  if (!hasPortal) {
    return;
  }
  Listen(portals->Events(), &PortalsEvents::UserInfoChangedEvent, {this, &PortalsBalanceView::ShowBalance});
  const auto& portal = *portals->GetConfig();
  _currencyToolTip->SetText(PortalDicExt::GetMessage(portal, portal.CURRENCY_DESCRIPTION));
  _icon->SetAssetId(PortalDicExt::GetCurrencyIcon64(portal));
  ShowBalance();
  DropIn(*_view, _tweenContainer);
}

void PortalsBalanceView::ShowBalance() {
  const auto model = Game::Instance()->Get<Portals>()->Model();
  // Without a model the label reads 0, so a late event still finds something to show.
  _balanceLabel->SetText(
      StringUtils::GetNumberStringWithSpaces(static_cast<double>(model ? model->Balance() : 0)));
}

COMPONENT(PortalsBalanceView);

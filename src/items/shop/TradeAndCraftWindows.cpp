/*
 * Wires up three menu windows whose buttons lead on to the sale, the market, crafting, the
 * assistant and the accounts. They share the free functions here as click handlers, and these look
 * up their managers only when clicked. Two of the windows also offer a card of the player's own
 * shop.
 */
#include "items/shop/TradeAndCraftWindows.h"

#include "framework/app/Game.h"
#include "protocol/Consts.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/isles/WorldModel.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/DiscountsManager.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"

COMPONENT(StrippedBuildingItemView);
COMPONENT(TradeOptionsWindow);
COMPONENT(CraftOptionsWindow);
COMPONENT(TradeAndCraftWindow);

namespace {

Ref<GameFeatureRouterManager> Router() { return Game::Instance()->Get<GameFeatureRouterManager>(); }

void ShowSale() { Router()->ShowAuchan(); }
void ShowMarket() { Router()->ShowMarketWindow(0); }
void ShowRecipes() { Router()->ShowCraft(0); }
void ShowAccounts() { Router()->ShowAccountsListWindow(); }
void ShowAssistant() {
  const auto accounts = Game::Instance()->Get<AccountsManager>();
  accounts->ShowAccountWindow(accounts->Model()->ManufactureAccount);
}

// The shop on the player's own isle, wherever he is.

Ref<world::UserIsle> OwnIsle() { return Game::Instance()->Get<WorldManager>()->Model()->OwnUserIsle; }

// Attached only once ShowOwnShop has found an isle. The isle is looked up afresh at the click, and
// the building is opened by its type.
void OpenBuilding(const Ref<world::BaseBuildingData>& building) {
  OwnIsle()->TryOpenBuildingByType(building->TypeUint());
}

// Without an isle or a finished shop it returns before touching the card, which so stays as the
// window has it. Otherwise the player is passed for both users, since the shop is his own.
void ShowOwnShop(const Ref<StrippedBuildingItemView>& card) {
  const auto isle = OwnIsle();
  const auto shop = isle ? isle->Model()->TryGetConstructedBuilding(protocol::consts::BUILDING_SHOP)
                         : Ref<world::BaseBuildingData>();
  if (!shop) {
    return;
  }
  const auto user = Game::Instance()->Get<UserManager>()->User();
  card->GetObject().SetActive(true);
  card->SetData(shop, user, user);
  card->ClickedEvent += &OpenBuilding;
  // Comes after SetData, so the card already has its building when the discounts are applied.
  Game::Instance()->Get<DiscountsManager>()->Handle(card);
}

}  // namespace

void TradeOptionsWindow::OnShow(BaseWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _auchanButton->ClickedEvent += &ShowSale;
  _marketButton->ClickedEvent += &ShowMarket;
  _accountsButton->ClickedEvent += &ShowAccounts;
  ShowOwnShop(_myShop);
}

void CraftOptionsWindow::OnShow(BaseWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _craftButton->ClickedEvent += &ShowRecipes;
  _manufactureButton->ClickedEvent += &ShowAssistant;
  _accountsButton->ClickedEvent += &ShowAccounts;
}

void TradeAndCraftWindow::OnShow(BaseWindowArgs& args) {
  WindowWhitCloseButton::OnShow(args);
  _auchanButton->ClickedEvent += &ShowSale;
  _marketButton->ClickedEvent += &ShowMarket;
  _craftButton->ClickedEvent += &ShowRecipes;
  _manufactureButton->ClickedEvent += &ShowAssistant;
  _accountsButton->ClickedEvent += &ShowAccounts;
  ShowOwnShop(_myShop);
}

/*
 * Stands between the popup for repairing or reforging an item and the inventory controller.
 * `SetupView` takes the item and the action from the window's arguments, subscribes to changes and
 * draws the first state. From then on, new static data or a changed account redraws the price,
 * while a changed item or inventory redraws the item's details and durability. A click starts the
 * repair or the reforge as a coroutine on the controller. The derived class supplies the player's
 * account.
 */
#include "items/windows/ArtifactActionMediators.h"

#include "data/cost/Payer.h"
#include "data/cost/ResourceSetExt.h"
#include "framework/app/Game.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/AccountsManager.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "ui/states/ButtonWithCost.h"
#include "views/discounts/DiscountGroup.h"

using protocol::ResourceSet;

namespace {

// Holds references into a row of the static data, not copies, so it must not outlive that row.
struct ActionPrices {
  const ResourceSet& common;
  /// With a battle account.
  const ResourceSet& battle;
  /// Without any discount.
  const ResourceSet& full;
};

ActionPrices PricesOf(const protocol::dic::ArtikulDic& row, bool isRepair) {
  return isRepair ? ActionPrices{row.repair_price(), row.repair_battle_price(), row.repair_full_price()}
                  : ActionPrices{row.regen_price(), row.regen_battle_price(), row.regen_full_price()};
}

/// What share of the full price is left; 1 if there is nothing to compare.
double ShareOf(const ResourceSet& price, const ResourceSet& full, bool isRepair) {
  const auto paid = ResourceSetExt::GetNonZeroResourcesesIds(price);
  // A reforge that costs nothing names no resource to compare by, so it counts as having no
  // discount.
  if (!isRepair && paid.empty()) {
    return 1;
  }
  // A repair is compared by diamonds alone, a reforge by the first resource in its price. Other
  // resources in a mixed price don't affect the share.
  const auto resource = isRepair ? protocol::consts::DIAMONDS : paid.front();
  const double whole = ResourceSetExt::GetValue(full, resource);
  // A price of 30 against a full 40 gives 0.75, a discount of a quarter. A full price of 0 gives 1
  // instead of a division by zero.
  return whole > 0 ? ResourceSetExt::GetValue(price, resource) / whole : 1;
}

}  // namespace

ArtifactActionBaseViewMediator::ArtifactActionBaseViewMediator(const Ref<InventoryBaseController>& controller,
                                                               Ref<Payer> payer)
    : AbstractCozyViewMediator(controller->Model(), controller->Events(), controller),
      _payer(std::move(payer)) {}
ArtifactActionBaseViewMediator::~ArtifactActionBaseViewMediator() = default;

void ArtifactActionBaseViewMediator::SetupView(const Ref<ArtifactActionPopupWindow>& view) {
  // Both fields are set before anything is drawn or listened to, because the handlers below read
  // them.
  _artifact = view->WindowArgs()->Artifact;
  _isRepair = view->WindowArgs()->ActionType == ArtifactActionType::REPAIR;
  Listen(_artifact, &ArtifactData::ArtifactInfoChangedEvent,
         {this, &ArtifactActionBaseViewMediator::HandleArtifactChanged});
  Listen(_artifact->Artikul(), &ArtikulDicWrapper::DataChangedEvent,
         {this, &ArtifactActionBaseViewMediator::ShowPrice});
  Listen(Events(), &InventoryBaseEvents::InventoryChangedEvent,
         {this, &ArtifactActionBaseViewMediator::HandleArtifactChanged});
  Listen(view->ActionsView().CostButton(), &Button::ClickedEvent,
         {this, &ArtifactActionBaseViewMediator::HandleClicked});
  // The price goes first: it may show the badge and the tip, which `ShowDurability` then hides if
  // there is nothing to repair. The other way round they would come back.
  ShowPrice();
  ShowDurability();
}

void ArtifactActionBaseViewMediator::ShowPrice() {
  const auto prices = PricesOf(*_artifact->ArtikulDic(), _isRepair);
  // The battle price counts only if it isn't above the common one, so an account never makes the
  // action dearer. With 50 and 40 the player pays 40; with 30 and 40 it stays 30.
  const bool isForBattle = HasBattleAccount() && ResourceSetExt::GreaterOrEqual(prices.common, prices.battle);
  const ResourceSet& price = isForBattle ? prices.battle : prices.common;
  View()->ActionsView().CostButton().Price().Init(_payer, Money::FromResourceSet(price));

  const double share = ShareOf(price, prices.full, _isRepair);
  DiscountGroup& badge = View()->DiscountGroup();
  badge.GetObject().SetActive(share < 1);
  View()->BattleAccountTip().SetActive(share < 1 && isForBattle);
  const char* key = _isRepair ? "DISCOUNTS/REPAIR_DISCOUNT" : "DISCOUNTS/REFORGE_DISCOUNT";
  // The two calls differ in where the discount comes from: with the battle price, share and text
  // are enough, otherwise the badge also gets the kind of discount. With a share of 1 it is hidden
  // and needs no setup.
  if (share < 1 && isForBattle) {
    badge.Init(share, key);
  } else if (share < 1) {
    badge.Init(share, protocol::consts::REPAIR_AND_REGENERATION, key);
  }
}

// Does nothing for a reforge. For a repair, 17 of 40 keeps the button, while 40 of 40 hides it
// together with the badge and the tip.
void ArtifactActionBaseViewMediator::ShowDurability() {
  if (_isRepair) {
    const int32_t current = _artifact->CurrentDurability();
    const int32_t max = _artifact->MaxDurability();
    View()->ActionsView().ShowDurability(current, max);
    View()->ActionsView().CostButton().GetObject().SetActive(current < max);
    if (current >= max) {
      View()->DiscountGroup().GetObject().SetActive(false);
      View()->BattleAccountTip().SetActive(false);
    }
  }
}

void ArtifactActionBaseViewMediator::HandleArtifactChanged() {
  View()->DrawArtifactInfo();
  ShowDurability();
}

void ArtifactActionBaseViewMediator::HandleClicked() {
  if (!_isRepair) {
    Routine::Start(Controller()->ReforgeArtifact(_artifact));
  } else if (_artifact->CurrentDurability() < _artifact->MaxDurability()) {
    // The controller takes a list of items, here with one in it. At full durability a click does
    // nothing.
    Routine::Start(Controller()->RepairArtifact({_artifact}));
  }
}

Ref<UserArtifactActionViewMediator> UserArtifactActionViewMediator::Create() {
  const auto game = Game::Instance();
  return Make<UserArtifactActionViewMediator>(game->Get<InventoryManager>()->Controller(),
                                              game->Get<UserManager>()->Payer(),
                                              game->Get<AccountsManager>()->Model()->BattleAccount);
}

UserArtifactActionViewMediator::UserArtifactActionViewMediator(const Ref<InventoryBaseController>& controller,
                                                               Ref<Payer> payer,
                                                               Ref<BattleAccount> battleAccount)
    : ArtifactActionBaseViewMediator(controller, std::move(payer)),
      _battleAccount(std::move(battleAccount)) {}
UserArtifactActionViewMediator::~UserArtifactActionViewMediator() = default;

// The base goes first, since it sets the item whose price `ShowPrice` works out when the account
// changes.
void UserArtifactActionViewMediator::SetupView(const Ref<ArtifactActionPopupWindow>& view) {
  ArtifactActionBaseViewMediator::SetupView(view);
  Listen(Game::Instance()->Get<AccountsManager>()->Events(), &AccountsEvents::AccountChangedEvent,
         {this, &UserArtifactActionViewMediator::ShowPrice});
}

// Asked anew at each `ShowPrice`, so an account that has run out counts as none from the next
// redraw on.
bool UserArtifactActionViewMediator::HasBattleAccount() const { return !_battleAccount->IsExpired(); }

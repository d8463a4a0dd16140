/*
 * Asks for confirmation before items are sold or given away. The arguments do most of the work in
 * their constructor: they add up the price, note stackable and broken items, and from these choose
 * the title, the text and the buttons. Agreeing passes the items to the caller's callback, while
 * the repair button, present only when something is broken, starts a repair through the inventory
 * controller. The window itself just fills its list, if the items are few enough.
 */
#include "views/dialogs/ConfirmSellUserArtifactWindow.h"

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

SellUserArtifactWindowArgs::SellUserArtifactWindowArgs(const Ref<UserData>& user, Items artifacts,
                                                       Callback<void(const Items&)> sell)
    : Artifacts(std::move(artifacts)) {
  protocol::ResourceSet price;
  for (const auto& artifact : Artifacts) {
    const int32_t durability = artifact->CurrentDurability();
    IsContainsStackable |= artifact->IsStackable();
    // An item at 40 of 100 is broken, one at 100 of 100 is not. A durability of -1 never counts,
    // nor does a stackable item.
    IsContainsBroken |=
        !artifact->IsStackable() && durability != -1 && durability < artifact->MaxDurability();
    ResourceSetExt::Add(price, artifact->SellPrice());
  }
  // Price takes a copy here, because the same sum is scaled in place below to become TradePrice.
  // With a coefficient of 1.5, a sum of 25 would be floored to 37.
  Price = std::make_shared<protocol::ResourceSet>(price);
  const Dicts& dicts = Game::Instance()->Get<IDictProvider>()->D();
  ResourceSetExt::Floor(
      ResourceSetExt::Multiply(price, DictExt::GetDoubleParameter(dicts, "market_item_sell_recoil_coeff")));
  TradePrice = std::make_shared<protocol::ResourceSet>(std::move(price));

  Title = GetValue(IsContainsBroken ? "SELL_USER_ARTIFACT_WINDOW/SELL_FIX_WND_TITLE"
                                    : "SELL_USER_ARTIFACT_WINDOW/SELL_WND_TITLE");
  // GetDescription reads Price, TradePrice and IsContainsBroken, so it must come after all three
  // are set.
  Description = GetDescription(*user);
  if (IsContainsBroken) {
    Buttons.push_back(
        {.Label = GetValue("FIX"), .ButtonCallback = {this, &SellUserArtifactWindowArgs::Repair}});
  }
  // The callback carries its own copy of the list, so a later change to Artifacts doesn't alter
  // what is sold.
  Buttons.push_back({.Label = GetValue(ResourceSetExt::IsZero(*Price) ? "GIVE_AWAY" : "SELL"),
                     .ColorOfButton = DialogButtonsConfig::GREEN,
                     .ButtonCallback = [sell, sold = Artifacts](BaseWindow<>&) { sell(sold); }});
}

std::string SellUserArtifactWindowArgs::GetDescription(const UserData& user) const {
  // Checked first, so for items worth nothing neither a shop nor damage changes the text, though
  // damage still changes the title and adds the repair button.
  if (ResourceSetExt::IsZero(*Price)) {
    return GetValue("SELL_USER_ARTIFACT_WINDOW/GIVE_AWAY_TEXT");
  }
  const bool hasShop = bool(user.Accounts()->TryGetAccount(protocol::dic::AccountDic::MARKET_ACCOUNT));
  const char* key = IsContainsBroken ? hasShop
                                           ? "SELL_USER_ARTIFACT_WINDOW/SELL_FIX_TRADE_ACCOUNT_ACTIVE_TEXT"
                                           : "SELL_USER_ARTIFACT_WINDOW/SELL_FIX_TEXT"
                    : hasShop        ? "SELL_USER_ARTIFACT_WINDOW/SELL_ACCOUNT_ACTIVE_TEXT"
                                     : "SELL_USER_ARTIFACT_WINDOW/SELL_TEXT";
  return StringExt::Replacer(GetValue(key), {{"price", ResourceSetExt::ToLocaleString(*Price)},
                                             {"tradePrice", ResourceSetExt::ToLocaleString(*TradePrice)},
                                             {"artifact_count", std::to_string(Artifacts.size())}});
}

void SellUserArtifactWindowArgs::Repair() {
  // Without a controller the press starts no repair.
  if (const auto inventory = Game::Instance()->Get<InventoryManager>()->Controller()) {
    Routine::Start(inventory->RepairArtifact(Artifacts));
  }
}

Ref<ConfirmSellUserArtifactWindow> ConfirmSellUserArtifactWindow::Show(
    const Ref<UserData>& user, Callback<void(const SellUserArtifactWindowArgs::Items&)> sell,
    SellUserArtifactWindowArgs::Items artifacts) {
  return IApp::Instance().PopupController().Show<ConfirmSellUserArtifactWindow>(
      Make<SellUserArtifactWindowArgs>(user, std::move(artifacts), std::move(sell)));
}

void ConfirmSellUserArtifactWindow::HandleContent() {
  BaseDialogWindow::HandleContent();
  const auto& artifacts = WindowArgs()->Artifacts;
  // Six items are still listed; with seven the list is not filled at all, rather than cut short.
  if (artifacts.size() <= SellUserArtifactWindowArgs::MaxArtifactCountForDisplay) {
    _items->Show(artifacts);
  }
}

COMPONENT(ConfirmSellUserArtifactWindow);

/*
 * Adds the shop's actions to the menu of an item: put it on sale, take it back or buy it, the last
 * two also with putting it on at once. Validate tells whether an action suits the item, and Handle
 * passes it to ShopController, which does the work. Two templates hold the tests that taking back
 * and buying share, with IS_OWN telling them apart. The list at the end registers the classes with
 * the menu.
 */
#include "data/items/ArtifactData.h"
#include "framework/app/Game.h"
#include "items/menu/ItemMenu.h"
#include "items/shop/Shop.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicInterface.pb.h"
#include "session/inventory/InventoryModel.h"
#include "session/isles/UserIsle.h"
#include "session/managers/InventoryManager.h"
#include "ui/elements/IArtifactView.h"

// What shops do with an item. The player's own one asks for all of it, from others' shops too.

using protocol::dic::ArtikulMenuActionDic;

namespace {

Ref<ShopController> Controller() { return Game::Instance()->Get<Shop>()->Controller(); }

/// None while the player has no shop.
Ref<ShopModel> OwnShop() {
  // Covers two cases with one result: there is no manager, or there is one that built no model
  // because the player or his isle was missing. Callers have just one check to make.
  const auto shop = Game::Instance()->Get<Shop>();
  return shop ? shop->Model() : Ref<ShopModel>();
}

// Into the shop

class MoveToShopContextMenuElement : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::TO_SHOP_ACTION; }
  bool Validate(IArtifactView& view) const override {
    const auto shop = OwnShop();
    // The shop is tested before its isle is asked for. Having a model isn't enough, as an isle can
    // be there before the shop building has been constructed.
    return view.Artifact()->IsSellable() && shop &&
           shop->UserIsle()->Model()->TryGetConstructedBuilding(protocol::consts::BUILDING_SHOP);
  }
  void Handle(IArtifactView& view) override {
    // False asks for a normal place, true for an extra one; a place that the player has pressed
    // beforehand goes before either.
    Controller()->MoveItemToLastSelectedOrFirstEmpty(view.Artifact(), false);
  }
};

/// The same in the chest that the shop has opened.
class MoveToShopCustomContextMenuElements final : public MoveToShopContextMenuElement {
  // Just the id differs. Validate and Handle are inherited, so a change to them in the base class
  // applies to both menus.
  Actions ActionId() const override { return ArtikulMenuActionDic::TO_SHOP_ACTION_SHOP_CONTEXT; }
};

class MoveToVellmarketContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::TO_VELLMARKET_ACTION; }
  bool Validate(IArtifactView& view) const override {
    const auto shop = OwnShop();
    // The extra places hang on the account and not on the building, which isn't tested here.
    // HasTradeAccount is false until the server's first answer, so the action isn't offered before
    // that.
    return view.Artifact()->IsSellable() && shop && shop->HasTradeAccount();
  }
  void Handle(IArtifactView& view) override {
    Controller()->MoveItemToLastSelectedOrFirstEmpty(view.Artifact(), true);
  }
};

// Out of it

/// For what lies in a shop: the player's own, or another one.
template <bool IS_OWN>
class ShopElement : public AbstractArtifactContextMenuElement {
 protected:
  Scope ItemScope() const final { return Scope::ANY; }
  bool Validate(IArtifactView& view) const override {
    const ArtifactData& artifact = *view.Artifact();
    // SlotType is looked at first: a sold item has it set to UNKNOWN and fails here, even if its
    // menu is still open. Then the owner is compared with the onlooker: if they differ, the
    // comparison gives false, which suits the elements with IS_OWN false.
    return artifact.SlotType == InventorySlotType::SHOP &&
           (artifact.OwnerUser == artifact.LoggedUser) == IS_OWN;
  }
};

/// Straight onto the player, where nothing has to make room for it.
template <bool IS_OWN>
class EquipFromShopElement : public ShopElement<IS_OWN> {
  bool Validate(IArtifactView& view) const final {
    const ArtifactData& artifact = *view.Artifact();
    const auto inventory = Game::Instance()->Get<InventoryManager>()->Model();
    // The base test is named with its class, as a plain Validate would call this method again. The
    // inventory model may be none, so it is checked before GetFitSlot is asked for a slot on the
    // player.
    return ShopElement<IS_OWN>::Validate(view) && !artifact.IsRestorable() && artifact.IsUserItem() &&
           artifact.IsEquipment() && inventory && inventory->GetFitSlot(artifact).isFree;
  }
};

class TakeoffFromShopContextMenuElement final : public ShopElement<true> {
  Actions ActionId() const override { return ArtikulMenuActionDic::TAKEOFF_FROM_SHOP_ACTION; }
  // False lets FindSlot look for room in the inventory, which may make the player wait or decide;
  // true goes straight to a slot for wearing.
  void Handle(IArtifactView& view) override { Controller()->TakeoffArtifactFromShop(view.Artifact(), false); }
};

class TakeoffFromShopAndEquipContextMenuElement final : public EquipFromShopElement<true> {
  Actions ActionId() const override { return ArtikulMenuActionDic::TAKEOFF_FROM_SHOP_AND_EQUIP_ACTION; }
  void Handle(IArtifactView& view) override { Controller()->TakeoffArtifactFromShop(view.Artifact(), true); }
};

class BuyShopContextMenuElement final : public ShopElement<false> {
  Actions ActionId() const override { return ArtikulMenuActionDic::BUY_SHOP_ACTION; }
  // The request goes through the player's own controller, which learns the seller from the item
  // itself.
  void Handle(IArtifactView& view) override {
    Controller()->BuyArtifactFromAnotherShop(view.Artifact(), false);
  }
};

class BuyShopAndEquipContextMenuElement final : public EquipFromShopElement<false> {
  Actions ActionId() const override { return ArtikulMenuActionDic::BUY_SHOP_AND_EQUIP_ACTION; }
  void Handle(IArtifactView& view) override {
    Controller()->BuyArtifactFromAnotherShop(view.Artifact(), true);
  }
};

// The array is there for its initialisers: each Add runs while static objects are set up, before
// any menu is opened. A new element class needs a line here, or the menu doesn't know it.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<MoveToShopContextMenuElement>(ItemMenuPlace::MoveToShop),
    ItemMenu::Add<MoveToShopCustomContextMenuElements>(ItemMenuPlace::MoveToShopCustom),
    ItemMenu::Add<MoveToVellmarketContextMenuElement>(ItemMenuPlace::MoveToVellmarket),
    ItemMenu::Add<TakeoffFromShopContextMenuElement>(ItemMenuPlace::TakeoffFromShop),
    ItemMenu::Add<TakeoffFromShopAndEquipContextMenuElement>(ItemMenuPlace::TakeoffFromShopAndEquip),
    ItemMenu::Add<BuyShopContextMenuElement>(ItemMenuPlace::BuyShop),
    ItemMenu::Add<BuyShopAndEquipContextMenuElement>(ItemMenuPlace::BuyShopAndEquip),
};

}  // namespace

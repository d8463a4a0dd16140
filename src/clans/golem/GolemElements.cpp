/*
 * Adds the golem's actions to the item menu: moving into his chest, equipping, unequipping,
 * selling, comparing, dismantling, repairing and reforging. For each element, Validate decides
 * whether the action is offered for an item and Handle carries it out, through the golem's
 * inventory controller, his manager or a window. All but the move into the chest share the test in
 * GolemContextMenuElement and add their own conditions in Suits. The managers are looked up at
 * each use and not stored, so the menu follows the present state of the clan.
 */
#include "clans/golem/GolemInventory.h"
#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/items/InventorySlots.h"
#include "framework/app/Game.h"
#include "items/menu/ItemMenu.h"
#include "items/windows/ArtifactActionMediators.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/clans/ClansModel.h"
#include "session/clans/CloseWithOwnClan.h"
#include "session/managers/ClansManager.h"

// What can be done with the golem's things, and with what could be his.

using protocol::dic::ArtikulMenuActionDic;
using protocol::dic::ArtikulTypeDic;

namespace {

Ref<ClansManager> Clans() { return Game::Instance()->Get<ClansManager>(); }
Ref<GolemInventoryManager> Golem() { return Game::Instance()->Get<GolemInventoryManager>(); }
/// None without a golem.
Ref<InventoryBaseController> Inventory() {
  const auto golem = Golem();
  return golem ? golem->InventoryController() : Ref<InventoryBaseController>();
}

// Doesn't derive from GolemContextMenuElement: the item is still outside the golem's inventory,
// and the shared test for what he holds would refuse it.
class ToGolemChestArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::TO_GOLEM_CHEST_ACTION; }
  bool Validate(IArtifactView& view) const override { return Inventory() && view.Artifact()->IsGolemItem(); }
  void Handle(IArtifactView& view) override { Routine::Start(Inventory()->MoveItemToChest(view.Artifact())); }
};

/// Only for what the golem holds. His dolls' things have him as owner too, and the same numbers of slots.
class GolemContextMenuElement : public AbstractArtifactContextMenuElement {
 protected:
  // Changes to the golem's things are left to the clan's head unless an element overrides this.
  virtual bool NeedsHead() const { return true; }
  // Asked last, once the golem is known to hold the item and the head's right has been checked, so
  // an override needs to look at the item alone.
  virtual bool Suits(const ArtifactData& artifact) const = 0;

 private:
  // The scope lets everything through, because Holds in Validate does the narrowing.
  Scope ItemScope() const final { return Scope::ANY; }
  // Final, so that no element can skip the shared conditions. The inventory comes first, as it is
  // null without a golem.
  bool Validate(IArtifactView& view) const final {
    const auto inventory = Inventory();
    return inventory && inventory->Model()->Holds(*view.Artifact()) && (!NeedsHead() || Clans()->IsHead()) &&
           Suits(*view.Artifact());
  }
};

class EquipToGolemContextMenuElement final : public GolemContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::EQUIP_TO_GOLEM; }
  bool Suits(const ArtifactData& artifact) const override {
    return artifact.IsGolemItem() && artifact.IsEquipment() && ArtifactDataUtils::IsInChest(artifact);
  }
  // Inventory is used without a test here and in the other handlers; they rely on Validate having
  // found a golem.
  void Handle(IArtifactView& view) override { Routine::Start(Inventory()->Equip(view.Artifact())); }
};

class UnequipFromGolemContextMenuElement final : public GolemContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::UNEQUIP_ACTION; }
  bool Suits(const ArtifactData& artifact) const override {
    return ArtifactDataUtils::IsInGolemEquip(artifact);
  }
  void Handle(IArtifactView& view) override { Routine::Start(Inventory()->Unequip(view.Artifact())); }
};

class SellFromGolemChestContextMenuElement final : public GolemContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::SELL_ACTION; }
  // Whatever the golem holds will do, worn or in the chest; only the shared test limits the sale.
  bool Suits(const ArtifactData&) const override { return true; }
  void Handle(IArtifactView& view) override { Golem()->SellItem(view.Artifact()); }
};

class CompareGolemArtifactContextMenuElement final : public GolemContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::COMPARE; }
  // Comparing just opens a window and changes nothing, so it isn't kept for the head.
  bool NeedsHead() const override { return false; }
  bool Suits(const ArtifactData& artifact) const override {
    return artifact.IsGolemItem() && artifact.IsEquipment();
  }
  void Handle(IArtifactView& view) override { Golem()->ShowArtifactComparerWindow(view.Artifact()); }
};

class DismantleGolemArtifactContextMenuElement final : public GolemContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::DISMANTLE_ACTION; }
  // Suits asks for the head itself, and only for the types that need him.
  bool NeedsHead() const override { return false; }
  bool Suits(const ArtifactData& artifact) const override {
    // These are refused whatever their type's flags say.
    if (artifact.IsTempWithExpiredLifetime() || !artifact.IsGolemItem() || artifact.IsRestorable()) {
      return false;
    }
    const uint32_t flags = artifact.ArtikulTypeDic()->flags();
    // The first flag wins. A type with both flags depends on IsDismantable alone, and any member
    // may dismantle it; with only the isle's flag, the head alone may; with neither, nobody.
    return flags & ArtikulTypeDic::DISMANTABLE_IN_GOLEM_SLOT
               ? artifact.IsDismantable()
               : flags & ArtikulTypeDic::DISMANTABLE_ON_CLAN_ISLE && Clans()->IsHead();
  }
  void Handle(IArtifactView& view) override {
    Routine::Start(Inventory()->DismantleArtifact(view.Artifact(), false, false));
  }
};

/// Repairs and reforges for the treasury's money, which knows no battle account.
class GolemArtifactActionViewMediator final : public ArtifactActionBaseViewMediator {
 public:
  using ArtifactActionBaseViewMediator::ArtifactActionBaseViewMediator;

  static void Show(ArtifactActionType type, IArtifactView& view, const std::string& title) {
    // The clan's payer is handed to the mediator in place of the player's own, and the window is
    // tied to the clan, since the treasury is out of reach for someone who has left.
    CloseWithOwnClan(*ArtifactActionPopupWindow::Show(
        type, view, title, Make<GolemArtifactActionViewMediator>(Inventory(), Clans()->Payer())));
  }

 private:
  bool HasBattleAccount() const override { return false; }
};

class RepairGolemArtifactContextMenuElement final : public GolemContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::REPAIR_ACTION; }
  bool Suits(const ArtifactData& artifact) const override {
    // Something must be worn off: at 7 of 10 the repair is offered, at 10 of 10 it isn't.
    return artifact.IsRepairable() && !artifact.IsStackable() && !artifact.IsEternal() &&
           !artifact.IsRestorable() && artifact.CurrentDurability() < artifact.MaxDurability();
  }
  void Handle(IArtifactView& view) override {
    GolemArtifactActionViewMediator::Show(ArtifactActionType::REPAIR, view, Title());
  }
};

class ReforgeGolemArtifactContextMenuElement final : public GolemContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::REFORGE_ACTION; }
  bool Suits(const ArtifactData& artifact) const override {
    // What the golem wears must be taken off before it can be reforged.
    return artifact.IsForgeable() && !ArtifactDataUtils::IsInGolemEquip(artifact);
  }
  void Handle(IArtifactView& view) override {
    GolemArtifactActionViewMediator::Show(ArtifactActionType::REFORGE, view, Title());
  }
};

// The array exists for its initialisers, which call ItemMenu::Add while the program's statics are
// set up. A new element class stays out of the menu until it gets a line here.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<ToGolemChestArtifactContextMenuElement>(ItemMenuPlace::ToGolemChest),
    ItemMenu::Add<EquipToGolemContextMenuElement>(ItemMenuPlace::EquipToGolem),
    ItemMenu::Add<SellFromGolemChestContextMenuElement>(ItemMenuPlace::SellFromGolemChest),
    ItemMenu::Add<UnequipFromGolemContextMenuElement>(ItemMenuPlace::UnequipFromGolem),
    ItemMenu::Add<RepairGolemArtifactContextMenuElement>(ItemMenuPlace::RepairGolem),
    ItemMenu::Add<ReforgeGolemArtifactContextMenuElement>(ItemMenuPlace::ReforgeGolem),
    ItemMenu::Add<CompareGolemArtifactContextMenuElement>(ItemMenuPlace::CompareGolem),
    ItemMenu::Add<DismantleGolemArtifactContextMenuElement>(ItemMenuPlace::DismantleGolem),
};

}  // namespace

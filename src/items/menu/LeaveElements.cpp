/*
 * Actions after which the item is gone, in whole or in part: selling it, and three ways to take it
 * apart. All of them suit both the player's own items and the drops. These two are handled by
 * different objects, so the slot type decides where the order goes. The three ways of dismantling
 * differ in their conditions and in the switches that they hand to `Dismantle`, and only the plain
 * one may ask the player first.
 */
#include "data/items/ArtifactData.h"
#include "framework/app/Game.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "items/menu/ItemMenu.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"
#include "ui/elements/IArtifactView.h"
#include "views/dialogs/GeneralArtifactsDialogWindow.h"

// What makes an item vanish: it is sold or taken apart.

using GameLocalization::GetValue;
using protocol::dic::ArtikulMenuActionDic;
using protocol::dic::ArtikulTypeDic;

namespace {

// This is the manager and not its controller: selling goes through the manager, dismantling
// through the controller.
Ref<InventoryManager> Inventory() { return Game::Instance()->Get<InventoryManager>(); }
Ref<IArtifactDrop> Drops() { return Game::Instance()->Get<ArtifactDropManager>()->Controller(); }

// One common bit is enough, as a number other than 0 becomes true: flags 6 with flag 4 give 4,
// while flags 3 with flag 4 give 0.
bool HasTypeFlag(const ArtifactData& artifact, uint32_t flag) {
  return artifact.ArtikulTypeDic()->flags() & flag;
}

// Lets the callers name the switch that they turn on, where two bools side by side could be mixed
// up. `{}` leaves both off.
struct Dismantling {
  bool sellDrop = false;
  bool wholeStack = false;
};

void Dismantle(const Ref<ArtifactData>& artifact, Dismantling how) {
  // The slot is read when this runs. After a confirmation the item goes by the slot that it has
  // then, not by the one it had when the menu opened.
  if (artifact->SlotType == InventorySlotType::DROP) {
    Drops()->DismantleArtifact(artifact, how.sellDrop, how.wholeStack);
  } else if (const auto inventory = Inventory()->Controller()) {
    // For the inventory this is a routine, which has to be started. Without a controller nothing
    // is begun.
    Routine::Start(inventory->DismantleArtifact(artifact, how.sellDrop, how.wholeStack));
  }
}

class SellUserArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::SELL_ACTION; }
  Scope ItemScope() const override { return Scope::OWN_OR_DROP; }
  bool Validate(IArtifactView&) const override { return true; }
  void Handle(IArtifactView& view) override {
    const Ref<ArtifactData> artifact = view.Artifact();
    Debug::Log("Try sell item with artifact id {0} and title {1}", artifact->ArtifactId(), artifact->Title());
    // The scope lets in only own items and drops, so what isn't a drop here is in the player's
    // inventory.
    if (artifact->SlotType == InventorySlotType::DROP) {
      Drops()->SellArtifacts({artifact});
    } else {
      Inventory()->SellItem(artifact);
    }
  }
};

class DismantleArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::DISMANTLE_ACTION; }
  Scope ItemScope() const override { return Scope::OWN_OR_DROP; }
  bool Validate(IArtifactView& view) const override {
    const ArtifactData& artifact = *view.Artifact();
    // One failed test keeps the button away: an item that can be dismantled but whose lifetime has
    // run out isn't offered.
    return !artifact.IsRestorable() && artifact.IsDismantable() && !artifact.IsGolemItem() &&
           !artifact.IsTempWithExpiredLifetime();
  }
  void Handle(IArtifactView& view) override {
    const Ref<ArtifactData> artifact = view.Artifact();
    // The item itself says whether the player is to be asked; if not, it is taken apart at once.
    if (!artifact->ShowDismantleAlert()) {
      Dismantle(artifact, {});
      return;
    }
    const auto args = Make<GeneralArtifactsDialogWindowArgs>(artifact->LoggedUser, std::vector{artifact});
    args->Title = GetValue("INVENTORY/DISMANTLE_ARTIFACT_WINDOW/TITLE");
    args->Description = GetValue("INVENTORY/DISMANTLE_ARTIFACT_WINDOW/DESCRIPTION");
    // Holds the item and not the card, which may show something else by the time the player
    // confirms.
    args->Buttons = {{.Label = GetValue("DISASSEMBLE"),
                      .ButtonCallback = [artifact](BaseWindow<>&) { Dismantle(artifact, {}); }}};
    GeneralArtifactsDialogWindow::Show(args);
  }
};

class DismantleAllUserArtifactsContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::DISMANTLE_ALL_ACTION; }
  Scope ItemScope() const override { return Scope::OWN_OR_DROP; }
  bool Validate(IArtifactView& view) const override {
    const ArtifactData& artifact = *view.Artifact();
    // It isn't enough that the item can be dismantled: its type must also allow this for a whole
    // stack at once.
    return artifact.IsDismantable() && HasTypeFlag(artifact, ArtikulTypeDic::WHOLE_STACK_DISMANTABLE);
  }
  void Handle(IArtifactView& view) override { Dismantle(view.Artifact(), {.wholeStack = true}); }
};

class DismantleAndSellContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::DISMANTLE_AND_SELL_ACTION; }
  Scope ItemScope() const override { return Scope::OWN_OR_DROP; }
  bool Validate(IArtifactView& view) const override {
    const ArtifactData& artifact = *view.Artifact();
    // The flag of the type is what sets this apart from plain dismantling, which doesn't ask for
    // one.
    return !artifact.IsTempWithExpiredLifetime() && artifact.IsDismantable() &&
           HasTypeFlag(artifact, ArtikulTypeDic::SELL_DISMANTELED);
  }
  void Handle(IArtifactView& view) override { Dismantle(view.Artifact(), {.sellDrop = true}); }
};

// Each class has a place of its own, because `ItemMenu::Add` doesn't replace what is already in a
// place.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<SellUserArtifactContextMenuElement>(ItemMenuPlace::Sell),
    ItemMenu::Add<DismantleArtifactContextMenuElement>(ItemMenuPlace::Dismantle),
    ItemMenu::Add<DismantleAllUserArtifactsContextMenuElement>(ItemMenuPlace::DismantleAll),
    ItemMenu::Add<DismantleAndSellContextMenuElement>(ItemMenuPlace::DismantleAndSell),
};

}  // namespace

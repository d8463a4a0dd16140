/*
 * Offers three menu actions for a worn-down or spent item: repair, reforge and restore. Each class
 * decides in Validate whether its entry suits the item in the view, and Handle then opens a window
 * for it. Repair and reforge share one popup and differ in the action type passed to it; restore
 * has its own window.
 */
#include "data/items/ArtifactData.h"
#include "data/items/InventorySlots.h"
#include "items/menu/ItemMenu.h"
#include "items/windows/ArtifactActionPopupWindow.h"
#include "protocol/DicInterface.pb.h"
#include "views/dialogs/RestoreArtifactWindow.h"

// What makes worn things whole again.

using protocol::dic::ArtikulMenuActionDic;

namespace {

class RepairUserArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::REPAIR_ACTION; }
  bool Validate(IArtifactView& view) const override {
    const ArtifactData& artifact = *view.Artifact();
    // Restorable items are turned down because the restore entry takes exactly those, so no item
    // gets both. A durability of 49 out of 50 passes, 50 out of 50 does not.
    return artifact.IsRepairable() && !artifact.IsStackable() && !artifact.IsEternal() &&
           !artifact.IsRestorable() && artifact.CurrentDurability() < artifact.MaxDurability();
  }
  void Handle(IArtifactView& view) override {
    ArtifactActionPopupWindow::Show(ArtifactActionType::REPAIR, view, Title());
  }
};

class ReforgeUserArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::REFORGE_ACTION; }
  bool Validate(IArtifactView& view) const override {
    // A worn item has to be taken off before it can be reforged; repair makes no such demand.
    return view.Artifact()->IsForgeable() && !ArtifactDataUtils::IsInEquip(*view.Artifact());
  }
  void Handle(IArtifactView& view) override {
    ArtifactActionPopupWindow::Show(ArtifactActionType::REFORGE, view, Title());
  }
};

class RestoreUserArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::RESTORE_ACTION; }
  bool Validate(IArtifactView& view) const override { return view.Artifact()->IsRestorable(); }
  void Handle(IArtifactView& view) override { RestoreArtifactWindow::Show(view.Artifact()); }
};

// Filling this array during static initialisation is what registers the classes, so a new element
// needs a line here.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<RepairUserArtifactContextMenuElement>(ItemMenuPlace::Repair),
    ItemMenu::Add<ReforgeUserArtifactContextMenuElement>(ItemMenuPlace::Reforge),
    ItemMenu::Add<RestoreUserArtifactContextMenuElement>(ItemMenuPlace::Restore),
};

}  // namespace

/*
 * Puts items into bag and equipment slots. An equipment slot doesn't keep the item itself: it
 * passes it to the bag slot on the same object and updates its tooltip only when the item is
 * another one.
 */
#include "views/items/SlotViews.h"

void InventoryBagSlotView::SetArtifact(const Ref<ArtifactData>& artifact) {
  _artifactView->SetData(artifact);
  _artifactView->GetObject().SetActive(static_cast<bool>(artifact));
}

void EquipmentSlotView::SetArtifact(const Ref<ArtifactData>& artifact) {
  // This has to be a copy: Artifact() returns a reference to the view's data, which the next line
  // replaces.
  const Ref<ArtifactData> before = Artifact();
  Slot().SetArtifact(artifact);
  if (artifact != before) {
    HandleArtifactDataChanged();
  }
}

void EquipmentSlotView::SetArtifactViewArgs(const ArtifactViewArgs& args) {
  Slot().ArtifactView().SetMode(args.Mode);
  Slot().ArtifactView().SetArgs(args);
}

void EquipmentSlotView::ShowPlus(bool isShown) {
  if (_plus) {
    _plus->SetActive(isShown);
  }
}

void EquipmentSlotView::HandleArtifactDataChanged() { ToolTip()->SetEnabled(!Artifact()); }

COMPONENT(InventoryBagSlotView);
COMPONENT(EquipmentSlotView);

/*
 * Drives one slot of a shop: its frame, its cell, its item and its click. State and item are set
 * apart from each other, so a caller that fills or empties a slot has to call both SetSlotState
 * and SetArtifactData.
 */
#include "ui/elements/ShopItem.h"

#include "engine/ui/RectTransform.h"
#include "ui/IGuideTarget.h"
#include "ui/states/ButtonWithCost.h"

void ShopItem::Awake() { _button->ClickedEvent += {this, &ShopItem::HandleClicked}; }

void ShopItem::Init(int index) {
  _index = index;
  if (const auto target = _button->Get<IGuideTarget>()) {
    // The slot with index 0 asks with 1, and its target is enabled only if that matches.
    target->GetComponent().SetEnabled(target->CheckParams({int64_t{index} + 1}));
  }
}

void ShopItem::SetSlotType(SlotTypes type) {
  switch (type) {
    case SlotTypes::Bronze:
      return _background->GetRect().SetLook(*_bgBronze);
    case SlotTypes::Silver:
      return _background->GetRect().SetLook(*_bgSilver);
    case SlotTypes::Gold:
      return _background->GetRect().SetLook(*_bgGold);
  }
}

void ShopItem::SetSlotState(SlotStates state) {
  // Needs the old state, so it must come before SetCurrentState. A slot that goes from Lock to
  // Occupy skips the motion.
  if (SlotState() == SlotStates::Empty && state == SlotStates::Occupy) {
    _motions->Trigger("PutUp");
  }
  SetCurrentState(state);
  _itemBackground->GetRect().SetLook(state == SlotStates::Lock ? *_bgItemLock : *_bgItemNormal);
}

void ShopItem::SetArtifactData(const Ref<::ArtifactData>& artifact) {
  _artifactView->ViewObject().SetActive(static_cast<bool>(artifact));
  _artifactView->SetArtifact(artifact);
}

COMPONENT_INTERFACE(IArtifactView);
COMPONENT(ShopItem);

/*
 * Lays the bag's items into fixed slots and slides the bag between an opened and a closed
 * position. Awake numbers the slots, and SetData later finds each slot's item by that number. The
 * switch button and the delayed first opening both go through Switch, which owns the one running
 * tween, and the width follows the slide so that the bag has its full room while it moves.
 */
#include "items/chest/InventoryBagView.h"

#include <unordered_map>

#include "data/items/InventorySlots.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "ui/IGuideTarget.h"

namespace {

constexpr float WAIT_SECONDS = 0.1f;
constexpr float SLIDE_SECONDS = 0.4f;

}  // namespace

void InventoryBagView::Awake() {
  for (size_t i = 0; i < _slots.Count(); ++i) {
    // Numbers follow the order of the authored list: the slot at index 2 gets SLOT_ID_BAG_FROM +
    // 2.
    _slots[i]->SetSlotId(InventoryUtils::SLOT_ID_BAG_FROM + static_cast<int32_t>(i));
  }
  Listen(_switchButton, &Button::ClickedEvent, {this, &InventoryBagView::HandleSwitched});
  _slotsContainer->GetRect().SetAnchoredPosition(_closedPosition);
  _sliding = DelayedCall(WAIT_SECONDS, {this, &InventoryBagView::Switch, true}).RealTime();
}

void InventoryBagView::SetArtifactViewArgs(const ArtifactViewArgs& args) {
  for (const auto& slot : _slots.All()) {
    slot->ArtifactView().SetMode(args.Mode);
    slot->ArtifactView().SetArgs(args);
  }
}

void InventoryBagView::SetData(const std::vector<Ref<ArtifactData>>& data, bool hideEmptySlots) {
  std::unordered_map<int32_t, Ref<ArtifactData>> bySlot;
  for (const auto& artifact : data) {
    bySlot[artifact->SlotId()] = artifact;
  }
  for (const auto& slot : _slots.All()) {
    // A slot without an item gets a null reference here, which clears it. If two items name the
    // same slot, the later one is shown.
    const auto& artifact = bySlot[slot->SlotId()];
    slot->SetArtifact(artifact);
    slot->GetObject().SetActive(artifact || !hideEmptySlots);
  }
}

void InventoryBagView::Switch(bool isOpened) {
  _isOpened = isOpened;
  _sliding.Kill();
  if (isOpened) {
    // Opening widens before the slide; closing narrows only in HandleSlid, once the slide is over.
    SetWidth(_openedWidth);
  }
  _sliding =
      Tween::AnchoredMove(*_slotsContainer, isOpened ? _openedPosition : _closedPosition, SLIDE_SECONDS)
          .Ease(Ease::OUT_QUAD)
          .OnComplete({this, &InventoryBagView::HandleSlid});
  _openedMark->SetActive(isOpened);
  _closedMark->SetActive(!isOpened);
  _switchButtonLabel->SetText(
      GameLocalization::GetValue(isOpened ? "INVENTORY/BAG_OPENED_LABEL" : "INVENTORY/BAG_CLOSED_LABEL"));
}

void InventoryBagView::SetWidth(float width) {
  GetRect().Style().width = width;
  GetRect().MarkForRebuild();
}

void InventoryBagView::HandleSwitched() {
  Switch(!_isOpened);
  // Raised for the player's press only; a direct call of Switch stays silent.
  SwitchEvent();
}

void InventoryBagView::HandleSlid() {
  if (!_isOpened) {
    SetWidth(_closedWidth);
  }
  // A hint points at the bag only where it comes to rest.
  if (const auto target = _slotsContainer->Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(true);
  }
}

COMPONENT(InventoryBagView);

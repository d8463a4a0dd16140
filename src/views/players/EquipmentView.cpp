/*
 * Keeps the places of a paper doll and fills them with things. AddSlot registers the places,
 * called from Awake of the template class, so SetArtifacts finds nothing before that. Presses on
 * the places go out through one event. A place whose number isn't in the given map keeps what it
 * shows.
 */
#include "views/players/EquipmentView.h"

#include <algorithm>

#include "session/audio/IGameAudio.h"
#include "session/audio/PlaySound.h"
#include "ui/IGuideTarget.h"

COMPONENT(EquipmentView);

namespace {

void PlayFilled() { PlaySound(Sounds::SET_ITEM_IN_SLOT); }

/// The hint guide may point at an empty place.
void ShowToGuide(const EquipmentSlotView& slot) {
  if (const auto target = slot.Get<IGuideTarget>()) {
    target->GetComponent().SetEnabled(!slot.Artifact() && target->CheckParams({slot.SlotId()}));
  }
}

}  // namespace

void BaseEquipmentView::AddSlot(int32_t slotId, const Ref<EquipmentSlotView>& slot) {
  slot->SetSlotId(slotId);
  slot->ClickEvent += {this, &BaseEquipmentView::HandleClick};
  _slots.push_back(slot);
}

Ref<EquipmentSlotView> BaseEquipmentView::GetSlot(int32_t slotId) const {
  const auto found = std::ranges::find(_slots, slotId, [](const auto& slot) { return slot->SlotId(); });
  return found == _slots.end() ? Ref<EquipmentSlotView>() : *found;
}

void BaseEquipmentView::SetArtifacts(const Artifacts& artifacts) {
  // Reads false just once, on the first call, which stays silent even if its map is empty.
  const bool isFilled = std::exchange(_isFilled, true);
  for (const auto& [slotId, artifact] : artifacts) {
    const auto slot = GetSlot(slotId);
    if (!slot) {
      continue;
    }
    // Worked out before SetArtifact replaces the old thing. Emptying a place, or giving it the
    // thing it has, makes no sound.
    const bool isNew = artifact && artifact != slot->Artifact();
    slot->SetArtifact(artifact);
    if (isNew && isFilled) {
      PlayFilled();
    }
    // Comes after SetArtifact, because the guide's target depends on whether the place is empty
    // now.
    ShowToGuide(*slot);
  }
}

void BaseEquipmentView::SetArtifactViewArgs(const ArtifactViewArgs& args) {
  for (const auto& slot : _slots) {
    slot->SetArtifactViewArgs(args);
  }
}

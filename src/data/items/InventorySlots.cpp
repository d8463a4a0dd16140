/*
 * Answers where an item of the player lies and whether two items could take the same place. The
 * location checks ask for the slot type USER before InventoryUtils judges the slot number, so an
 * item of another type lies in none of these places.
 */
#include "data/items/InventorySlots.h"

#include <algorithm>

#include "data/items/ArtifactData.h"
#include "protocol/DicItems.pb.h"

namespace ArtifactDataUtils {

bool IsInChest(const ArtifactData& artifact) {
  return artifact.SlotType == InventorySlotType::USER && InventoryUtils::IsChestSlot(artifact.SlotId());
}
bool IsInBag(const ArtifactData& artifact) {
  return artifact.SlotType == InventorySlotType::USER && InventoryUtils::IsBagSlot(artifact.SlotId());
}
bool IsInEquip(const ArtifactData& artifact) {
  return artifact.SlotType == InventorySlotType::USER && InventoryUtils::IsEquipmentSlot(artifact.SlotId());
}
bool IsInGolemEquip(const ArtifactData& artifact) {
  return artifact.SlotType == InventorySlotType::USER &&
         InventoryUtils::IsGolemEquipmentSlot(artifact.SlotId());
}

bool IsComparableWith(const Ref<ArtifactData>& a, const Ref<ArtifactData>& b) {
  if (!a || !b) {
    return false;
  }
  const auto& others = b->ArtikulTypeDic()->possible_slots();
  // One shared slot is enough: {1, 2} and {2} match, while a kind without slots matches nothing.
  return std::ranges::any_of(a->ArtikulTypeDic()->possible_slots(),
                             [&](int slot) { return std::ranges::count(others, slot) > 0; });
}

}  // namespace ArtifactDataUtils

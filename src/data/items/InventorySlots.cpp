#include "data/items/InventorySlots.h"

#include "data/items/ArtifactData.h"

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

}  // namespace ArtifactDataUtils

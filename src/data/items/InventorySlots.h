#pragma once

#include <cstdint>

#include "engine/Object.h"

class ArtifactData;

/// The hero's places for what he wears, by the server's numbers.
enum class EquipmentSlotIds {
  UNKNOWN_SLOT = 0,
  RIGHT_HAND = 1,
  LEFT_HAND = 2,
  ARMOR = 3,
  RING = 4,
  AMULET = 5,
  RELIC = 6,
  TALISMAN = 7,
  PET = 8,
  SIGN_OF_STRENGTH = 10,
  VESTMENT = 11,
  SCABBARD = 12,
  TROPHY = 13,
};

/// The same for his clan's golem.
enum class GolemEquipmentSlotIds {
  UNKNOWN_SLOT = 0,
  RIGHT_HAND = 1,
  LEFT_HAND = 2,
  MASK = 3,
  RUNE = 4,
  HEART = 5,
  BRACELET = 6,
  BRACERS = 10,
  TABLET = 11,
  SHIELD = 12,
  BATTERY = 13,
};

/// Parts of an inventory, as flags.
enum class InvetoryScope { UNKNOWN = 0, BAG = 1, CHEST = 2, ALL = 3 };

/// Which part of the inventory a slot belongs to. The chest begins where the bag ends.
namespace InventoryUtils {

inline constexpr int32_t SLOT_ID_BAG_FROM = 57;
inline constexpr int32_t SLOT_ID_STORE_FROM = 67;

constexpr bool IsChestSlot(int32_t slotId) { return slotId >= SLOT_ID_STORE_FROM; }
constexpr bool IsBagSlot(int32_t slotId) { return slotId >= SLOT_ID_BAG_FROM && slotId < SLOT_ID_STORE_FROM; }
constexpr bool IsEquipmentSlot(int32_t slotId) { return slotId >= 0 && slotId <= 13 && slotId != 9; }
constexpr bool IsGolemEquipmentSlot(int32_t slotId) {
  return slotId >= 0 && slotId <= 13 && (slotId <= 6 || slotId >= 10);
}

}  // namespace InventoryUtils

/// Where an item of the player's inventory lies.
namespace ArtifactDataUtils {
bool IsInChest(const ArtifactData& artifact);
bool IsInBag(const ArtifactData& artifact);
bool IsInEquip(const ArtifactData& artifact);
bool IsInGolemEquip(const ArtifactData& artifact);
/// Whether one could be worn in the other's place.
bool IsComparableWith(const Ref<ArtifactData>& a, const Ref<ArtifactData>& b);
}  // namespace ArtifactDataUtils

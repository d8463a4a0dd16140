#pragma once

#include "session/inventory/InventoryBaseModel.h"

/// The player's inventory: `game->Get<InventoryManager>()->Model()`.
class InventoryModel final : public InventoryBaseModel {
 public:
  using InventoryBaseModel::InventoryBaseModel;

  Ref<UserData> OwnerUser() const override { return User(); }
  bool IsEquipmentSlot(int32_t slotId) const override { return InventoryUtils::IsEquipmentSlot(slotId); }
  bool CanFitTwoHandedWeapon() const override;
  protocol::ResourceSet GetSlotPrice(uint32_t slotCount) const override;
  Items GetComparableItems() const override;

  // Before a horde of so many fights:

  /// Worn things that would break in it, yet last if they are repaired.
  Items GetArtifactsToRepairForHorde(int32_t hordeLength) const;
  /// Those that can't last.
  Items GetArtifactsToTakeoffForHorde(int32_t hordeLength) const;
};

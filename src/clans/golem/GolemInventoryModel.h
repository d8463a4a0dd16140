#pragma once

#include "session/inventory/InventoryBaseModel.h"

/// What a clan's golem wears, and what lies in his chest. Beside that he shows the player's own bag.
class GolemInventoryModel final : public InventoryBaseModel {
 public:
  /// `players` may be none, as for another clan's golem, whose chest nobody sees.
  GolemInventoryModel(Ref<IDictProvider> dictionaries, Ref<ArtifactCache> artifacts, Ref<UserData> user,
                      Ref<UserData> golem, Ref<InventoryBaseModel> players);
  ~GolemInventoryModel() override;
  void Dispose() override;

  const Ref<UserData>& GolemUserData() const { return _golem; }
  Ref<UserData> OwnerUser() const override { return _golem; }
  const Slots& BagArtifacts() const override;
  Items GetComparableItems() const override;
  bool IsEquipmentSlot(int32_t slotId) const override { return InventoryUtils::IsGolemEquipmentSlot(slotId); }
  bool CanFitTwoHandedWeapon() const override;
  protocol::ResourceSet GetSlotPrice(uint32_t slotCount) const override;

 private:
  void HandleBagSlot(int32_t, const Ref<ArtifactData>&) override {}

  Ref<UserData> _golem;
  Ref<InventoryBaseModel> _players;
};

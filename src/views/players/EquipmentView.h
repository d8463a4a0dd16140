#pragma once

#include <map>

#include "data/items/InventorySlots.h"
#include "engine/scene/AuthoredRecords.h"
#include "views/items/SlotViews.h"

/// What somebody wears, each thing in its place: a paper doll. It shows what it is given; its owner decides
/// what a press on a place does.
class BaseEquipmentView : public Component {
 public:
  using Slots = std::vector<Ref<EquipmentSlotView>>;
  /// By the server's numbers, with none for a free place: an inventory's `Equipment()`.
  using Artifacts = std::map<int32_t, Ref<ArtifactData>>;

  /// In the order of the template.
  const Slots& GetSlots() const { return _slots; }
  /// None for a place that this doll doesn't have.
  Ref<EquipmentSlotView> GetSlot(int32_t slotId) const;
  /// Something new in a place has its sound; the first filling is silent.
  void SetArtifacts(const Artifacts& artifacts);
  void SetArtifactViewArgs(const ArtifactViewArgs& args);

  Event<EquipmentSlotView&> SlotClickedEvent;

 protected:
  void AddSlot(int32_t slotId, const Ref<EquipmentSlotView>& slot);

 private:
  void HandleClick(EquipmentSlotView& slot) { SlotClickedEvent(slot); }

  Slots _slots;
  bool _isFilled = false;
};

/// One whose template names its places by members of `SlotIds`:
///
///     <Record field="_equipment" EquipmentSlotId="ARMOR"><EquipmentSlot field="Slot"/></Record>
template <class SlotIds>
class EquipmentViewOf : public BaseEquipmentView {
 public:
  void Awake() override {
    for (size_t i = 0; i < _equipment.Count(); ++i) {
      AddSlot(static_cast<int32_t>(*_equipment[i].EquipmentSlotId), _equipment[i].Slot);
    }
  }

 private:
  struct EquipmentSlotsConfig {
    Authored<SlotIds> EquipmentSlotId{"EquipmentSlotId"};
    Authored<EquipmentSlotView> Slot{"Slot"};
  };

  AuthoredRecords<EquipmentSlotsConfig> _equipment{"_equipment"};
};

/// A player's.
class EquipmentView final : public EquipmentViewOf<EquipmentSlotIds> {};

#pragma once

#include "ui/tooltips/TextToolTip.h"
#include "views/items/ArtifactView.h"

/// A place for an item, as windows see it.
class IInventoryBagSlotView {
 public:
  virtual int32_t SlotId() const = 0;
  virtual void SetSlotId(int32_t slotId) = 0;
  /// None while the place is empty.
  virtual const Ref<ArtifactData>& Artifact() const = 0;
  virtual void SetArtifact(const Ref<ArtifactData>& artifact) = 0;

 protected:
  ~IInventoryBagSlotView() = default;
};

/// A place in the bag.
class InventoryBagSlotView final : public Component, public IInventoryBagSlotView {
 public:
  ::ArtifactView& ArtifactView() const { return *_artifactView; }

  int32_t SlotId() const override { return _slotId; }
  void SetSlotId(int32_t slotId) override { _slotId = slotId; }
  const Ref<ArtifactData>& Artifact() const override { return _artifactView->Data(); }
  void SetArtifact(const Ref<ArtifactData>& artifact) override;

 private:
  Authored<::ArtifactView> _artifactView{"_artifactView"};
  int32_t _slotId = 0;
};

/// A place for something that is worn. Its owner decides what a press does; as long as it is empty, a long
/// one tells what belongs there. It stands on the object of an `InventoryBagSlotView` and a `TextToolTip`.
class EquipmentSlotView : public Component, public IInventoryBagSlotView, public IPointerClickHandler {
 public:
  int32_t SlotId() const override { return Slot().SlotId(); }
  void SetSlotId(int32_t slotId) override { Slot().SetSlotId(slotId); }
  const Ref<ArtifactData>& Artifact() const override { return Slot().Artifact(); }
  void SetArtifact(const Ref<ArtifactData>& artifact) override;
  void SetArtifactViewArgs(const ArtifactViewArgs& args);
  Ref<TextToolTip> ToolTip() const { return Get<TextToolTip>(); }

  Event<EquipmentSlotView&> ClickEvent;

  void OnPointerClick(PointerData&) override { ClickEvent(*this); }
  void OnEnable() override { ShowPlus(true); }
  void OnDisable() override { ShowPlus(false); }

 protected:
  virtual void HandleArtifactDataChanged();

 private:
  InventoryBagSlotView& Slot() const { return *Get<InventoryBagSlotView>(); }
  void ShowPlus(bool isShown);

  /// Below the item: something can be put on here. Not while the component is off.
  Authored<SceneObject> _plus{"_plus", Field::MAY_MISS};
};

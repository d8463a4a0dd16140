#pragma once

#include <functional>

#include "engine/Task.h"
#include "session/inventory/InventoryBaseModel.h"

class InventoryBaseController;

/// Finds the slot that an item can go to, before anything is sent. If none is free, it offers the player more
/// chest slots. It tells him itself why something can't be done; then the answer is -1.
///
///     const int32_t slot = co_await middleware->ResolveEmptySlots(1, InvetoryScope::ALL);
///     if (slot < 0) co_return;
class InventoryActionsMiddlewareBase : public Object {
 public:
  explicit InventoryActionsMiddlewareBase(Ref<InventoryBaseModel> model);
  ~InventoryActionsMiddlewareBase() override;

  /// The first free slot, once there are so many. `isWanted` is asked between the player's "yes" and the
  /// payment: what needed the slots may have gone by then.
  Task<int32_t> ResolveEmptySlots(int32_t count, InvetoryScope scope, std::function<bool()> isWanted = {});
  /// Where he wears it; what is worn there changes places with it.
  Task<int32_t> ResolveEquip(Ref<ArtifactData> artifact);
  /// For an item that isn't in the inventory yet: that slot has to be free.
  int32_t ResolveEquipFromDrop(const Ref<ArtifactData>& artifact);

  static void ShowNotAvaliableSlotsWindow(int32_t slotsCount);

  const Ref<InventoryBaseModel>& Model() const { return _model; }
  /// Who pays for slots.
  void SetController(const Ref<InventoryBaseController>& controller);

 protected:
  /// Asks whether the player wants so many more slots. Its window ends the wait however it closes.
  virtual Task<bool> OfferSlots(int32_t need) = 0;
  /// After his "yes".
  virtual Task<bool> BuySlots(int32_t need);

 private:
  Ref<InventoryBaseModel> _model;
  Weak<InventoryBaseController> _controller;
};

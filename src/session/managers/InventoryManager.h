#pragma once

#include "framework/app/GameManager.h"
#include "session/inventory/InventoryEvents.h"
#include "session/managers/ChestWindowOptions.h"

class InventoryController;
class InventoryModel;

/// The player's items. What can be done with one is asked of the controller; what asks him first stands here.
class InventoryManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// None without an inventory, as in the tutorial.
  virtual Ref<InventoryModel> Model() const { return {}; }
  virtual Ref<InventoryController> Controller() const { return {}; }
  /// Always there.
  const Ref<InventoryEvents>& Events() const { return _events; }

  /// How many items of this kind the player has.
  virtual uint32_t GetArtikulCount(uint32_t /*artikulId*/) const { return 0; }
  /// Asks first.
  virtual void SellItem(Ref<ArtifactData>) { NotBuilt(__func__); }
  /// Asks whether the player wants more chest slots.
  virtual void OfferSlots(uint32_t /*quantity*/) { NotBuilt(__func__); }
  /// Without options an open one comes to the front.
  virtual void ShowChestWindow() { NotBuilt(__func__); }
  virtual void ShowChestWindow(ChestWindowOptions) { NotBuilt(__func__); }
  virtual void ShowArtifactComparerWindow(Ref<ArtifactData>) { NotBuilt(__func__); }

 private:
  const Ref<InventoryEvents> _events = Make<InventoryEvents>();
};

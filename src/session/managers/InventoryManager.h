#pragma once

#include "framework/app/GameManager.h"
#include "session/managers/ChestWindowOptions.h"

class InventoryManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// How many items of this kind the player has.
  virtual uint32_t GetArtikulCount(uint32_t /*artikulId*/) const { return 0; }
  /// Asks first.
  virtual void SellItem(Ref<ArtifactData>) { NotBuilt(__func__); }
  /// Without options an open one comes to the front.
  virtual void ShowChestWindow() { NotBuilt(__func__); }
  virtual void ShowChestWindow(ChestWindowOptions) { NotBuilt(__func__); }
};

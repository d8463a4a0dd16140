#pragma once

#include "framework/app/GameManager.h"
#include "session/managers/ChestWindowOptions.h"

class InventoryManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// Asks first.
  virtual void SellItem(Ref<ArtifactData>) { NotBuilt(__func__); }
  /// Without options an open one comes to the front.
  virtual void ShowChestWindow() { NotBuilt(__func__); }
  virtual void ShowChestWindow(ChestWindowOptions) { NotBuilt(__func__); }
};

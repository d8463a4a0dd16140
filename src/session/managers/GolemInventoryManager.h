#pragma once

#include "framework/app/GameManager.h"
#include "session/managers/ChestWindowOptions.h"

class GolemInventoryManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// Asks first.
  virtual void SellItem(Ref<ArtifactData>) { NotBuilt(__func__); }
  virtual void ShowChestWindow(ChestWindowOptions) { NotBuilt(__func__); }
  virtual void ShowArtifactComparerWindow(Ref<ArtifactData>) { NotBuilt(__func__); }
};

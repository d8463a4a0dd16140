#pragma once

#include "framework/app/GameManager.h"
#include "session/inventory/InventoryEvents.h"
#include "session/managers/ChestWindowOptions.h"

class InventoryBaseController;

/// What the golem of the player's clan wears and keeps.
class GolemInventoryManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// Also for what else belongs to the golem, as what his dolls take off. None while the clan has no golem.
  virtual Ref<InventoryBaseController> InventoryController() const { return {}; }
  /// Always there.
  const Ref<GolemInventoryEvents>& Events() const { return _events; }

  /// Asks first.
  virtual void SellItem(Ref<ArtifactData>) { NotBuilt(__func__); }
  virtual void ShowChestWindow(ChestWindowOptions) { NotBuilt(__func__); }
  virtual void ShowArtifactComparerWindow(Ref<ArtifactData>) { NotBuilt(__func__); }

 private:
  const Ref<GolemInventoryEvents> _events = Make<GolemInventoryEvents>();
};

/*
 * Holds the model and controller of the inventory and those of the artifact comparer between Start
 * and End, and answers the calls of InventoryManager with them.
 */
#pragma once

#include "items/comparer/ArtifactComparerController.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/InventoryManager.h"

/// The body of `InventoryManager`.
class Inventory final : public InventoryManager {
 public:
  using InventoryManager::InventoryManager;

  // Null before Start and after End, like the controller, so callers have to check.
  Ref<InventoryModel> Model() const override { return _model; }
  Ref<InventoryController> Controller() const override { return _controller; }

  uint32_t GetArtikulCount(uint32_t artikulId) const override;
  void SellItem(Ref<ArtifactData> artifact) override;
  void OfferSlots(uint32_t quantity) override;
  void ShowChestWindow() override;
  void ShowChestWindow(ChestWindowOptions options) override;
  void ShowArtifactComparerWindow(Ref<ArtifactData> artifact) override;

  /// None without an inventory.
  const Ref<ArtifactComparerModel>& ComparerModel() const { return _comparerModel; }

 private:
  void Start() override;
  void End() override;
  Task<> AskForSlots(uint32_t quantity);
  // Called back with what the player has confirmed.
  void SellItems(const InventoryBaseModel::Items& artifacts);

  Ref<InventoryModel> _model;
  Ref<InventoryController> _controller;
  // The comparer's three parts share the inventory's `_model` and are handed to its window
  // together.
  Ref<ArtifactComparerModel> _comparerModel;
  Ref<ArtifactComparerEvents> _comparerEvents;
  Ref<ArtifactComparerController> _comparerController;
};

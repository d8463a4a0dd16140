#pragma once

#include "clans/golem/GolemInventoryController.h"
#include "items/comparer/ArtifactComparerController.h"
#include "session/managers/GolemInventoryManager.h"
#include "world/clan/ClanIsle.h"

/// The body of `GolemInventoryManager`. It is built while the own clan has a golem, else it waits for one.
class GolemInventory final : public GolemInventoryManager {
 public:
  using GolemInventoryManager::GolemInventoryManager;

  /// None while the clan has no golem.
  const Ref<GolemInventoryController>& Controller() const { return _controller; }
  const Ref<GolemInventoryModel>& Model() const { return _model; }

  Ref<InventoryBaseController> InventoryController() const override { return _controller; }
  void SellItem(Ref<ArtifactData> artifact) override;
  void ShowChestWindow(ChestWindowOptions options) override;
  void ShowArtifactComparerWindow(Ref<ArtifactData> artifact) override;

 private:
  void Start() override;
  void End() override;

  void HandleClanChanged();
  void HandleIsleChanged();
  void HandleIsleInformation();
  /// Whose isle tells when there is a golem.
  void SetClanIsle(const Ref<world::ClanIsle>& isle);
  void SellItems(const InventoryBaseModel::Items& artifacts);

  Ref<GolemInventoryModel> _model;
  Ref<GolemInventoryController> _controller;
  Ref<ArtifactComparerModel> _comparerModel;
  Ref<ArtifactComparerEvents> _comparerEvents;
  Ref<ArtifactComparerController> _comparerController;
  Ref<world::ClanIsleEvents> _clanIsleEvents;
  uint64_t _clanId = 0;
};

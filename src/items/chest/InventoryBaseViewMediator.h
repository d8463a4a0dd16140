/*
 * Declares the shared part of a chest window's mediator: it listens to the window and the
 * inventory events, chooses tabs and items, and leaves slot prices and purchases to derived
 * classes. SetupView calls RenderSlotsPrice itself, so an override must be ready to run at that
 * point.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/chest/InventoryChestWindow.h"
#include "session/inventory/InventoryBaseController.h"
#include "views/items/ArtifactFilters.h"

/// Fills a chest's window: a tab chooses the items, the panel of filters narrows them, in the bag too.
class InventoryBaseViewMediator
    : public AbstractCozyViewMediator<InventoryBaseModel, InventoryBaseEvents, InventoryBaseController,
                                      InventoryChestWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 protected:
  virtual void BuySlotClickHandler() = 0;
  /// The price of one more slot.
  virtual void RenderSlotsPrice() = 0;

  // An override has to call this one, which connects the listeners and does the first drawing.
  void SetupView(const Ref<InventoryChestWindow>& view) override;
  void HandleInventoryChanged();

 private:
  using Items = InventoryBaseModel::Items;
  using Tabs = std::vector<Ref<TabBarItemData<InventoryTabData>>>;

  Tabs GetCurrentTabs() const;
  std::vector<Ref<InventoryMetaFilterData>> GetCurrentAvailableArtikulMetaFilters() const;
  void ValidateTabs();
  void ValidateCounters();
  void RedrawCurrentTab();
  std::vector<ArtifactCategoryData> GetCategories(const TabBarItemData<InventoryTabData>& tab) const;
  std::vector<ArtifactCategoryData> GetArtikulTypeGroupedData(const InventoryMetaFilterData& filter) const;
  Items FilterArtifacts(const Items& items) const;
  // Asks the window's CustomFilter only; FilterArtifacts adds the player's filters to it.
  bool IsOffered(const ArtifactData& artifact) const;
  void RenderSlotsNumInfo();
  void HandleChestClosed();

  ArtifactFilters _filters{FilterInfo::FilterType::Skill, FilterInfo::FilterType::Title};
};

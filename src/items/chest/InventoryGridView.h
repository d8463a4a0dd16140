#pragma once

#include "views/grid/CategoryGrid.h"
#include "views/items/ArtifactView.h"

/// A category of the chest.
struct ArtifactCategoryData : GridCategory<Ref<ArtifactData>> {
  /// Of the first category hold for all cells.
  ArtifactViewOptions ExtraArtifactViewOptions = ArtifactViewOptions::None;
};

class InventoryGridScrollView final : public CategoryGrid<ArtifactCategoryData, ArtifactView> {
 public:
  /// What a press on an item does; for the next data.
  ::ArtifactViewArgs ArtifactViewArgs;

 private:
  void ShowItem(ArtifactView& card, const Ref<ArtifactData>& artifact) override;
};

/// The chest's items by their categories.
class InventoryGridView final : public CategoryGridView<InventoryGridScrollView> {};

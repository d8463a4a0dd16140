/*
 * Shows a list of items in a scroll grid: SetItems stores the list and resets the cells, which are
 * then filled from _items by their index.
 */
#include "views/items/RewardStorageScrollView.h"

#include "views/items/ArtifactView.h"

COMPONENT(RewardStorageScrollView);

namespace {

class RewardsStorageCellViewHolder final : public CellHolder {
 public:
  Ref<ArtifactView> View;

 private:
  void CollectViews() override { View = Root().Get<ArtifactView>(); }
};

}  // namespace

void RewardStorageScrollView::SetItems(Items items) {
  // An equal list changes nothing, so the scroll position survives a repeated call.
  if (items != _items) {
    _items = std::move(items);
    ResetCells(static_cast<int>(_items.size()));
    SetNormalizedPosition(1);
  }
}

Ref<CellHolder> RewardStorageScrollView::CreateCellHolder() { return Make<RewardsStorageCellViewHolder>(); }

void RewardStorageScrollView::UpdateCellHolder(CellHolder& cell) {
  // The cast holds because CreateCellHolder makes no other kind of holder.
  static_cast<RewardsStorageCellViewHolder&>(cell).View->SetData(
      _items[static_cast<size_t>(cell.ItemIndex())]);
}

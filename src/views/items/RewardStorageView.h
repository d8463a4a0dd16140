#pragma once

#include "engine/ui/Toggle.h"
#include "views/items/RewardStorageScrollView.h"

class Button;

/// Things that wait to be taken, and what can be done with all of them. It stands beside a window, which
/// fills it: `<RewardsStorageWindow with="RewardStorageView">`.
class RewardStorageView final : public Component {
 public:
  Button& TakeAllButton() const { return *_takeAllDropButton; }
  Button& SellAllButton() const { return *_sellAllDropButton; }
  /// Whether they stand by their kinds.
  Toggle& SortToggle() const { return *_sortToggle; }

  void SetItems(RewardStorageScrollView::Items items);

  void Awake() override;

 private:
  void ShowChest();

  Authored<RewardStorageScrollView> _scrollView{"_scrollView"};
  Authored<SceneObject> _emptyNote{"_emptyNote"};
  Authored<Button> _takeAllDropButton{"_takeAllDropButton"};
  Authored<Button> _sellAllDropButton{"_sellAllDropButton"};
  Authored<Button> _inChestButton{"_inChestButton"};
  Authored<Toggle> _sortToggle{"_sortToggle"};
};

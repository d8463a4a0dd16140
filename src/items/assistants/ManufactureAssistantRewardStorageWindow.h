#pragma once

#include "ui/windows/ClosableBaseWindow.h"

class ManufactureAssistController;
class RewardStorageScrollView;
class Toggle;

class ManufactureAssistantRewardStorageWindowArgs final : public BaseWindowArgs {
 public:
  explicit ManufactureAssistantRewardStorageWindowArgs(Ref<ManufactureAssistController> controller);
  ~ManufactureAssistantRewardStorageWindowArgs() override;

  const Ref<ManufactureAssistController> Controller;
};

/// What has come of the things that the helper has taken apart.
class ManufactureAssistantRewardStorageWindow final
    : public WindowWhitCloseButton<ManufactureAssistantRewardStorageWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID =
      "Prefabs/UI/Windows/Assistants/Manufacture/ManufactureAssistantRewardStorageWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(ManufactureAssistantRewardStorageWindowArgs& args) override;
  void HandleSortValueChanged(bool isSorted);
  void HandleInChestButtonClick();
  void RenderItems();

  Authored<RewardStorageScrollView> _scrollView{"_scrollView"};
  Authored<SceneObject> _emptyNote{"_emptyNote"};
  Authored<Button> _takeAllDropButton{"_takeAllDropButton"};
  Authored<Button> _sellAllDropButton{"_sellAllDropButton"};
  Authored<Button> _inChestButton{"_inChestButton"};
  Authored<Toggle> _sortToggle{"_sortToggle"};
};

#pragma once

#include "framework/AbstractViewMediator.h"
#include "world/buildings/BaseBuildingItemView.h"
#include "world/buildings/BaseBuildingWindow.h"

namespace world {

/// Builds, upgrades or finishes now. Others' buildings can only be finished.
class TreeBuildingItemView2 final : public BaseBuildingItemView {
 public:
  void Awake() override;

 private:
  void HandleActionButton(const BaseBuildingData& building, const Ref<UserData>& owner,
                          const Ref<UserData>& user) override;

  Authored<BuildButtonWithStates> _actionButton{"_actionButton"};
  /// Looks of the button: raising a building is less urgent than the rest.
  Authored<std::string> _upgradeLook{"_upgradeLook"};
  Authored<std::string> _buildLook{"_buildLook"};
  /// In the button's place once there is nothing left to build.
  Authored<SceneObject> _maxLevel{"_maxLevel"};
};

/// The isle's tree, and all that can be built round it.
class TreeView2 final : public MainBuildingView {
 public:
  void Init(const Ref<UserIsle>& isle);
  void End();
  void OnDestroy() override { End(); }

 private:
  Ref<Object> _mediator;
};

class TreeViewMediator2 final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController, TreeView2> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<TreeView2>& view) override;
  void ShowAll();
  void ShowItem(BaseBuildingItemView& item);
  void DrawBigView();
  void HandleBuildingStateChanged(uint32_t buildingTypeId);
  void HandleItemClicked(const Ref<BaseBuildingData>& building);
  void HandleActionButtonClicked(const Ref<BaseBuildingData>& building);
};

class TreeWindow2Args final : public BaseBuildingWindowArgs {
 public:
  using BaseBuildingWindowArgs::BaseBuildingWindowArgs;
};

/// Opened by a press on the tree.
class TreeWindow2 final : public ClosableBaseWindow<TreeWindow2Args> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Tree/TreeWindow2";

 protected:
  void OnShow(TreeWindow2Args& args) override;

 private:
  Authored<TreeView2> _treeView{"_treeView"};
};

}  // namespace world

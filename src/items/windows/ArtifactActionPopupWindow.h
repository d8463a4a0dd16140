#pragma once

#include "engine/ui/Text.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/items/ArtifactView.h"

class ArtifactActionBaseViewMediator;
class ButtonWithCost;
class DiscountGroup;
class ItemPage;

enum class ArtifactActionType { UNKNOWN_STATE, REFORGE, REPAIR };

/// What is done with the item, and its price.
class ArtifactActionsView final : public ComponentWithStates<ArtifactActionType> {
 public:
  ButtonWithCost& CostButton() const { return *_costButton; }
  /// "17/40"
  void ShowDurability(int32_t current, int32_t max);

 private:
  Authored<ButtonWithCost> _costButton{"_costButton"};
  Authored<Text> _currentDurability{"_currentDurability"};
  Authored<Text> _futureDurability{"_futureDurability"};
};

class ArtifactActionPopupWindowArgs final : public BaseWindowArgs {
 public:
  ~ArtifactActionPopupWindowArgs() override;

  Ref<ArtifactActionBaseViewMediator> Mediator;
  ArtifactActionType ActionType = ArtifactActionType::UNKNOWN_STATE;
  Ref<ArtifactData> Artifact;
  ArtifactViewArgs ViewArgs;
  /// On the button.
  std::string ActionName;
};

/// Repairs or reforges an item once the player has seen the price. It stays open, and closes once the item
/// has gone.
class ArtifactActionPopupWindow final : public ClosableBaseWindow<ArtifactActionPopupWindowArgs> {
 public:
  using ActionType = ArtifactActionType;
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Inventory/ArtifactActionPopupWindow";

  /// For an item of the player's.
  static Ref<ArtifactActionPopupWindow> Show(ActionType type, IArtifactView& view,
                                             const std::string& actionName);
  /// For one of somebody whose items `mediator` knows.
  static Ref<ArtifactActionPopupWindow> Show(ActionType type, IArtifactView& view,
                                             const std::string& actionName,
                                             Ref<ArtifactActionBaseViewMediator> mediator);

  ArtifactActionsView& ActionsView() const { return *_actionsView; }
  ::DiscountGroup& DiscountGroup() const { return *_discountGroup; }
  SceneObject& BattleAccountTip() const { return *_battleAccountTip; }

  void DrawArtifactInfo();

  void OnShow(ArtifactActionPopupWindowArgs& args) override;

 private:
  void CloseGone() { Close(WindowCloseReason::unknown); }

  Authored<ItemPage> _page{"_page"};
  Authored<ArtifactView> _artifactView{"_artifactView"};
  Authored<ArtifactActionsView> _actionsView{"_actionsView"};
  Authored<::DiscountGroup> _discountGroup{"_discountGroup"};
  Authored<SceneObject> _battleAccountTip{"_battleAccountTip"};
};

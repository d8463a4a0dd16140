#pragma once

#include "items/craft/CraftController.h"
#include "items/craft/CraftViews.h"
#include "ui/windows/ClosableBaseWindow.h"

class Button;
class FiltersView;
class GreenToggle;
class ProgressBarWithText;
class TabBar;

class CraftWindowArgs final : public BaseWindowArgs {
 public:
  /// The recipe that is chosen at first; 0 for any.
  uint32_t SchemeId = 0;
};

enum class CraftWindowState { UNKNOWN_STATE, RECIPES, MANUFACTURE, NO_RECIPES };

/// Shows the parts of the window that belong to its tab.
class CraftWindowStates final : public ComponentWithStates<CraftWindowState> {};

/// The workshop: what can be made, and what is being made.
class CraftWindow final : public ClosableBaseWindow<CraftWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Craft/CraftWindow";

  CraftWindowStates& WindowStates() const { return *_windowStates; }
  ::TabBar& TabBar() const { return *_tabBar; }
  ::FiltersView& FiltersView() const { return *_filtersView; }
  CraftRecipesScrollView& Recipes() const { return *_recipes; }
  CraftInfoBox& InfoBox() const { return *_infoBox; }
  /// Makes a row for a place.
  Ref<CraftSlotListElement> MakeSlot() const { return _slotTemplate.Make(_slots.Get()); }
  /// Shows only the places where something is ready.
  GreenToggle& CompletedToggle() const { return *_completedToggle; }
  /// Says so instead of an empty list.
  void ShowNothing(bool isEmpty) { _nothing->SetActive(isEmpty); }
  /// Of the places.
  void SetCounter(size_t shown, size_t all);
  Button& InChestButton() const { return *_inChestButton; }
  /// In place of the progress, once there is none.
  Button& MaxLevelButton() const { return *_maxLevelButton; }
  /// What the player has learnt by working.
  void ShowMastery(const protocol::craft::UserProfession& profession,
                   const protocol::dic::ProfessionDic& row);

 protected:
  void OnShow(CraftWindowArgs& args) override;

 private:
  Authored<CraftWindowStates> _windowStates{"_windowStates"};
  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<::FiltersView> _filtersView{"_filtersView"};
  Authored<CraftRecipesScrollView> _recipes{"_recipes"};
  Authored<SceneObject> _nothing{"_nothing"};
  Authored<CraftInfoBox> _infoBox{"_infoBox"};
  Authored<SceneObject> _slots{"_slots"};
  Template<CraftSlotListElement> _slotTemplate{"_slotTemplate"};
  Authored<Text> _professionLevelText{"_professionLevelText"};
  Authored<ProgressBarWithText> _progressBar{"_progressBar"};
  Authored<Button> _maxLevelButton{"_maxLevelButton"};
  Authored<Text> _maxLevelText{"_maxLevelText"};
  Authored<GreenToggle> _completedToggle{"_completedToggle"};
  Authored<Text> _slotCounter{"_slotCounter"};
  Authored<Button> _inChestButton{"_inChestButton"};
};

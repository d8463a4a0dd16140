/*
 * Declares the quests window, its rows and the mediator that drives them. The window exposes its
 * elements through accessors and holds no logic beyond creating the mediator. The mediator listens
 * to the elements and the events, reads the model and gives the list one argument object for each
 * quest. A row then works from those arguments alone.
 */
#pragma once

#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "liveops/quests/DailyQuestsController.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/Buttons.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/lists/SelectableListElement.h"
#include "ui/progress/ProgressBar.h"
#include "ui/tabs/TabBar.h"
#include "ui/windows/ClosableBaseWindow.h"

// Declared only: the members below just name these types, and the source file includes their
// headers to use them.
class BacktimeViewUi;
class RequirementsView;
class RewardsRender;

class DailyQuestsListElementArgs final : public SelectableListElementArgs<> {
 public:
  DailyQuestsListElementArgs(Ref<quests::IQuest> quest, Ref<UserData> user);
  ~DailyQuestsListElementArgs() override;

  // The quest itself, not a snapshot, so the row reads its present state on each redraw.
  const Ref<quests::IQuest> Quest;
  const Ref<UserData> User;
};

/// A quest, and what can be done about it now. Wherever it is pressed, the quest opens.
class DailyQuestsListElement final : public SelectableListElement<DailyQuestsListElementArgs> {
 public:
  void Awake() override;

 private:
  void ApplyArgs() override;
  // Shows or hides each state-dependent element on every call, so nothing remains from an earlier
  // state.
  void ResolveState();

  Authored<Text> _name{"_name"};
  Authored<GameImage> _someImageLoader{"_someImageLoader"};
  Authored<RequirementsView> _requirementsView{"_requirementsView"};
  Authored<ProgressBar> _progress{"_progress"};
  Authored<RewardsRender> _rewards{"_rewards"};
  Authored<Button> _questionButton{"_questionButton"};
  Authored<Button> _takeButton{"_takeButton"};
  Authored<Button> _beginButton{"_beginButton"};
  Authored<Button> _watchButton{"_watchButton"};
  Authored<BacktimeViewUi> _backtimeView{"_backtimeView"};
  /// With its caption.
  Authored<SceneObject> _timeLeft{"_timeLeft"};
  Authored<SceneObject> _taskComplete{"_taskComplete"};
};

class DailyQuestsListAdapter final : public ScrollGenericBase<RowViewsHolder<DailyQuestsListElement>> {};

class DailyQuestsWindowArgs final : public BaseWindowArgs {
 public:
  DailyQuestsWindowArgs(Ref<DailyQuestsController> controller, uint32_t categoryId);
  ~DailyQuestsWindowArgs() override;

  const Ref<DailyQuestsController> Controller;
  /// That it shows first.
  const uint32_t CategoryId;
};

/// Quests and goals, a tab for each category.
class DailyQuestsWindow final : public ClosableBaseWindow<DailyQuestsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/DailyQuests/DailyQuestsWindow";

  ::TabBar& TabBar() const { return *_tabBar; }
  DailyQuestsListAdapter& List() const { return *_questsListAdapter; }
  Text& ActiveQuestsCounter() const { return *_activeQuestsCounter; }
  /// On: without those whose reward was taken.
  GreenToggle& SwitchActiveToggle() const { return *_switchActiveToggle; }

 private:
  void OnShow(DailyQuestsWindowArgs& args) override;

  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<DailyQuestsListAdapter> _questsListAdapter{"_questsListAdapter"};
  Authored<Text> _activeQuestsCounter{"_activeQuestsCounter"};
  Authored<GreenToggle> _switchActiveToggle{"_switchActiveToggle"};
};

class DailyQuestsViewMediator final
    : public AbstractCozyViewMediator<DailyQuestsModel, DailyQuestEvents, DailyQuestsController,
                                      DailyQuestsWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  // Hooks up the listeners, then draws at once if the data is there.
  void SetupView(const Ref<DailyQuestsWindow>& view) override;

  // Rebuilds the tabs and selects the current category; ShowQuests fills the list for it.
  void ShowCategories();
  void HandleTabChanged();
  void ShowQuests();
  void HandleItemClick(const Ref<DailyQuestsListElementArgs>& item);

  // Starts as the category given in the window's arguments, then follows the selected tab.
  // SetupView sets it before the first ShowCategories, which would otherwise look for 0.
  uint32_t _currentCategory = 0;
};

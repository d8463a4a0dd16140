/*
 * Declares the window with the list of bosses: its rows, the adapter that lists them, the window
 * itself and the mediator that drives it. The window only draws and lends its controls by
 * reference; the mediator listens to them and to the events, and calls back `ShowCount` and
 * `ShowDetails`. The mediator also keeps the bosses by groups, so the window needs to know just
 * what is on show. The arguments have to carry model, events and controller, which `OnShow` passes
 * on to the mediator.
 */
#pragma once

#include <map>

#include "clans/bosses/BossController.h"
#include "clans/bosses/BossWindow.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/Buttons.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/elements/LevelCounter.h"
#include "ui/elements/Links.h"
#include "ui/lists/RecordList.h"
#include "ui/progress/BacktimeView.h"
#include "ui/progress/ProgressBar.h"

class RequirementsView;

namespace boss {

// A row reads health, state and notifications in `ApplyArgs`; a change after that shows when it
// runs again.
class BossListItemView final : public RecordRow<Ref<BossInstance>> {
 public:
  void Awake() override;

 private:
  void ApplyArgs() override;
  void ShowRequirements();

  Authored<Text> _label{"_label"};
  Authored<Text> _healthValue{"_healthValue"};
  Authored<SceneObject> _bg{"_bg"};
  // Looks: alive, and the player may hunt him; alive, and he may not; any other.
  Authored<std::string> _bgAlive{"_bgAlive"};
  Authored<std::string> _bgAliveNa{"_bgAliveNa"};
  Authored<std::string> _bgDefault{"_bgDefault"};
  Authored<ProgressBar> _progressBar{"_progressBar"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  // The greater of the invitations and the undistributed rewards, not their sum: 2 and 3 show 3.
  Authored<CounterAutoHide> _counter{"_counter"};
  Authored<LevelCounter> _level{"_level"};
  Authored<SceneObject> _heartIcon{"_heartIcon"};
  /// The player has fought him.
  Authored<SceneObject> _giftIcon{"_giftIcon"};
  /// Also a lost fight pays.
  Authored<SceneObject> _swordsGiftIcon{"_swordsGiftIcon"};
  Authored<Button> _questionButton{"_questionButton"};
};

class BossListAdapter final : public RecordList<Ref<BossInstance>, BossListItemView> {};

struct BossListWindowArgs : BaseWindowArgs {
  Ref<BossModel> Model;
  Ref<BossEvents> Events;
  Ref<BossController> Controller;
};

/// Every boss that the server names, and the way to him: `game->Get<Bosses>()->ShowBossListWindow()`.
class BossListWindow final : public ClosableBaseWindow<BossListWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Boss/BossListWindow";

  BossPossibleEmptyWindowStateController& StateController() const { return *_stateController; }
  ::TabBar& TabBar() const { return *_tabBar; }
  BossListAdapter& ListAdapter() const { return *_bossListAdapter; }
  Button& ActionButton() const { return *_actionButton; }
  GreenToggle& OnlyAllowed() const { return *_greenToggle; }

  void ShowCount(size_t shown, size_t all);
  /// None if the list is empty.
  void ShowDetails(const Ref<BossInstance>& instance);

 private:
  void OnShow(BossListWindowArgs& args) override;
  void ShowState(const BossInstanceModel& model);
  /// Without its key a part is hidden.
  void ShowTexts(std::string_view descriptionKey, std::string_view actionKey);

  // Tells an empty list from the server from a filled one; `_filteredEmptyListView` is for the
  // case that the filter leaves nobody.
  Authored<BossPossibleEmptyWindowStateController> _stateController{"_stateController"};
  // The `::` is needed because the method `TabBar` hides the class name in here.
  Authored<::TabBar> _tabBar{"_tabBar"};
  Authored<BossListAdapter> _bossListAdapter{"_bossListAdapter"};
  Authored<GameAssetViewRawImage> _avatar{"_avatar"};
  // Hidden when the boss's state offers no action.
  Authored<Button> _actionButton{"_actionButton"};
  Authored<Text> _actionButtonLabel{"_actionButtonLabel"};
  Authored<Text> _countLabel{"_countLabel"};
  Authored<Text> _descriptionLabel{"_descriptionLabel"};
  Authored<SceneObject> _filteredEmptyListView{"_filteredEmptyListView"};
  Authored<GreenToggle> _greenToggle{"_greenToggle"};
  // Shown only while the boss is alive.
  Authored<RequirementsView> _requirementsView{"_requirementsView"};
  Authored<WikiUriRouter> _wiki{"_wiki"};
};

// It keeps no choice of its own: tab, toggle and selected boss are read from the view each time
// they are needed.
class BossListWindowMediator final
    : public AbstractCozyViewMediator<BossModel, BossEvents, BossController, BossListWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  using Instances = std::vector<Ref<BossInstance>>;

  void SetupView(const Ref<BossListWindow>& view) override;
  void ShowGroups(const Instances& instances);
  void ShowList();
  // The instance is null when the list has nobody to select.
  void HandleSelected(const Ref<BossInstance>& instance) { View()->ShowDetails(instance); }
  void Act();

  /// In the server's order.
  std::map<uint32_t, Instances> _instancesByGroupId;
};

}  // namespace boss

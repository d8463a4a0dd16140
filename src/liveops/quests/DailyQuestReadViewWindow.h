/*
 * Declares the window for a single quest, the arguments that open it, the view that draws it and
 * the mediator between them. The arguments carry only the controller; the mediator gets model and
 * events from it and passes the current quest to the view's Show. The view's state tells whether
 * the reward is still to be taken, just taken or taken earlier.
 */
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "framework/AbstractViewMediator.h"
#include "liveops/ads/DailyQuestsAdView.h"
#include "liveops/quests/DailyQuestsController.h"
#include "ui/assets/GameImage.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"

class BacktimeViewUi;
class RequirementsView;
class RewardsRender;

// UNKNOWN_STATE is what Show sets while the reward isn't taken, whether or not the quest is
// completed.
enum class DailyQuestReadViewState {
  UNKNOWN_STATE,
  REWARD_TAKEN,
  /// It has just been taken, and waits in the inbox.
  REWARD_IN_MAIL,
};

/// One quest or goal in full.
class DailyQuestReadView final : public ComponentWithStates<DailyQuestReadViewState> {
 public:
  Button& ActionButton() const { return *_actionButton; }
  Button& ToMailButton() const { return *_toMailButton; }

  // Can be called again for the same quest or another one; it refills the fields, but a taken
  // quest keeps REWARD_IN_MAIL if that is the current state.
  void Show(const Ref<quests::IQuest>& quest, const Ref<UserData>& user);

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _desciption{"_desciption"};
  Authored<GameImage> _someImageLoader{"_someImageLoader"};
  /// In place of the icon, if there is one.
  Authored<GameImage> _largeImage{"_largeImage"};
  // Shown only when the quest has no large picture.
  Authored<SceneObject> _defaultImage{"_defaultImage"};
  Authored<RequirementsView> _requirementsView{"_requirementsView"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<Text> _hint{"_hint"};
  // Active for daily quests only, since goals have no time to count down.
  Authored<BacktimeViewUi> _backtimeView{"_backtimeView"};
  Authored<Button> _actionButton{"_actionButton"};
  Authored<Text> _actionText{"_actionText"};
  Authored<Button> _toMailButton{"_toMailButton"};
  Authored<DailyQuestsAdView> _adView{"_adView"};
};

class DailyQuestReadViewWindowArgs final : public BaseWindowArgs {
 public:
  explicit DailyQuestReadViewWindowArgs(Ref<DailyQuestsController> controller);
  ~DailyQuestReadViewWindowArgs() override;

  const Ref<DailyQuestsController> Controller;
};

/// The model's `CurrentQuest`.
class DailyQuestReadViewWindow final : public WindowWhitCloseButton<DailyQuestReadViewWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/DailyQuests/DailyQuestReadViewWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(DailyQuestReadViewWindowArgs& args) override;

  Authored<DailyQuestReadView> _view{"_view"};
};

class DailyQuestReadViewMediator final
    : public AbstractCozyViewMediator<DailyQuestsModel, DailyQuestEvents, DailyQuestsController,
                                      DailyQuestReadView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<DailyQuestReadView>& view) override;
  // Without this the quest could still call ShowQuest, which needs a view.
  void ResetView(const Ref<DailyQuestReadView>&) override { _questSubscriptions.Clear(); }

  /// A newer record may have taken its place.
  void ShowQuest();
  // Chooses by kind and completion: a daily quest takes its reward, a completed goal too, an
  // unfinished goal follows its link.
  void HandleAction();
  void HandleStartRequest() { View()->ActionButton().SetInteractable(false); }
  void HandleStopRequest() { View()->ActionButton().SetInteractable(true); }
  void HandleTakeRewardFinished();
  void HandleToMail();

  // Kept apart from the subscriptions made in SetupView, because these are renewed with each
  // ShowQuest while those stay.
  Subscriptions _questSubscriptions;
};

/*
 * Declares the window of an open letter, from the single action up to the window itself. A button
 * or a check box holds an action and writes the player's choice into it; the box gathers their
 * signals into one event. The view holds the authored parts and fills them from a letter, but
 * decides nothing about rewards. That is left to the mediator, which links the view to the model,
 * the events and the controller that the window's arguments bring.
 */
#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/ScrollArea.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "framework/AbstractViewMediator.h"
#include "framework/components/ComponentPointerClickHandler.h"
#include "liveops/inbox/GameEventsController.h"
#include "ui/assets/GameImage.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/rewards/RewardsRender.h"

/// Something that a letter offers to do.
class AbstractActionOnEventView : public Component {
 public:
  // Empty until SetData. The handlers below use it unchecked, so an action has to be set before
  // the player can press anything.
  const Ref<ActionOnEvent>& Data() const { return _data; }
  // Takes the label's text from the action, which therefore must not be null. A class that
  // overrides this has to call it, or `_data` stays empty.
  virtual void SetData(Ref<ActionOnEvent> action);

  /// All that is selected is to be done.
  Event<> TriggeredEvent;

 private:
  Authored<Text> _labelField{"_labelField"};
  Ref<ActionOnEvent> _data;
};

class ActionOnEventButton final : public AbstractActionOnEventView {
 public:
  void Awake() override;

 private:
  void HandleClicked();

  Authored<Button> _button{"_button"};
};

class ActionOnEventCheckBox final : public AbstractActionOnEventView {
 public:
  void Awake() override;
  void SetData(Ref<ActionOnEvent> action) override;

 private:
  // Notes the choice and sends no event: a ticked action waits until a button is pressed.
  void HandleToggled(bool isOn) { Data()->Selected = isOn; }

  Authored<Toggle> _checkBox{"_checkBox"};
};

/// Buttons below, boxes and lines above them.
class ActionsOnEventBox final : public Component {
 public:
  void SetActionsOnEvent(const std::vector<Ref<ActionOnEvent>>& actions);

  // One event for whatever was pressed. It doesn't say which one, as the choice is already marked
  // in the actions themselves.
  Event<> OnActionTriggeredEvent;

 private:
  void HandleTriggered() { OnActionTriggeredEvent(); }
  // Fills a new view and joins its event to the box's own.
  void Add(AbstractActionOnEventView& view, const Ref<ActionOnEvent>& action);

  Template<ActionOnEventButton> _buttonTemplate{"_buttonTemplate"};
  Template<ActionOnEventCheckBox> _checkBoxTemplate{"_checkBoxTemplate"};
  Authored<SceneObject> _buttons{"_buttons"};
  Authored<SceneObject> _checkBoxes{"_checkBoxes"};
};

// Which parts of the view are on show. A letter starts at TAKE_REWARD_STATE or READ_STATE,
// depending on whether there is still a reward to take. UNKNOWN_STATE stands while the mediator
// finds out what is left of a reward that was taken before.
enum class GameEventReadViewStates {
  UNKNOWN_STATE,
  TAKE_REWARD_STATE,
  /// The things have been taken out, and lie there.
  WORK_WHIT_DROP_STATE,
  // Nothing to take: the letter brings no rewards, or they have been taken.
  READ_STATE,
};

class GameEventReadView final : public ComponentWithStates<GameEventReadViewStates> {
 public:
  void SetData(const Ref<GameEventData>& letter);
  // The letter that was set last. The mediator compares it with the letter of an answer, to pass
  // over a failure that belongs to another one.
  const Ref<GameEventData>& Data() const { return _data; }

  RewardsRender& Rewards() const { return *_rewardsRender; }
  Button& TakeRewardButton() const { return *_takeRewardButton; }
  ActionsOnEventBox& ActionsBox() const { return *_actionsBox; }
  ComponentPointerClickHandler& BackgroundClickHandler() const { return *_backgroundClickHandler; }
  ScrollArea& ContentScrollRect() const { return *_contentScrollRect; }

 private:
  void ShowBanner();

  Authored<Text> _titleField{"_titleField"};
  Authored<Text> _descriptionField{"_descriptionField"};
  /// The pictures that the text names.
  Authored<SceneObject> _viewOwner{"_viewOwner"};
  Authored<RewardsRender> _rewardsRender{"_rewardsRender"};
  Authored<Button> _takeRewardButton{"_takeRewardButton"};
  Authored<ActionsOnEventBox> _actionsBox{"_actionsBox"};
  // Gets either an asset id or a web address, whichever the letter's background has.
  Authored<GameImage> _backgroundLoader{"_backgroundLoader"};
  Authored<ComponentPointerClickHandler> _backgroundClickHandler{"_backgroundClickHandler"};
  Authored<ScrollArea> _contentScrollRect{"_contentScrollRect"};
  Ref<GameEventData> _data;
};

// Keeps no letter of its own: the one to open is read from the model, the one on show from the
// view. Its handlers may run after the player has changed letters.
class GameEventReadViewMediator final
    : public AbstractCozyViewMediator<GameEventsModel, GameEventsEvents, GameEventsController,
                                      GameEventReadView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;
  void Dispose() override;

 private:
  void SetupView(const Ref<GameEventReadView>& view) override;
  void HandleCurrentReadEventChanged(const Ref<GameEventData>& letter);
  // Starts a letter from the beginning, with sound and scrolling, while ShowState just sets state,
  // button and rewards anew for the same letter.
  void ShowLetter();
  void ShowState();
  void PlaySoundOf(const GameEventData& letter) const;
  void Scroll(float position, float seconds);

  // Also called without a click, for a letter whose reward was taken but may not be used up.
  void HandleGetReward();
  void HandleGetRewardComplete(const Ref<GameEventData>& letter);
  void HandleGetRewardFailed(const Ref<GameEventData>& letter);
  void HandleActions();
  void OpenInfoPage();

  // The one movement of the scroll area at a time; a new one replaces it, and Dispose ends it.
  Tween _scrolling;
};

// Both must be set before the window is shown, since OnShow and OnClose use the controller
// unchecked.
class GameEventReadViewWindowArgs final : public BaseWindowArgs {
 public:
  Ref<GameEventsModel> Model;
  Ref<GameEventsController> Controller;
};

/// The open letter. It stands beside the list, where another one can be chosen.
class GameEventReadViewWindow final : public ClosableBaseWindow<GameEventReadViewWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/GameEvents/GameEventReadViewWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(GameEventReadViewWindowArgs& args) override;
  void OnClose() override;

  Authored<GameEventReadView> _view{"_view"};
};

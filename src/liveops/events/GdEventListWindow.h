/*
 * Declares the window of all live events, its scrolling grid, the cards in it and the mediator
 * that feeds them. Each level passes a press on through its own `ClickEvent`, so a card knows
 * nothing of the controller. The window only hands out its list and its notice; what they show is
 * decided by the mediator.
 */
#pragma once

#include "framework/AbstractViewMediator.h"
#include "liveops/events/BackTimeView.h"
#include "liveops/events/GdEventsController.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/grid/CategoryGrid.h"
#include "views/info/TitleRowView.h"

namespace liveevents {

/// The card of an event.
class GdEventItemView final : public ComponentWithStates<Category> {
 public:
  const Ref<GdEventData>& Data() const { return _data; }
  void SetData(const Ref<GdEventData>& evt);

  // Raised with the event that the card shows at that moment.
  Event<const Ref<GdEventData>&> ClickEvent;

  void Awake() override;

 private:
  // `_data` is read at the press and not when a handler is added, so a card that was given another
  // event reports the new one.
  void HandleClicked() { ClickEvent(_data); }

  Authored<Text> _title{"_title"};
  Authored<CounterAutoHide> _counter{"_counter"};
  Authored<GameImage> _backgroundImage{"_backgroundImage"};
  Authored<BackTimeView> _timer{"_timer"};
  /// Of one that runs.
  Authored<TitleRowView> _progressRow{"_progressRow"};
  // Replaced by each `SetData`; a press before the first one would pass on none.
  Ref<GdEventData> _data;
};

class GdEventsListScrollView final : public CategoryGrid<GridCategory<Ref<GdEventData>>, GdEventItemView> {
 public:
  Event<const Ref<GdEventData>&> ClickEvent;

 private:
  void ShowItem(GdEventItemView& card, const Ref<GdEventData>& evt) override;
  void HandleClicked(const Ref<GdEventData>& evt) { ClickEvent(evt); }
};

class GdEventListWindowArgs final : public BaseWindowArgs {
 public:
  explicit GdEventListWindowArgs(Ref<GdEventsController> controller) : Controller(std::move(controller)) {}

  // The source of the model and the events too, so the mediator needs nothing else from the args.
  const Ref<GdEventsController> Controller;
};

/// All live events: those that run, then those to come. A press on one opens its window.
class GdEventListWindow final : public ClosableBaseWindow<GdEventListWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/GdEvents/GdEventListWindow";

  GdEventsListScrollView& List() const { return *_list; }
  /// Says so instead of an empty list.
  SceneObject& Nothing() const { return *_nothing; }

 private:
  void OnShow(GdEventListWindowArgs& args) override;

  Authored<GdEventsListScrollView> _list{"_list"};
  Authored<SceneObject> _nothing{"_nothing"};
};

class GdEventsListViewMediator final
    : public AbstractCozyViewMediator<GdEventsModel, GdEventsEvents, GdEventsController, GdEventListWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;
  // Resets the current event as well, so this must run while the controller can still be reached.
  void Dispose() override;

 private:
  void SetupView(const Ref<GdEventListWindow>& view) override;

  void DisplayData();
  // Opens nothing itself: `HandleCurrentEventChanged` does when the change is told. A press on the
  // event that is already current tells nothing, as `SetCurrentEvent` compares the old with the
  // new.
  void HandleListClick(const Ref<GdEventData>& evt) { Controller()->SetCurrentEvent(evt); }
  void HandleCurrentEventChanged(const Ref<GdEventData>& from, const Ref<GdEventData>& to);
};

}  // namespace liveevents

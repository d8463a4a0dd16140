#pragma once

#include "engine/ui/Button.h"
#include "framework/AbstractViewMediator.h"
#include "liveops/events/GdEventsController.h"
#include "ui/assets/GameAssetView.h"
#include "ui/elements/CounterAutoHide.h"

namespace liveevents {

/// The main screen's way to the live events. It shows one of those that run.
class GdEventsIndexEpView final : public Component {
 public:
  Button& ClickHandler() const { return *Get<Button>(); }
  GameAssetViewRawImage& View() const { return *_view; }
  /// There is an event that the player hasn't opened.
  CounterAutoHide& Counter() const { return *_counter; }

  void Awake() override;
  void OnDestroy() override;

 private:
  Authored<GameAssetViewRawImage> _view{"_view"};
  Authored<CounterAutoHide> _counter{"_counter"};
  Ref<Object> _mediator;
};

class GdEventsIndexEpViewMediator final
    : public AbstractCozyViewMediator<GdEventsModel, GdEventsEvents, GdEventsController,
                                      GdEventsIndexEpView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<GdEventsIndexEpView>& view) override;
  std::string ChooseIcon() const;
  void ValidateNotViewedEvents();
  void ShowList();
};

}  // namespace liveevents

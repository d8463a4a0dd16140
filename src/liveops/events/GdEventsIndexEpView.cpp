/*
 * Runs the button that leads to the list of live events. The view looks up the controller when it
 * wakes and makes a mediator, which picks the icon, keeps the mark for unopened events up to date
 * and opens the list on a press. Without a controller the whole button is hidden.
 */
#include "liveops/events/GdEventsIndexEpView.h"

#include <algorithm>

#include "data/rows/DicLiveEventsExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Collections.h"
#include "liveops/events/GdEventListWindow.h"
#include "liveops/events/GdEventsManager.h"
#include "protocol/DicLiveEvents.pb.h"
#include "ui/windows/PopupController.h"

namespace liveevents {

void GdEventsIndexEpView::Awake() {
  const auto manager = Game::Find<GdEventsManager>();
  const auto controller = manager ? manager->Controller() : Ref<GdEventsController>();
  if (controller) {
    _mediator =
        Make<GdEventsIndexEpViewMediator>(this, controller->Model(), controller->Events(), controller);
  } else {
    GetObject().SetActive(false);
  }
}

void GdEventsIndexEpView::OnDestroy() {
  if (_mediator) {
    _mediator->Dispose();
  }
}

void GdEventsIndexEpViewMediator::SetupView(const Ref<GdEventsIndexEpView>& view) {
  using Self = GdEventsIndexEpViewMediator;
  Listen(view->ClickHandler(), &Button::ClickedEvent, {this, &Self::ShowList});
  Listen(Events(), &GdEventsEvents::CategoriesContentChangedEvent, {this, &Self::ValidateNotViewedEvents});
  // `SetCurrentEvent` clears the event's mark before it raises this, so the check already sees it
  // as opened.
  Listen(Events(), &GdEventsEvents::CurrentEventChangedEvent, {this, &Self::ValidateNotViewedEvents});
  // Chosen once at setup; later changes of the categories only renew the counter.
  view->View().SetAssetId(ChooseIcon());
  ValidateNotViewedEvents();
}

// The icon of a running event picked at random, or a general one when none runs, as there is
// nothing to pick from.
std::string GdEventsIndexEpViewMediator::ChooseIcon() const {
  const auto& events = Model()->MainCategory()->Items();
  return events.empty() ? DictExt::GetUIResourceAssetId(Model()->DictProvider()->D(), "EVENT_LIBRARY")
                        : GameEventExt::GetEntryPointIconAssetId(*GetRandom(events)->GameEventDic());
}

void GdEventsIndexEpViewMediator::ValidateNotViewedEvents() {
  // Tells whether there are any, not how many: three unopened events give the same value as one.
  View()->Counter().SetValue(std::ranges::any_of(
      Model()->MainCategory()->Items(), [](const auto& evt) { return evt->IsNewestInMainCategory; }));
}

void GdEventsIndexEpViewMediator::ShowList() {
  IApp::Instance().PopupController().Show<GdEventListWindow>(Make<GdEventListWindowArgs>(Controller()));
}

}  // namespace liveevents

COMPONENT(liveevents::GdEventsIndexEpView);

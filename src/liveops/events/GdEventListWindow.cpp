/*
 * Fills the window that lists the live events and opens or closes the window of a single one. On
 * show, the window makes a mediator, which draws the controller's categories and draws them again
 * when their content changes. A press goes from the card through the scroll view to the mediator,
 * which only sets the controller's current event. The windows follow the event raised by that
 * change, so a current event set elsewhere has the same effect.
 */
#include "liveops/events/GdEventListWindow.h"

#include "data/info/InformationRows.h"
#include "data/rows/DicLiveEventsExt.h"
#include "framework/app/IApp.h"
#include "liveops/events/GdEventWindow.h"
#include "protocol/DicLiveEvents.pb.h"
#include "ui/windows/PopupController.h"

namespace liveevents {

void GdEventItemView::Awake() { Get<Button>()->ClickedEvent += {this, &GdEventItemView::HandleClicked}; }

// The event must already be in a category, since the card's state is read through it.
void GdEventItemView::SetData(const Ref<GdEventData>& evt) {
  _data = evt;
  SetCurrentState(evt->Category()->Category());
  _title->SetText(evt->Title());
  _counter->SetValue(evt->IsNewestInMainCategory);
  _backgroundImage->SetAssetId(GameEventExt::GetSmallBannerAssetId(*evt->GameEventDic()));
  _timer->Init(evt);
  // The state was set from the event's category above, so an upcoming event never gets its
  // progress asked for here.
  if (CurrentState() == Category::CURRENT) {
    _progressRow->SetData(evt->GetProgress());
  }
}

void GdEventsListScrollView::ShowItem(GdEventItemView& card, const Ref<GdEventData>& evt) {
  card.SetData(evt);
  card.ClickEvent.AddOnce({this, &GdEventsListScrollView::HandleClicked});
}

void GdEventListWindow::OnShow(GdEventListWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto& controller = args.Controller;
  Own(Make<GdEventsListViewMediator>(this, controller->Model(), controller->Events(), controller));
}

void GdEventsListViewMediator::SetupView(const Ref<GdEventListWindow>& view) {
  using Self = GdEventsListViewMediator;
  Listen(Events(), &GdEventsEvents::CategoriesContentChangedEvent, {this, &Self::DisplayData});
  Listen(Events(), &GdEventsEvents::CurrentEventChangedEvent, {this, &Self::HandleCurrentEventChanged});
  Listen(view->List(), &GdEventsListScrollView::ClickEvent, {this, &Self::HandleListClick});
  // Rewards kept from an earlier opening are dropped, so readers of the provider find none until a
  // new answer is stored.
  Controller()->ResetRewards();
  // The listeners only hear of later changes, so the first fill is done by hand.
  DisplayData();
}

void GdEventsListViewMediator::Dispose() {
  // Its window goes with the list.
  if (const auto controller = Controller()) {
    // This comes ahead of the base's `Dispose`: the reset raises `CurrentEventChangedEvent`, and
    // this mediator must still hear it to close the event's window.
    controller->ResetCurrentEvent();
  }
  AbstractCozyViewMediator::Dispose();
}

void GdEventsListViewMediator::DisplayData() {
  std::vector<GridCategory<Ref<GdEventData>>> categories;
  for (const auto& category : Controller()->GetCategories()) {
    categories.push_back({category->Title(), category->Items()});
  }
  // Empty categories have been left out already, so no category means no event at all. With none
  // running and three to come, one category is left and the notice stays hidden. This is read
  // before the move below takes the contents.
  View()->Nothing().SetActive(categories.empty());
  View()->List().SetData(std::move(categories));
}

void GdEventsListViewMediator::HandleCurrentEventChanged(const Ref<GdEventData>&,
                                                         const Ref<GdEventData>& to) {
  auto& windows = IApp::Instance().PopupController();
  // The old window closes first in either case. By then the model holds `to`, so on a switch from
  // one event to another the closing window finds that it is no longer current and doesn't reset
  // the new one.
  windows.Close<GdEventWindow>(WindowCloseReason::unknown);
  if (to) {
    // The args take their event from the model's `CurrentEvent`, which was set before this was
    // called.
    windows.Show<GdEventWindow>(Make<GdEventWindowArgs>(Controller()));
  } else {
    // The event has been seen, and the player may have come further in it.
    View()->List().Refresh();
  }
}

}  // namespace liveevents

COMPONENT(liveevents::GdEventItemView);
COMPONENT(liveevents::GdEventsListScrollView);
COMPONENT(liveevents::GdEventListWindow);

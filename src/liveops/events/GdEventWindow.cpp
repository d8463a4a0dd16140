/*
 * Shows a single event with its title, icon, time and three tabs. The args take the model's
 * current event when they are made, and the window keeps to that one for as long as it is open.
 * Newer static data only bring the time up to date here. On close, the window gives up the current
 * event, but only if it is still its own.
 */
#include "liveops/events/GdEventWindow.h"

#include "data/rows/DicLiveEventsExt.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/DicLiveEvents.pb.h"

using GameLocalization::GetValue;

namespace liveevents {

namespace {
// The number joins a page to its tab: `Add` and the bar item must be given the same one. They
// count up from 1, so the milestones are 2 and the conditions 3.
enum Tab : uint32_t { DESCRIPTION = 1, MILESTONES, EXECUTION_CONDITIONS };
}

// An event must be current by now, as its title and id are read at once.
GdEventWindowArgs::GdEventWindowArgs(Ref<GdEventsController> controller)
    : Controller(std::move(controller)), Evt(Controller->Model()->CurrentEvent) {
  Properties.Set("event_name", Evt->Title());
  Properties.Set("event_id", Evt->Id());
}

void GdEventWindow::OnShow(GdEventWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  _title->SetText(args.Evt->Title());
  _icon->SetAssetId(GameEventExt::GetEntryPointIconAssetId(*args.Evt->GameEventDic()));
  // A newer row may move the event's start or end, so the timer is set up again.
  Listen(args.Controller->Events(), &GdEventsEvents::ContentChangedEvent, {this, &GdEventWindow::ShowTime});
  ShowTime();

  const auto pages = Own(Make<TabPages>());
  pages->Add<DescriptionViewMediator>(DESCRIPTION, _descriptionSection, args.Controller);
  pages->Add<MilestoneViewMediator>(MILESTONES, _milestonesSection, args.Controller);
  pages->Add<ExecuteConditionsViewMediator>(EXECUTION_CONDITIONS, _conditionsSection, args.Controller);
  pages->Init(
      _tabBar,
      {Make<TabBarItemData<>>(GetValue("GD_EVENTS/EVENT/TABS/DESCRIPTION_LABEL"), DESCRIPTION),
       Make<TabBarItemData<>>(GetValue("GD_EVENTS/EVENT/TABS/MILESTONE_LABEL"), MILESTONES),
       Make<TabBarItemData<>>(GetValue("GD_EVENTS/EVENT/TABS/CONDITIONS_LABEL"), EXECUTION_CONDITIONS)},
      DESCRIPTION);
}

void GdEventWindow::OnClose() {
  ClosableBaseWindow::OnClose();
  const auto args = WindowArgs();
  const auto model = args->Controller->Model();
  // Another event may have taken its place by now.
  if (model && model->CurrentEvent == args->Evt) {
    args->Controller->ResetCurrentEvent();
  }
}

// The texts go in the order of the model's `TimerStrings`: time to the start, time left, starting
// soon, ending soon.
void GdEventWindow::ShowTime() {
  _timer->Init(WindowArgs()->Evt,
               {GetValue("GD_EVENTS/TIMERS/INACTIVE_START"), GetValue("GD_EVENTS/TIMERS/ACTIVE_LEFT"),
                GetValue("GD_EVENTS/TIMER_STUB/INACTIVE_EVENT_WILL_START_SOON"),
                GetValue("GD_EVENTS/TIMER_STUB/ACTIVE_EVENT_WILL_END_SOON")});
}

}  // namespace liveevents

COMPONENT(liveevents::GdEventWindow);

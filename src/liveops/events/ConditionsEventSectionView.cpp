/*
 * Fills the tab on who may take part in the current event. SetupView first listens and then fills
 * the view once by hand; later the same two methods run on content and reward updates. Both take
 * what they show from the model or the event at each call, so nothing has to be kept in step.
 */
#include "liveops/events/ConditionsEventSectionView.h"

#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "session/requirements/RequirementsInfoProvider.h"

namespace liveevents {

void ExecuteConditionsViewMediator::SetupView(const Ref<ConditionsEventSectionView>&) {
  using Self = ExecuteConditionsViewMediator;
  Listen(Events(), &GdEventsEvents::CurrentEventRewardUpdatedEvent, {this, &Self::HandleRewards});
  Listen(Events(), &GdEventsEvents::ContentChangedEvent, {this, &Self::ShowConditions});
  ShowConditions();
  HandleRewards(Model()->CurrentEvent);
}

void ExecuteConditionsViewMediator::ShowConditions() {
  const auto view = View();
  const auto evt = Model()->CurrentEvent;
  const auto& row = *evt->GameEventDic();
  view->Art().SetAssetId(GameEventExt::GetBigBannerAssetId(row));
  view->Description().SetText(GameEventExt::GetDescriptionExecConditions(row));
  // An event that doesn't run shows the placeholder and hides the requirements; one that runs
  // without restrictions shows neither.
  view->Placeholder().SetActive(!row.active());
  view->Requirements().GetObject().SetActive(row.active() && !row.restrictions().empty());
  if (!row.restrictions().empty()) {
    const auto user = Model()->User();
    view->Requirements().SetData(Make<RequirementsInfoProvider>(user, user, row.restrictions()));
  }
}

void ExecuteConditionsViewMediator::HandleRewards(const Ref<GdEventData>& evt) {
  // TryShow is false only for a null list, when the rewards aren't known yet. An empty list is an
  // answer and isn't requested again.
  if (!View()->Rewards().TryShow(evt->RewardProvider().TryGetReward(evt->Id()))) {
    Controller()->RequestRewards(evt);
  }
}

}  // namespace liveevents

COMPONENT(liveevents::ConditionsEventSectionView);

/*
 * Fills the milestone tab of an event and answers what the player does there. Data goes down: the
 * mediator hands the milestones to the list and one chosen milestone to the details. Clicks come
 * back up as events, from the item views through their parents to the mediator. The choice itself
 * is kept on the event, and several handlers read it back from there, so `Select` has to store it
 * before anything is drawn. Later news from the model redraws just the parts it touches.
 */
#include "liveops/events/MilestonesEventSectionView.h"

#include <algorithm>

#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/rows/DicLiveEventsExt.h"
#include "engine/text/Format.h"
#include "framework/app/IApp.h"
#include "framework/app/IGame.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/links/IRouter.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "ui/toasts/ToastController.h"

namespace liveevents {

namespace {

std::string PercentageOf(const MilestoneData& milestone) {
  const float percentage = milestone.Owner()->GetRoundedPercentage(*milestone.MilestoneDic());
  return std::to_string(static_cast<int>(percentage)) + "%";
}

}  // namespace

// The road

void MilestoneStopView::Show(const MilestoneData& milestone, int index) {
  auto& evt = *milestone.Owner();
  const auto state = evt.GetProgressState(milestone);
  const bool isComplete = state == MilestoneProgressState::COMPLETE;
  // The test of `index` comes first because the first stop has none before it to look at. This is
  // also true for a complete stop that follows a complete one, so whoever uses it must ask for
  // `isComplete` first.
  const bool isNext =
      index > 0 && evt.GetProgressState(*evt.GetMilestones()[static_cast<size_t>(index) - 1]) ==
                       MilestoneProgressState::COMPLETE;
  _index->SetText(std::to_string(index + 1));
  // The percentage goes away both when the stop is done and when the event doesn't run.
  _progress->SetActive(evt.IsActive() && !isComplete);
  _progressValueField->SetText(PercentageOf(milestone));
  _progressCompleteIcon->SetActive(isComplete);
  _description->SetText(MilestoneExt::GetDescriptionInList(*milestone.MilestoneDic()));
  _selector->SetActive(milestone.Selected);
  // The authored table needs a look for whatever state the event can give, as the result of `Find`
  // is dereferenced right here.
  _background->GetRect().SetLook(*_looks.Find(state));
  // With the states complete, in progress, in progress the three stops are filled 1, 0.5 and 0, so
  // the road ends halfway through the stop the player is working on. A first stop that isn't
  // complete stays at 0.
  _way->SetFillAmount(isComplete ? 1 : isNext ? 0.5f : 0);
}

void MilestoneItemView::Awake() { Get<Button>()->ClickedEvent += {this, &MilestoneItemView::HandleClicked}; }

void MilestoneItemView::SetData(const Ref<MilestoneData>& milestone, int index) {
  _data = milestone;
  // Indexes 0, 2, 4 go up and 1, 3, 5 go down. Both stops are switched every time, so a view that
  // is given another index doesn't go on showing the old one.
  const bool isUp = index % 2 == 0;
  _up->GetObject().SetActive(isUp);
  _down->GetObject().SetActive(!isUp);
  (isUp ? _up : _down)->Show(*milestone, index);
}

namespace {

// Keeps the item view once it has been found, so that an update needn't search the row again.
class MilestoneHolder final : public ListHolder {
 public:
  Ref<MilestoneItemView> ItemRender;

 private:
  void CollectViews() override { ItemRender = Root().Get<MilestoneItemView>(); }
};

}  // namespace

void MilestonesListScrollView::SetData(const std::vector<Ref<MilestoneData>>& milestones) {
  // The road grows with its stops up to the limit. With a stop of 200 and a limit of 900, three
  // milestones take 600, while six would need 1200 and get 900.
  GetRect().Style().width = std::min(_stopWidth * static_cast<float>(milestones.size()), *_maxWidth);
  GetRect().MarkForRebuild();
  _data.ResetItems(milestones);
}

Ref<ListHolder> MilestonesListScrollView::CreateViewsHolder(int index) {
  const auto holder = Make<MilestoneHolder>();
  holder->Init(RowTemplate(), Content(), index);
  // Hooked here and not in `UpdateViewsHolder`, which can run many times for one holder and would
  // add the handler again each time. `Init` has to come first, for `ItemRender` is empty until the
  // views are collected.
  holder->ItemRender->ClickEvent += {this, &MilestonesListScrollView::HandleClicked};
  return holder;
}

void MilestonesListScrollView::UpdateViewsHolder(ListHolder& holder) {
  // The cast holds because `CreateViewsHolder` makes no other kind of holder.
  static_cast<MilestoneHolder&>(holder).ItemRender->SetData(_data[holder.ItemIndex()], holder.ItemIndex());
}

// Where to go

void ActivityView::Awake() { Get<Button>()->ClickedEvent += {this, &ActivityView::HandleClicked}; }

void ActivityView::SetData(const Ref<GameActivityData>& activity) {
  _data = activity;
  _text->SetText(GameActivityDicExt::GetTextOnWidget(*activity->Dict));
  _image->SetAssetId(AssetOrNone([&] { return GameActivityDicExt::GetWidgetImageAssetId(*activity->Dict); }));
}

// Adds to what is there and clears nothing, so it is meant for a fresh view, such as
// `SetActivities` makes for each group.
void GameActivityContentGroupView::SetData(const ActivityGroupData& group) {
  _title->SetText(ActivityTypeDicExt::GetTitle(*group.ActivityTypeDic));
  for (const auto& activity : group.Items) {
    const auto view = _activityTemplate.Make(&*_content);
    view->SetData(activity);
    view->ClickEvent += {this, &GameActivityContentGroupView::HandleItemClicked};
  }
}

void MilestonesEventSectionView::SetActivities(const std::vector<Ref<ActivityGroupData>>& groups) {
  // The old groups take their activity views and handlers with them. An empty `groups` just leaves
  // the place bare.
  for (const auto& group : _activityContent->Children()) {
    group->Destroy();
  }
  for (const auto& group : groups) {
    const auto view = _activityGroupTemplate.Make(&*_activityContent);
    view->SetData(*group);
    view->ItemClickEvent += {this, &MilestonesEventSectionView::HandleActivityClicked};
  }
}

// All of it

void MilestoneViewMediator::SetupView(const Ref<MilestonesEventSectionView>& view) {
  using Self = MilestoneViewMediator;
  const auto evt = Model()->CurrentEvent;
  const auto& milestones = evt->GetMilestones();
  view->Art().SetAssetId(GameEventExt::GetBigBannerAssetId(*evt->GameEventDic()));
  view->List().SetData(milestones);
  view->Details().SetActive(!milestones.empty());
  // Leaves before the handlers are hooked: they read the selected milestone, and here there is
  // none.
  if (milestones.empty()) {
    return;
  }
  Listen(Events(), &GdEventsEvents::CurrentMilestoneRewardUpdatedEvent, {this, &Self::HandleRewards});
  Listen(Events(), &GdEventsEvents::ContentChangedEvent, {this, &Self::HandleContentChanged});
  Listen(Model()->User()->Triggers(), &TriggersAccumulator::UpdateEvent, {this, &Self::HandleTriggersUpdate});
  Listen(view->List(), &MilestonesListScrollView::ClickEvent, {this, &Self::HandleListClick});
  Listen(view, &MilestonesEventSectionView::ActivityItemClickEvent, {this, &Self::HandleActivityClick});
  // Goes straight to `Select`, since `HandleListClick` would skip a milestone that is already the
  // selected one, and nothing of it has been drawn yet.
  Select(evt->SelectedMilestone());
}

void MilestoneViewMediator::HandleListClick(const Ref<MilestoneData>& milestone) {
  // A second press on the chosen stop keeps the scroll position and the content as they are.
  if (milestone != Model()->CurrentEvent->SelectedMilestone()) {
    Select(milestone);
  }
}

void MilestoneViewMediator::Select(const Ref<MilestoneData>& milestone) {
  const auto view = View();
  const auto evt = Model()->CurrentEvent;
  // Must come before the list and the gifts: the stops read `Selected`, and `HandleGifts` asks the
  // event for its milestone.
  evt->SetSelectedMileStone(milestone);
  view->List().Refresh();
  view->ContentScroll().SetHorizontalPosition(0);
  view->Title().SetText(MilestoneExt::GetTitle(*milestone->MilestoneDic()));
  view->Description().SetText(MilestoneExt::GetDescription(*milestone->MilestoneDic()));
  ShowRequirements(*milestone);
  ShowStages(*milestone);
  view->SetActivities(milestone->GetActivities(*Model()->DictProvider()));
  HandleRewards(milestone);
  // Stores the new milestone and compares the one before. The first A is published, A again on a
  // later `SetupView` is not, and B followed by A are both published.
  if (std::exchange(_told, milestone) == milestone) {
    // He has only come back to this tab.
    return;
  }
  EventBus::Instance().GdEventsScope->MilestoneSelectedEvent.Publish([&](auto& args) {
    args.Evt = evt;
    args.Milestone = milestone;
  });
}

void MilestoneViewMediator::ShowRequirements(const MilestoneData& milestone) {
  const auto& restrictions = milestone.MilestoneDic()->restrictions();
  const bool isShown = milestone.Owner()->IsActive() && !restrictions.empty();
  auto& view = View()->Requirements();
  auto& progress = View()->Progress();
  view.GetObject().SetActive(isShown);
  progress.GetObject().SetActive(isShown);
  if (isShown) {
    const auto provider = Make<RequirementsInfoProvider>(Model()->User(), Model()->User(), restrictions);
    // Leaves the requirements without a title of their own.
    provider->RestrictionsTitle.reset();
    view.SetData(provider);
    progress.SetValue(milestone.Owner()->GetProgress(*milestone.MilestoneDic()));
    progress.SetText(PercentageOf(milestone));
  }
}

void MilestoneViewMediator::ShowStages(MilestoneData& milestone) {
  const auto& dicts = *Model()->DictProvider();
  const auto view = View();
  // A kind that the milestone doesn't bring comes as none, and its group hides itself.
  view->ArtikulsContent().SetData(milestone.TryGetArtikuls(dicts));
  view->MedalsContent().SetData(milestone.TryGetMedals(dicts));
  view->AvatarsContent().SetData(milestone.TryGetAvatars(dicts));
  view->CollectionsContent().SetData(milestone.TryGetCollections(dicts));
  view->MonstersContent().SetData(milestone.TryGetMonster(dicts));
  HandleGifts();
}

// Takes the milestone from the event, so that it can also run alone when the content changes.
void MilestoneViewMediator::HandleGifts() {
  View()->GiftsContent().SetData(Model()->CurrentEvent->SelectedMilestone()->TryGetGifts(
      *Model()->DictProvider(), Model()->DefaultGiftData()));
}

void MilestoneViewMediator::HandleRewards(const Ref<MilestoneData>& milestone) {
  const auto evt = milestone->Owner();
  // When there is nothing to show yet, the rewards are asked for.
  // `CurrentMilestoneRewardUpdatedEvent` leads back here, where the provider is read again.
  if (!View()->Rewards().TryShow(evt->RewardProvider().TryGetReward(evt->Id(), milestone->Number()))) {
    Controller()->RequestRewards(evt, *milestone);
  }
}

void MilestoneViewMediator::HandleContentChanged() {
  HandleGifts();
  HandleTriggersUpdate();
}

// The triggers move the percentages and the requirements, so the content below is left alone and
// keeps its scroll position.
void MilestoneViewMediator::HandleTriggersUpdate() {
  View()->List().Refresh();
  ShowRequirements(*Model()->CurrentEvent->SelectedMilestone());
}

void MilestoneViewMediator::HandleActivityClick(const Ref<GameActivityData>& activity) {
  const auto evt = Model()->CurrentEvent;
  // Published before the checks below, so a press that leads nowhere is told as well.
  EventBus::Instance().GdEventsScope->GameActivityNavigationEvent.Publish([&](auto& args) {
    args.Evt = evt;
    args.Milestone = evt->SelectedMilestone();
    args.GameActivity = activity;
  });
  const std::string uri = activity->Uri();
  if (uri.empty() || !evt->IsActive()) {
    Debug::Log("Activity Click Event Ignore. Reason NotActive status or Link is Empty : {0} {1}",
               evt->IsActive() ? "True" : "False", uri);
    // An empty link in a running event is only logged; the player gets a message just when the
    // event doesn't run.
    if (!evt->IsActive()) {
      IApp::Instance().ToastController().Show(ToastTheme::Info,
                                              GameLocalization::GetValue("GD_EVENTS/NOT_RUNNING"));
    }
    return;
  }
  // It may close this window.
  const Followed followed = Model()->Game()->Get<IRouter>()->Follow(uri);
  if (followed == Followed::UNREADABLE || followed == Followed::UNKNOWN) {
    Debug::LogWarning("Activity Click Event Failed {0}", activity->ToString());
  }
}

}  // namespace liveevents

COMPONENT(liveevents::MilestoneStopView);
COMPONENT(liveevents::MilestoneItemView);
COMPONENT(liveevents::MilestonesListScrollView);
COMPONENT(liveevents::ActivityView);
COMPONENT(liveevents::GameActivityContentGroupView);
COMPONENT(liveevents::MilestonesEventSectionView);

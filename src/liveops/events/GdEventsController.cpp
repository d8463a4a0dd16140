/*
 * Keeps the model's events in step with the static data, changes the current event, passes
 * completed triggers on to the event bus and fetches rewards. The first run places the events
 * before it starts to listen. On newer data, events that are gone leave first, then the remaining
 * rows are placed and marked, and listeners are told last. A reward goes into the provider before
 * it is told, and is told only if it belongs to the current event.
 */
#include "liveops/events/GdEventsController.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/bus/GdEventsScope.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"

using protocol::dic::TriggerDic;
using Self = liveevents::GdEventsController;

namespace liveevents {

GdEventsController::GdEventsController(Ref<GdEventsModel> model, Ref<GdEventsEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<MainService>()) {}

void Self::HandleRun() {
  const auto model = Model();
  const Dicts& dicts = model->DictProvider()->D();
  for (const auto& row : dicts->game_events()) {
    const auto evt = model->GetEvent(PartOf(dicts, row));
    PlaceEvent(evt);
    // Every event is newly placed at this point, so a move says nothing about whether it is new to
    // the player. The stored ids decide instead.
    evt->IsNewestInMainCategory = model->IdsPrefs().Contains(evt->Id());
  }
  Listen(model->User()->Triggers(), &TriggersAccumulator::UpdateEvent, {this, &Self::HandleTriggersUpdate});
  Listen(model->DictProvider(), &IDictProvider::ChangedEvent, {this, &Self::HandleDictProviderChange});
  CompleteInit();
}

void Self::HandleLoggedInAgain() {
  // What an open window waits for may have been lost.
  const auto evt = Model()->CurrentEvent;
  if (!evt) {
    return;
  }
  if (!evt->RewardProvider().TryGetReward(evt->Id())) {
    RequestRewards(evt);
  }
  const auto& milestone = evt->SelectedMilestone();
  // An event's own reward and those of its milestones are kept under separate keys, so one may be
  // there while the other is lacking.
  if (milestone && !evt->RewardProvider().TryGetReward(evt->Id(), milestone->Number())) {
    RequestRewards(evt, *milestone);
  }
}

void Self::SetCurrentEvent(const Ref<GdEventData>& evt) {
  const auto model = Model();
  if (!model) {
    return;
  }
  // The model changes before anyone is told, since listeners read `CurrentEvent` from it.
  const auto before = std::exchange(model->CurrentEvent, evt);
  if (evt) {
    evt->IsNewestInMainCategory = false;
    // Opening an event ends its mark. The ids are written out only if this one was among them.
    if (model->IdsPrefs().TryRemove(evt->Id())) {
      model->IdsPrefs().Commit();
    }
  }
  // Setting the same event again tells nothing, so its window isn't closed and reopened. The mark
  // is cleared by now, so a listener that looks for unopened events gets the right answer.
  if (before != evt) {
    Events()->CurrentEventChangedEvent(before, evt);
  }
}

GdEventsModel::Categories Self::GetCategories() const {
  // A copy: the model's own list must keep its empty categories, because `MainCategory` is its
  // first entry.
  auto categories = Model()->AllCategories();
  std::erase_if(categories, [](const auto& category) { return category->Items().empty(); });
  return categories;
}

// Newer static data

void Self::HandleDictProviderChange() {
  const auto model = Model();
  int32_t changes = RemoveGoneEvents();
  const Dicts dicts = model->DictProvider()->D();
  for (const auto& row : dicts->game_events()) {
    const auto evt = model->GetEvent(PartOf(dicts, row));
    const bool hasMoved = PlaceEvent(evt);
    changes += hasMoved;
    // Only a move into the running category makes an event new. One that is added to those to come
    // gets no mark until it starts running.
    evt->IsNewestInMainCategory = hasMoved && evt->Category() == model->MainCategory();
    if (evt->IsNewestInMainCategory) {
      model->IdsPrefs().TryAdd(evt->Id());
    } else {
      model->IdsPrefs().TryRemove(evt->Id());
    }
  }
  // Events that went and events that moved are counted together: one gone and two moved make 3,
  // which is told once.
  if (changes > 0) {
    model->IdsPrefs().Commit();
    Events()->CategoriesContentChangedEvent();
  }
  // Told even with no changes counted, since a row may differ while its event stays where it is.
  Events()->ContentChangedEvent();
}

int32_t Self::RemoveGoneEvents() {
  const auto model = Model();
  const Dicts dicts = model->DictProvider()->D();
  int32_t count = 0;
  for (const auto& category : model->AllCategories()) {
    // Goes over a copy, because `TryRemove` below changes the category's items.
    for (const auto& evt : std::vector(category->Items())) {
      const auto isIt = [&](const auto& row) { return row.event_id() == evt->Id(); };
      if (std::ranges::any_of(dicts->game_events(), isIt)) {
        continue;
      }
      // Its window has to close before `RemoveEvent` disposes the event that it shows.
      if (model->CurrentEvent == evt) {
        ResetCurrentEvent();
      }
      category->TryRemove(evt);
      model->RemoveEvent(evt->Id());
      ++count;
    }
  }
  return count;
}

bool Self::PlaceEvent(const Ref<GdEventData>& evt) {
  const auto before = evt->Category();
  for (const auto& category : Model()->AllCategories()) {
    if (!category->IsFit(*evt)) {
      continue;
    }
    // Staying in its category isn't a change, but the row may have new times, so the countdown is
    // set again.
    if (before == category) {
      evt->BackTime->SetBacktime(category->GetBackTime(*evt));
      return false;
    }
    // A new event has no category to leave. One that was to come and now fits the running category
    // is taken out of the old one before it is added.
    if (before) {
      before->TryRemove(evt);
    }
    category->TryAdd(evt);
  }
  return true;
}

// What the player has completed

void Self::HandleTriggersUpdate(const TriggersAccumulator::Triggers& changes, TriggersAccumulator&) {
  const Dicts dicts = Model()->DictProvider()->D();
  for (const auto& change : changes) {
    // Only a value of 1 is passed on, so a change to 2 is not told as another completion. A
    // negative id is dropped before the cast, which would turn -1 into 4294967295.
    if (change->value() != 1 || change->trigger_id() < 0) {
      continue;
    }
    const auto row = DictExt::GetTriggerDic(dicts, static_cast<uint32_t>(change->trigger_id()));
    const auto tell = [&](const auto& completed) {
      completed.Publish([&](auto& args) { args.Trigger = row; });
    };
    if (row && row->type_id() == TriggerDic::GAME_EVENT_COMPLETED) {
      tell(EventBus::Instance().GdEventsScope->CompleteEvent);
    } else if (row && row->type_id() == TriggerDic::EVENT_MILESTONE_COMPLETED) {
      tell(EventBus::Instance().GdEventsScope->MilestoneCompleteEvent);
    }
  }
}

// What the server pays

void Self::RequestRewards(const Ref<GdEventData>& evt) {
  AddRequestToken(_service->GetGameEventsRewardsInfo(evt->Id()))
      ->AddResultHandler({this, &Self::HandleRewards, evt});
}

void Self::RequestRewards(const Ref<GdEventData>& evt, const MilestoneData& milestone) {
  // Asks for this milestone alone, while the handler takes an answer with several.
  AddRequestToken(_service->GetEventMilestonesRewardsInfo(evt->Id(), {milestone.Number()}))
      ->AddResultHandler({this, &Self::HandleMilestoneRewards, evt});
}

void Self::HandleRewards(AnswerToken<RewardsAnswer>& token, const Ref<GdEventData>& evt) {
  const auto model = Model();
  model->RewardProvider().SetReward(evt->Id(), token.Result()->rewards());
  // The player may have gone to another event while the request ran. The reward is kept all the
  // same, but nobody is told.
  if (evt == model->CurrentEvent) {
    Events()->CurrentEventRewardUpdatedEvent(evt);
  }
}

void Self::HandleMilestoneRewards(AnswerToken<MilestoneRewardsAnswer>& token, const Ref<GdEventData>& evt) {
  const auto model = Model();
  for (const auto& milestone : token.Result()->rewards()) {
    model->RewardProvider().SetReward(evt->Id(), milestone.milestone_number(), milestone.rewards());
    const auto selected = evt->SelectedMilestone();
    // The selection may have changed too: an answer for milestone 2 that comes while 3 is selected
    // is stored without being told.
    if (evt == model->CurrentEvent && selected && selected->Number() == milestone.milestone_number()) {
      Events()->CurrentMilestoneRewardUpdatedEvent(selected);
    }
  }
}

}  // namespace liveevents

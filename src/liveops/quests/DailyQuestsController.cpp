/*
 * Fetches quests and goals into the model, measures them against the player's triggers and takes
 * rewards. The first data are two separate requests; once both have answered, ValidateInit starts
 * listening to the triggers. From then on a trigger update re-checks what the model holds and may
 * ask for further quests by id, while the timer and a change of static data refetch the daily
 * quests. An answer goes into the model first, then the blacklist is brought in line, and
 * TellChanged recalculates progress and raises the events last.
 */
#include "liveops/quests/DailyQuestsController.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/IGame.h"
#include "framework/bus/DailyQuestScope.h"
#include "framework/bus/GoalsScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "net/errors/ExpectedErrorsHandler.h"
#include "net/errors/WorldErrors.h"
#include "net/services/DailyQuestsService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/DicLiveEvents.pb.h"
#include "protocol/ModDailyQuests.pb.h"
#include "session/requirements/RequirementsManager.h"

using protocol::daily_quests::ProtoGetQuestsCmd;
using quests::IQuest;
using Self = DailyQuestsController;

// The model is copied into the base, not moved, because the observer's initializer still reads it
// afterwards.
DailyQuestsController::DailyQuestsController(Ref<DailyQuestsModel> model, Ref<DailyQuestEvents> events)
    : AbstractController(model, std::move(events)),
      _service(ServiceFactory::GetService<DailyQuestsService>()),
      _questsTriggerObserver(model->DictProvider()->D(), model->User()) {}
DailyQuestsController::~DailyQuestsController() = default;

void Self::OnMade() {
  AbstractController::OnMade();
  _delayedCall = Make<BackTime::DelayedCall>(this, &Self::RequestNewDailyQuests);
}

void Self::Dispose() {
  // The base goes first: HandleStop uses _delayedCall without a check, so it can't run once the
  // field is empty.
  AbstractController::Dispose();
  if (const auto call = std::exchange(_delayedCall, {})) {
    call->Dispose();
  }
}

void Self::HandleRun() {
  Listen(Model()->DictProvider(), &IDictProvider::ChangedEvent, {this, &Self::RequestNewDailyQuests});
}

void Self::RequestFirstData() {
  RequestAllDailyQuests();
  RequestAllGoals();
}

void Self::HandleStop() {
  _delayedCall->Cancel();
  // Both flags are reset, so that after a new start ValidateInit waits for two fresh answers
  // again.
  _hasDailyQuests = false;
  _hasGoals = false;
}

// What there is to do

void Self::RequestAllDailyQuests() {
  AddRequestToken(_service->GetQuests(ProtoGetQuestsCmd::DAILY_QUESTS))
      ->AddResultHandler({this, &Self::HandleAllDailyQuests});
}
void Self::RequestAllGoals() {
  AddRequestToken(_service->GetQuests(ProtoGetQuestsCmd::GOALS))
      ->AddResultHandler({this, &Self::HandleAllGoals});
}

void Self::RequestNewDailyQuests() {
  // Drops the categories of the old daily quests before the new ones are asked for. Goals are
  // neither refetched nor changed.
  Model()->ResetDailyQuestsCategories();
  RequestAllDailyQuests();
}

void Self::HandleAllDailyQuests(QuestsToken& token) {
  Model()->PopulateDailyQuests(token.Result());
  // The list was replaced as a whole, so the blacklist is rebuilt from it; ids of yesterday's
  // quests would otherwise stay on it.
  _questsTriggerObserver.ClearDailyQuestsBlackList();
  for (const auto& quest : Model()->CurrentDailyQuests()) {
    _questsTriggerObserver.AddDailyQuestToBlackList(quest->Id());
  }
  SetupBackTimeTimer();
  TellChanged(Model()->CurrentDailyQuests());
  _hasDailyQuests = true;
  ValidateInit();
}

void Self::HandleAllGoals(QuestsToken& token) {
  Model()->PopulateGoals(token.Result());
  for (const auto& goal : Model()->CurrentGoals()) {
    _questsTriggerObserver.AddGoalToBlackList(goal->Id());
  }
  TellChanged(Model()->CurrentGoals());
  _hasGoals = true;
  ValidateInit();
}

void Self::HandleDailyQuests(QuestsToken& token, const QuestsTriggerObserver::Ids& asked) {
  const auto added = Model()->AddDailyQuests(token.Result());
  // An asked id that still isn't in the model, because the answer left it out or its static row is
  // missing, comes off the blacklist. Ids that did arrive stay on it.
  for (const uint32_t id : asked) {
    if (!Model()->GetQuest(id)) {
      _questsTriggerObserver.RemoveDailyQuestFromBlackList(id);
    }
  }
  SetupBackTimeTimer();
  TellChanged(added);
}
void Self::HandleGoals(QuestsToken& token, const QuestsTriggerObserver::Ids& asked) {
  const auto added = Model()->AddGoals(token.Result());
  for (const uint32_t id : asked) {
    if (!Model()->GetGoal(id)) {
      _questsTriggerObserver.RemoveGoalFromBlackList(id);
    }
  }
  TellChanged(added);
}

template <class Quest>
void Self::TellChanged(const std::vector<Ref<Quest>>& quests) {
  // A local reference, so the events object outlives both calls even if a handler ends the
  // feature. Progress is recalculated before either event, so listeners read current values.
  const Ref<DailyQuestEvents> events = Events();
  if (RecalculateProgress(quests)) {
    events->ActiveQuestsCountChangedEvent();
  }
  events->QuestsChangedEvent();
}

void Self::ValidateInit() {
  // The answers may come in either order, and whichever is second gets past the flags. Later
  // refetches of daily quests come here as well, and IsInit keeps them from subscribing a second
  // time.
  if (_hasDailyQuests && _hasGoals && !IsInit() && !IsDisposed()) {
    Listen(Model()->User()->Triggers(), &TriggersAccumulator::UpdateEvent,
           {this, &Self::HandleTriggersChanged});
    CompleteInit();
  }
}

void Self::SetupBackTimeTimer() {
  // Without quests GetLowestBackTime returns null, which the check below would dereference.
  if (Model()->CurrentDailyQuests().empty()) {
    return;
  }
  const auto backTime = Model()->GetLowestBackTime();
  if (backTime->Backtime() == 0) {
    Debug::LogWarning("DailyQuestsController BackTime is null or equal to 0");
  } else {
    _delayedCall->SetDelay(backTime);
  }
}

// How far it is

void Self::HandleTriggersChanged(const TriggersAccumulator::Triggers& changes, TriggersAccumulator&) {
  // Quests already held are checked before the observer is asked which further ones the changes
  // touch.
  CheckQuestsForCompletion();
  const auto impacted = _questsTriggerObserver.GetImpactedQuests(changes);
  if (!impacted.DailyQuestIds.empty()) {
    AddRequestToken(_service->GetQuests(ProtoGetQuestsCmd::DAILY_QUESTS, impacted.DailyQuestIds))
        ->AddResultHandler({this, &Self::HandleDailyQuests, impacted.DailyQuestIds});
  }
  if (!impacted.GoalIds.empty()) {
    AddRequestToken(_service->GetQuests(ProtoGetQuestsCmd::GOALS, impacted.GoalIds))
        ->AddResultHandler({this, &Self::HandleGoals, impacted.GoalIds});
  }
}

void Self::CheckQuestsForCompletion() {
  const auto model = Model();
  DailyQuestsModel::Goals over;
  // Goals whose conditions for being shown no longer hold are collected first and removed
  // afterwards, so the list isn't changed while it is walked.
  std::ranges::copy_if(model->CurrentGoals(), std::back_inserter(over), [&](const auto& goal) {
    return !RequirementsManager::CheckRestrictions(goal->Dic->restrictions_to_show(), model->User());
  });
  model->RemoveGoals(over);
  // Two separate calls, because joining them with || would leave the goals uncalculated whenever a
  // daily quest is done.
  const bool isQuestDone = RecalculateProgress(model->CurrentDailyQuests());
  const bool isGoalReached = RecalculateProgress(model->CurrentGoals());
  if (!over.empty() || isQuestDone || isGoalReached) {
    Events()->ActiveQuestsCountChangedEvent();
  }
}

template <class Quest>
bool Self::RecalculateProgress(const std::vector<Ref<Quest>>& quests) {
  bool isOneDone = false;
  // Whoever hears of a change may ask for others.
  for (const auto& quest : std::vector(quests)) {
    // With |= the call is made for the remaining quests too, even after one was found done.
    isOneDone |= RecalculateProgress(*quest);
  }
  return isOneDone;
}

bool Self::RecalculateProgress(IQuest& quest) {
  const bool wasCompleted = quest.IsCompleted;
  quest.IsCompleted = RequirementsManager::CheckRestrictions(quest.Restrictions(), Model()->User());
  // Only the step from not completed to completed counts, so the same completion isn't announced
  // at each trigger update.
  const bool isDoneNow = quest.IsCompleted && !wasCompleted;
  quest.SetApproximateProgress(isDoneNow ? 1 : GetApproximateProgress(quest));
  return isDoneNow;
}

float Self::GetApproximateProgress(const IQuest& quest) const {
  const auto& triggers = Model()->User()->Triggers();
  // Values and lower bounds are summed over the restrictions before dividing, so a surplus in one
  // makes up for a lack in another: 12 of 10 and 0 of 10 give 12 / 20 = 0.6.
  int64_t values = 0;
  int64_t wanted = 0;
  for (const auto& restriction : quest.Restrictions()) {
    values += triggers->TryGetValue(restriction.trigger_id())->value();
    wanted += restriction.lower_bound();
  }
  // Without restrictions, or with bounds that add up to 0, the result is 0 instead of a division
  // by zero.
  return wanted > 0 ? static_cast<float>(values) / static_cast<float>(wanted) : 0;
}

// Rewards

void Self::TakeDailyQuestReward(uint32_t questId) {
  // An unknown id sends nothing. The record found here travels with the request, so the answer
  // marks this one even if the list has been replaced meanwhile.
  if (const auto quest = Model()->GetQuest(questId)) {
    AddBusyRequestToken(_service->TakeDailyQuestReward(questId))
        ->AddResultHandler({this, &Self::HandleDailyQuestRewardTaken, quest});
  }
}
void Self::TakeGoalReward(uint32_t goalId) {
  if (const auto goal = Model()->GetGoal(goalId)) {
    AddBusyRequestToken(_service->TakeGoalReward(goalId))
        ->AddResultHandler({this, &Self::HandleGoalRewardTaken, goal});
  }
}

void Self::HandleDailyQuestRewardTaken(TakeToken& token, const Ref<quests::DailyQuestData>& quest) {
  // The game-wide event comes only after a success, and after the feature's own events.
  if (FinishTakeReward(token, *quest)) {
    EventBus::Instance().DailyQuestScope->RewardTakenEvent.Publish([&](auto& args) { args.Quest = quest; });
  }
}
void Self::HandleGoalRewardTaken(TakeToken& token, const Ref<quests::GoalData>& goal) {
  if (FinishTakeReward(token, *goal)) {
    EventBus::Instance().GoalsScope->RewardTakenEvent.Publish([&](auto& args) { args.Quest = goal; });
  }
}

bool Self::FinishTakeReward(const TakeToken& token, IQuest& quest) {
  if (ExpectedErrorsHandler::HandleErrorChain(token.Result()->error_code(), ExpectedDailyQuestsErrors())) {
    return false;
  }
  // If there are others by now, it is none of them.
  quest.SetRewardTaken(true);
  // The quest is marked before the events go out, because their listeners read RewardTaken and
  // count pending rewards.
  const Ref<DailyQuestEvents> events = Events();
  events->QuestsUpdatedEvent();
  events->FinishTakeRewardEvent();
  events->ActiveQuestsCountChangedEvent();
  return true;
}

/*
 * Letters enter the model through AddEvents, from the first list or from later news, and leave it
 * through RemoveEvent, which notes their ids. Both keep the unread counts of letter, category and
 * total in step, and listeners hear of it through Events(). What the player has processed or
 * deleted waits in _processed and _deleted until the server answers, and is sent again after a new
 * login. The routines test Model() or Events() after waiting, as either may be gone by then. One
 * timer, set anew by RemoveExpiredEvents, takes away what has run out.
 */
#include "liveops/inbox/GameEventsController.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/items/ArtifactData.h"
#include "data/notifications/EventInfoExt.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "engine/Log.h"
#include "engine/Time.h"
#include "framework/app/IGame.h"
#include "net/errors/ExpectedErrorsHandler.h"
#include "net/errors/WorldErrors.h"
#include "net/services/EventsService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/DicEvents.pb.h"
#include "protocol/ModEvents.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/login/ServerTimeManager.h"
#include "session/managers/ArtifactDropManager.h"

using namespace protocol::events;
using protocol::main::EVENT_DROP;
using Self = GameEventsController;

namespace {

/// What ends later than that is left to the next letter's coming.
constexpr double EXPIRATION_THRESHOLD_MILLIS = 1'500'000;
/// Without the senders' names the letters are shown all the same.
constexpr int64_t SOURCES_TIMEOUT_MICROS = 5'000'000;

}  // namespace

GameEventsController::GameEventsController(Ref<GameEventsModel> model, Ref<GameEventsEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<EventsService>()) {}
// Defaulted here because the header only forward-declares EventsService, which a member refers to.
GameEventsController::~GameEventsController() = default;

void Self::OnMade() {
  AbstractController::OnMade();
  // HandleStop and RemoveExpiredEvents use the timer without a check, so it must be there before
  // the first list comes.
  _expirationScheduler = Make<BackTime::DelayedCall>(this, &Self::RemoveExpiredEvents);
}

void Self::Dispose() {
  AbstractController::Dispose();
  // The field is emptied first, so a second Dispose finds nothing to do.
  if (const auto scheduler = std::exchange(_expirationScheduler, {})) {
    scheduler->Dispose();
  }
}

void Self::HandleRun() {
  Listen(_service, &EventsService::ThereIsNewEvent, {this, &Self::HandleThereIsNewEvent});
  const auto drops = Model()->Game()->Get<ArtifactDropManager>()->Events();
  Listen(drops, &ArtifactDropEvents::OnArtifactDropRemoveEvent, {this, &Self::HandleArtifactDropRemoved});
  Listen(drops, &ArtifactDropEvents::OnDropRemoveEvent, {this, &Self::HandleDropRemoved});
}

void Self::RequestFirstData() {
  AddRequestToken(_service->GetEventsList())->AddResultHandler({this, &Self::HandleEventsList});
}

// AddEvents sets the timer again when letters next come.
void Self::HandleStop() { _expirationScheduler->Cancel(); }

void Self::HandleRequestsDropped() {
  // The button comes back: whatever the server has given out by then lies there still.
  for (const auto& letter : std::exchange(_rewardRequests, {})) {
    letter->SetFlag(REWARD_TAKEN, false);
    // The list was emptied before the loop, so a listener that calls GetReward from here adds to a
    // fresh list and not to the one being walked.
    Events()->GetRewardFailedEvent(letter);
  }
}

void Self::HandleLoggedInAgain() {
  for (auto& [id, processed] : _processed) {
    // Set before sending, since HandleProcessed reads it when the answer comes.
    processed.IsSentAgain = true;
    SendProcessed(id);
  }
  if (!_deleted.empty()) {
    // The ids stay in _deleted until HandleDeleted takes them out, so yet another lost line sends
    // them once more.
    SendDeleted({_deleted.begin(), _deleted.end()});
  }
  AbstractController::HandleLoggedInAgain();
}

// Letters come

void Self::HandleEventsList(AnswerToken<Answer>& token) {
  const auto answer = token.Result();
  const auto isKnown = [this](const GameEventData::EventInfo& info) {
    return Model()->Events().contains(info.event_id()) || _removed.contains(info.event_id());
  };
  // After a lost line only what came meanwhile is new. The rest may be older than what was done with it here.
  auto& letters = *answer->mutable_events();
  // With 5 and 6 in the model and 4 in _removed, a list of 4, 5, 6 and 7 keeps only 7.
  letters.erase(std::remove_if(letters.begin(), letters.end(), isKnown), letters.end());
  AddEvents(answer);
  CompleteInit();
}

void Self::HandleThereIsNewEvent(const Shared<Answer>& news) {
  // The first list will have it, too.
  if (IsInit()) {
    Routine::Start(SetEvents(news));
  }
}

// The answer is taken by value: the caller's reference may be gone once the routine has waited.
Task<> Self::SetEvents(Shared<Answer> answer) {
  // Whoever looks at the list is to read who has written the new ones. All others wait for him to look.
  if (Model()->IsListEventsViewShown || _isOpening) {
    co_await WarmSourceInfo(ShareRecords(answer, *answer->mutable_events()));
  }
  if (Model()) {
    AddEvents(answer);
  }
}

// The whole batch is in the model before the first count changes, so listeners never see half of
// it. A letter for which the model returns nothing is neither counted nor announced.
void Self::AddEvents(const Shared<Answer>& answer) {
  EventList letters;
  for (const auto& info : ShareRecords(answer, *answer->mutable_events())) {
    if (EventInfoExt::IsDeleted(*info)) {
      continue;
    }
    // One that can't be read costs no other.
    Guarded([&] {
      if (const auto letter = Model()->AddEvent(info)) {
        letters.push_back(letter);
      }
    });
  }
  for (const auto& letter : letters) {
    // No tab shows the archive: whatever it counts would be counted for ever.
    if (!letter->IsArchived()) {
      ChangeNotViewedCount(*letter, 1);
    }
  }
  if (!letters.empty()) {
    Events()->EventsHasBeenAddedEvent(letters);
  }
  // Sets the timer for the new letters, and takes out at once those that came too late. For these
  // the deleted event follows the added one.
  RemoveExpiredEvents();
}

// Moves the letter's own count and that of its category together. With 3 unread in the category, a
// letter that counts 1 and by = -1, the letter goes to 0, the category to 2, and both events
// follow. The category is read from the letter, so it must be changed only after the count has
// been taken off.
void Self::ChangeNotViewedCount(GameEventData& letter, int32_t by) {
  if (by == 0) {
    return;
  }
  letter.NotViewedCount += by;
  const Category category = letter.EventCategory;
  const int32_t count = Model()->GetNotViewedEventCount(category) + by;
  Model()->SetNotViewedEventCount(category, count);
  Events()->NotViewedEventInCategoryCountChangedEvent(category, count);
  Events()->NotViewedEventCountChangedEvent(Model()->TotalNotViewedEventCount());
}

void Self::NotifyEventHasBeenViewed(GameEventData& letter) {
  if (Model()) {
    // Takes off whatever the letter still counts. A second call passes 0 and raises nothing, so
    // rows may call this each time they are filled.
    ChangeNotViewedCount(letter, -letter.NotViewedCount);
  }
}

// Who has written them

void Self::RequestOpenListView(std::optional<Category> category) {
  Model()->DefaultCategory = category;
  // A second request during the wait only changes the category; one OpenRequestEvent serves both.
  if (!std::exchange(_isOpening, true)) {
    Routine::Start(OpenListView());
  }
}

Task<> Self::OpenListView() {
  std::vector<Shared<GameEventData::EventInfo>> infos;
  for (const auto& [id, letter] : Model()->Events()) {
    infos.push_back(letter->SharedInfo());
  }
  co_await WarmSourceInfo(std::move(infos));
  // Cleared before the event, so a listener may ask for the list again.
  _isOpening = false;
  if (Model()) {
    Events()->OpenRequestEvent();
  }
}

// Asks the caches for the senders that the model doesn't know yet, and waits until HandleUsers and
// HandleClans have filled them in. The model is held by a reference of its own, as the condition
// still reads it after the controller has let go of it.
Task<> Self::WarmSourceInfo(std::vector<Shared<GameEventData::EventInfo>> infos) {
  const auto model = Model();
  std::set<uint64_t> users;
  std::set<uint64_t> clans;
  for (const auto& info : infos) {
    const auto type = DictExt::GetEventTypeDic(model->DictProvider()->D(), info->type_id());
    // The type of the letter tells whether its source ids are clans or users. A letter of unknown
    // type is taken to come from users.
    const bool hasClans = type && type->source_type() == protocol::dic::EventTypeDic::CLAN;
    for (const uint64_t id : info->sources()) {
      if (hasClans ? !model->SourcesClans.contains(id) : !model->SourcesUsers.contains(id)) {
        (hasClans ? clans : users).insert(id);
      }
    }
  }
  const auto caches = model->Game()->Get<CacheManager>();
  if (!clans.empty()) {
    caches->Clans()->GetData({this, &Self::HandleClans}, {clans.begin(), clans.end()});
  }
  if (!users.empty()) {
    caches->UsersBasic()->GetData({this, &Self::HandleUsers}, {users.begin(), users.end()});
  }
  const int64_t timeout = Time::RealMicros() + SOURCES_TIMEOUT_MICROS;
  // Ends when all ids are known, when the controller has lost its model, or after 5 seconds. With
  // nothing missing both sets are empty, and the condition holds at the first test.
  co_await Until([&] {
    const auto isKnown = [](const auto& ids, const auto& known) {
      return std::ranges::all_of(ids, [&](uint64_t id) { return known.contains(id); });
    };
    return (isKnown(users, model->SourcesUsers) && isKnown(clans, model->SourcesClans)) || !Model() ||
           Time::RealMicros() > timeout;
  });
}

void Self::HandleUsers(int64_t, const std::vector<Ref<UserData>>& users) {
  if (const auto model = Model()) {
    for (const auto& user : users) {
      // Who isn't found stays unknown, and WarmSourceInfo then waits out its full time for him.
      if (user) {
        model->SourcesUsers[user->UserId()] = user;
      }
    }
    model->ForgetTitles();
  }
}
void Self::HandleClans(int64_t, const std::vector<Shared<protocol::ClanShortInfo>>& clans) {
  if (const auto model = Model()) {
    for (const auto& clan : clans) {
      if (clan) {
        model->SourcesClans[clan->clan_id()] = clan;
      }
    }
    model->ForgetTitles();
  }
}

// They go

void Self::RemoveEvent(const Ref<GameEventData>& letter) {
  // The count goes first, while the letter still has its category. No deleted event is raised
  // here; that is left to the caller.
  ChangeNotViewedCount(*letter, -letter->NotViewedCount);
  _removed.insert(letter->Id());
  Model()->RemoveEvent(letter->Id());
}

// Runs after each batch of letters and whenever the timer fires. The nearest end still to come
// sets the next delay: 90,500 ms away gives 90.5 seconds.
void Self::RemoveExpiredEvents() {
  const auto model = Model();
  const uint64_t now = model->Game()->Get<ServerTimeManager>()->CurrentTime().GetUnixTimeMilliseconds();
  EventList expired;
  // Starts just above the threshold, so that with no end in sight the timer is cancelled below.
  double next = EXPIRATION_THRESHOLD_MILLIS + 1;
  for (const auto& [id, letter] : model->Events()) {
    const uint64_t end = letter->Info().event_expiration_ts();
    // Both times are unsigned; the subtraction is made only where it can't wrap. An end equal to
    // now isn't over yet.
    if (end >= now) {
      next = std::min(next, static_cast<double>(end - now));
    } else if (letter != model->CurrentReadEvent) {
      // Collected first and removed after the loop, so the map isn't changed while it is walked.
      // The open letter isn't taken from its reader.
      expired.push_back(letter);
    }
  }
  for (const auto& letter : expired) {
    RemoveEvent(letter);
  }
  if (!expired.empty()) {
    Events()->EventsHasBeenDeletedEvent(expired);
  }
  // The threshold is 25 minutes; an end further off sets no timer.
  if (next > EXPIRATION_THRESHOLD_MILLIS) {
    _expirationScheduler->Cancel();
  } else {
    // Never 0, which would come back here at once.
    _expirationScheduler->SetDelay(static_cast<float>(std::max(std::floor(next), 1.0) / 1000));
  }
}

// Raises no deleted event, so the caller has to take the rows away itself.
void Self::Delete(const EventList& letters) {
  std::vector<uint64_t> ids;
  for (const auto& letter : letters) {
    if (letter == Model()->CurrentReadEvent) {
      // Closes the letter before it leaves the model, so listeners don't keep showing one that is
      // gone.
      SetCurrentReadEvent({});
    }
    // Archived letters are removed here only; the server isn't asked to delete them.
    if (!letter->IsArchived()) {
      ids.push_back(letter->Id());
    }
    RemoveEvent(letter);
  }
  if (!ids.empty()) {
    // Noted before sending, so that the ids outlast a lost request.
    _deleted.insert(ids.begin(), ids.end());
    SendDeleted(ids);
  }
}

void Self::SendDeleted(const std::vector<uint64_t>& ids) {
  AddRequestToken(_service->DeleteEvents(ids))->AddResultHandler({this, &Self::HandleDeleted, ids});
}
void Self::HandleDeleted(const std::vector<uint64_t>& ids) {
  for (const uint64_t id : ids) {
    // After a second sending an id may be confirmed twice; erasing one that has gone does nothing.
    _deleted.erase(id);
  }
}

// One is open

void Self::SetCurrentReadEvent(const Ref<GameEventData>& letter) {
  // The same letter again raises no event. The model is changed first, so a listener finds the new
  // letter there, too.
  if (Model() && Model()->CurrentReadEvent != letter) {
    Model()->CurrentReadEvent = letter;
    Events()->CurrentReadEventChangedEvent(letter);
  }
}

void Self::GetReward(const Ref<GameEventData>& letter) {
  if (std::ranges::count(_rewardRequests, letter)) {
    return;
  }
  _rewardRequests.push_back(letter);
  // Shown as taken before the server has answered. HandleReward or HandleRequestsDropped takes
  // this back if it comes to nothing.
  letter->SetFlag(REWARD_TAKEN);
  AddRequestToken(_service->GetEventReward(letter->Id()))
      ->AddResultHandler({this, &Self::HandleReward, letter});
}

void Self::HandleReward(AnswerToken<RewardAnswer>& token, const Ref<GameEventData>& letter) {
  // Whatever the answer, the letter may be asked for again from here on.
  std::erase(_rewardRequests, letter);
  const auto answer = token.Result();
  if (ExpectedErrorsHandler::HandleErrorChain(answer->error_code(), ExpectedGameEventsErrors())) {
    // "Already read" means there is nothing left to take, so the flag stays. After any other error
    // it is cleared and the player can try again.
    letter->SetFlag(REWARD_TAKEN, answer->error_code() == ProtoProcessEventAns::MESSAGE_ALREADY_READ);
    Events()->GetRewardFailedEvent(letter);
    return;
  }
  // All letters share one drop, in which only this one's things lie now.
  Model()->ForgetArtifacts();
  // Must follow ForgetArtifacts, which would otherwise drop these as well.
  letter->ArtifactsFromRewardCache = ShareRecords(answer, *answer->mutable_artifacts());
  if (letter == Model()->CurrentReadEvent) {
    Events()->GetRewardCompleteEvent(letter);
  }
}

void Self::HandleArtifactDropRemoved(DropTypes dropType, const Ref<ArtifactData>& artifact) {
  if (dropType == EVENT_DROP) {
    for (const auto& [id, letter] : Model()->Events()) {
      std::erase_if(letter->ArtifactsFromRewardCache,
                    [&](const auto& info) { return info->art_id() == artifact->ArtifactId(); });
    }
  }
}
void Self::HandleDropRemoved(DropTypes dropType) {
  if (dropType == EVENT_DROP) {
    Model()->ForgetArtifacts();
  }
}

void Self::HandleEventActions(const Ref<GameEventData>& letter) {
  // An action may let go of the last other reference to the controller, which is still needed for
  // the next turn of the loop.
  const Ref<Object> alive(this);
  auto& actions = letter->ActionsOnEvent;
  // False sorts before true: with A marked last, the order A, B, C becomes B, C, A. Those marked
  // alike keep their order.
  std::ranges::stable_sort(actions, {}, &ActionOnEvent::IsLast);
  // Walks a copy, as an action may change the letter's own list. Model() is tested each time
  // because an action may also end the controller.
  for (const auto& action : std::vector(actions)) {
    if (action->Selected && Model()) {
      // One that leads nowhere keeps the letter from nothing else.
      Guarded([&] { action->Run(*letter, *this); });
    }
  }
}

// The caller must pass a reference of its own and not the model's CurrentReadEvent, which is
// emptied here while the letter is still needed.
void Self::Read(const Ref<GameEventData>& letter) {
  letter->SetFlag(EVENT_VIEWED);
  SetCurrentReadEvent({});
  auto& processed = _processed[letter->Id()];
  for (const auto& action : letter->ActionsOnEvent) {
    processed.Actions.push_back(action->Id);
  }
  SendProcessed(letter->Id());
  // Must come before the category is changed, or the count would be taken from the wrong one.
  NotifyEventHasBeenViewed(*letter);
  // The list makes no tab for this category, so the letter is out of the player's sight.
  letter->EventCategory = protocol::dic::EventCategoriesDic::UNKNOWN_CATEGORY;
  letter->ArtifactsFromRewardCache.clear();
  // If an action of this letter has asked for the window to close, that replaces the news that the
  // letter is done.
  if (std::erase(Model()->EventsTheActionWhichRequestCloseWindow, letter)) {
    Events()->CloseRequestEvent();
  } else {
    Routine::Start(TellProcessed(letter));
  }
}

Task<> Self::TellProcessed(Ref<GameEventData> letter) {
  co_await NextFrame();
  // The controller may have been disposed within that frame.
  if (Events()) {
    Events()->EventProcessCompleteEvent(letter);
  }
}

void Self::SendProcessed(uint64_t id) {
  // The entry must be there already; the index operator would make an empty one and send no
  // actions.
  AddRequestToken(_service->ProcessEvent(id, _processed[id].Actions))
      ->AddResultHandler({this, &Self::HandleProcessed, id});
}

void Self::HandleProcessed(AnswerToken<ProcessAnswer>& token, uint64_t id) {
  // Takes the entry out, so it isn't sent again. A second answer for the same id finds none, and
  // its error is passed over.
  const auto processed = _processed.extract(id);
  const int32_t error = token.Result()->error_code();
  if (processed && !(processed.mapped().IsSentAgain && error == ProtoProcessEventAns::MESSAGE_ALREADY_READ)) {
    ExpectedErrorsHandler::HandleErrorChain(error, ExpectedGameEventsErrors());
  }
}

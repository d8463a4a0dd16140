/*
 * Moves the player between user isles, clan isles and the axis isle, and keeps the model's isles
 * in step with the server's answers. A trip first cancels the pending ones, then enters an isle
 * that is at hand or sends a request whose answer ends in Enter, which swaps the current isle and
 * clears out what is no longer needed. The trips share one token for each kind of request, the two
 * heaps and OwnUserIsle, the one user isle that outlives its place in a heap. Events about
 * monsters, clans and dictionaries update the current state or load the own isle anew.
 */
#include "world/travel/WorldController.h"

#include <algorithm>

#include "combat/arena/ArenaCombat.h"
#include "data/caches/CacheManager.h"
#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/monsters/MonsterData.h"
#include "data/tables/DictExt.h"
#include "engine/Time.h"
#include "framework/app/IGame.h"
#include "framework/bus/CombatScope.h"
#include "framework/bus/IsleScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/ExpectedErrorsHandler.h"
#include "net/errors/WorldErrors.h"
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/WorldService.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/managers/WorldAxisManager.h"
#include "session/season/WorldAxisController.h"
#include "session/user/UserManager.h"
#include "world/clan/ClanIsle.h"
#include "world/season/AxisIsle.h"
#include "world/travel/AssetsProvider.h"

using namespace protocol::world;
using ExpectedErrorsHandler::HandleErrorChain;
using protocol::consts::LocationTypes;

namespace world {

namespace {

constexpr float SECONDS_UNTIL_KICKED_AGAIN = 5;
constexpr double LONGEST_WAIT_FOR_PICTURES = 3;
// One hour. A switch of the weather 30 minutes ahead gets a timer, one two hours ahead gets none.
constexpr int64_t WEATHER_IS_SCHEDULED_WITHIN_MILLIS = 3'600'000;
constexpr int FRAMES_UNTIL_WEATHER_FOLLOWS_DATA = 3;

// The comma depends on the text so far, not on the index: 7 and 8 give "7,8", an empty list gives
// an empty text.
template <class T>
std::string Joined(const std::vector<T>& parts, const auto& textOf) {
  std::string text;
  for (const T& part : parts) {
    text += (text.empty() ? "" : ",") + textOf(part);
  }
  return text;
}

}  // namespace

// `styles` must hold at least one entry, since HandleRun takes the first with at(0), which throws
// on an empty vector. The weather timer is only made here; ScheduleWeather gives it a delay.
WorldController::WorldController(Ref<WorldModel> model, Ref<WorldControllerEvents> events,
                                 std::vector<Ref<AssetsProvider>> styles)
    : AbstractController(std::move(model), std::move(events)),
      _worldService(ServiceFactory::GetService<WorldService>()),
      _clanIsleService(ServiceFactory::GetService<ClanIsleService>()),
      _styles(std::move(styles)),
      _commandsRepository(Make<CommandsRepository>(SECONDS_UNTIL_KICKED_AGAIN)),
      _weatherScheduler(Make<BackTime::DelayedCall>(this, &WorldController::ScheduleWeather)) {}

// Defined here, where the service classes that the header merely declares are complete.
WorldController::~WorldController() = default;

void WorldController::HandleRun() {
  Listen(_worldService, &WorldService::IsleMonsterInfoChangedEvent,
         {this, &WorldController::HandleMonsterChanged});
  Listen(_worldService, &WorldService::IsleMonsterFlewAwayEvent,
         {this, &WorldController::HandleMonstersFlewAway});
  Listen(_worldService, &WorldService::GoHomeEvent, {this, &WorldController::ReloadOwnIsle});
  const auto clans = ServiceFactory::GetService<ClansService>();
  Listen(clans, &ClansService::ClanUnregisteredEvent, {this, &WorldController::HandleClanUnregistered});
  Listen(clans, &ClansService::TreasuryChangedEvent, {this, &WorldController::HandleTreasuryChanged});
  Listen(clans, &ClansService::UserLeftClanEvent, {this, &WorldController::HandleUserLeftClan});
  Listen(Model()->AnimationsCooldown(), &TimerTracker::TimerExpiredEvent,
         {this, &WorldController::HandleCooldownExpired});
  Listen(Model()->Game()->Get<IDictProvider>(), &IDictProvider::ChangedEvent,
         {this, &WorldController::HandleDictChanged});
  Listen(_styles.at(0), &AssetsProvider::ChangedEvent, {this, &WorldController::HandleCloudsChanged});
  // The starting point for HandleTreasuryChanged: whoever has a clan by now doesn't get his isle
  // reloaded by the next change of the treasury.
  _userHasClan = Model()->User()->ClanId() != 0;
}

// Not forced, so an own isle that is usable in the heap is entered at once. Otherwise a fresh
// chain is requested, and its arrival in HandleChain starts Complete.
void WorldController::RequestFirstData() { GoToUserIsle(Model()->User()->UserId(), false); }

void WorldController::HandleStop() {
  // Both members are emptied before the first Stop, so whatever runs during it finds no routine
  // left to stop again.
  for (const auto& routine : {std::exchange(_completing, {}), std::exchange(_rescheduling, {})}) {
    if (routine) {
      routine->Stop();
    }
  }
  _weatherScheduler->Cancel();
  _chainToken = nullptr;
  _clanToken = nullptr;
  _colossiToken = nullptr;
  Model()->AnimationsCooldown()->Dispose();
}

void WorldController::Dispose() {
  if (IsDisposed()) {
    return;
  }
  // Letting go of the isles may release the last outside reference to this controller; this one
  // holds it until the method ends.
  const Ref<Object> alive(this);
  const Ref<WorldModel> model = Model();
  // The axis isle stands in no heap, so the two clearings below would miss it.
  if (const auto axis = As<AxisIsle>(model->CurrentIsle())) {
    axis->Dispose();
  }
  ClearUserHeap();
  ClearClanHeap();
  // Has to come after ClearUserHeap: Drop recognises the own isle by OwnUserIsle and spares it,
  // which leaves its disposal to this step.
  if (const auto own = std::exchange(model->OwnUserIsle, {})) {
    own->Dispose();
  }
  _weatherScheduler->Dispose();
  _commandsRepository->Dispose();
  AbstractController::Dispose();
}

// Travel

void WorldController::ForgetWishes() {
  // Each member is emptied before its token is cancelled, so a handler that runs during Cancel
  // already finds no pending request.
  if (const auto pending = std::exchange(_chainToken, {})) {
    Debug::Log("WorldController@GoToUserIsle: cancel current request and run new request");
    pending->Cancel();
  }
  if (const auto pending = std::exchange(_clanToken, {})) {
    pending->Cancel();
  }
  if (const auto pending = std::exchange(_colossiToken, {})) {
    pending->Cancel();
  }
}

void WorldController::GoToUserIsle(uint64_t userId, bool force) {
  Debug::Log("WorldController@GoToUserIsle to {0}", userId);
  ForgetWishes();
  // Comes after ForgetWishes on purpose: with a trip to isle 9 under way, asking for the present
  // isle 7 cancels that trip and the player stays.
  if (!force && Model()->CurrentUserIsle() && Model()->CurrentUserIsle()->Id() == userId) {
    Debug::Log("WorldController@GoToUserIsle: skip request because we already @this isle");
    return;
  }
  const auto heap = Model()->UserIsleHeap;
  const Ref<UserIsle> isle = heap->GetIsle(userId);
  Debug::Log("WorldController@GoToUserIsle: Model.UserIsleHeap.IsInvalid {0} force {1} isleData {2}",
             heap->IsInvalid, force, isle ? isle->ToString() : "");
  // A fresh chain is needed if the heap was marked invalid by HandleMonstersFlewAway, or if the
  // isle is unknown, disposed, out of date or without information, like the bare one that Append
  // may put at the end. The test for null must stand before those that use the isle.
  if (force || heap->IsInvalid || !isle || isle->IsDisposed() || !isle->Model()->IsleInformation() ||
      isle->IsDeprecated()) {
    Events()->RequestIsleInformationEvent(userId);
    // The player stays where he is until HandleChain has the answer.
    RequestChain({userId, true});
    return;
  }
  // The chain is extended in the background while the player enters at once. Another trip cancels
  // this request through ForgetWishes, and the check is made again there if that trip uses the
  // heap.
  if (heap->IsHeapNeedUpdate(isle)) {
    ContinueChain();
  }
  Enter(isle);
}

// Forced, since the player may be at home already and the isle must still be loaded. MakeIsle then
// renews the same own object instead of making a second one.
void WorldController::GoHome() { GoToUserIsle(Model()->User()->UserId(), true); }

void WorldController::GoToClanIsle(uint64_t clanId) {
  using Command = protocol::clanIsle::ProtoGetIsleInfoCmd;
  ForgetWishes();
  // There is no shortcut for a clan isle that is current or in the heap: HandleClanIsle reuses the
  // object but gives it the new information.
  _clanToken =
      AddRequestToken(_clanIsleService->GetClanIsleInfo(
                          clanId, Command::NEED_BACK_CLAN_ISLE_INFO | Command::NEED_CLAN_HEAD_USER_INFO),
                      {this, &WorldController::GoToClanIsle, clanId});
  _clanToken->AddResultHandler({this, &WorldController::HandleClanIsle});
}

void WorldController::HandleClanIsle(ClanIsleToken& token) {
  // By now the member may hold the token of a later request, which must not be forgotten here.
  if (_clanToken == &token) {
    _clanToken = nullptr;
  }
  const Shared<protocol::clanIsle::ProtoGetIsleInfoAns> answer = token.Result();
  // On a negative code or without isle information nothing has been changed yet, so the player
  // stays on his present isle.
  if (answer->error_code() < 0 || !answer->has_clan_isle_info()) {
    Debug::Log("WorldController: GetClanIsleInfoServiceHandler error: {0}", answer->error_code());
    return;
  }
  // Points into the answer and shares its ownership, so the whole message lives as long as this
  // part is held. The same goes for the clan below.
  const Shared<ClanIsleModel::Information> information(answer, answer->mutable_clan_isle_info());
  const Shared<protocol::ClanInfo> clan(answer, information->mutable_clan_info());
  const auto heap = Model()->ClanIsleHeap;
  auto isle = As<ClanIsle>(heap->GetIsle(clan->clan_id()));
  // A new isle must be in the heap before AppendClanIsle runs, which looks for the neighbours from
  // there.
  if (!isle) {
    isle = MakeClanIsle(clan);
    heap->AddToHeap(isle);
  }
  isle->Controller()->SetIsleInformation(information);
  if (information->has_next_clan_info()) {
    AppendClanIsle(isle, {answer, information->mutable_next_clan_info()});
  }
  Enter(isle);
}

// A player of clan 5 gets his own ClanData for clan 5, but one built from the message for clan 6.
// A player without ClanData gets one built from the message in either case.
Ref<ClanIsle> WorldController::MakeClanIsle(const Shared<protocol::ClanInfo>& clan) const {
  const Ref<UserData> player = Model()->User();
  // The own clan is one object for the whole game.
  const bool isOwn = player->ClanData && player->ClanData->ClanId() == clan->clan_id();
  return Make<ClanIsle>(
      isOwn ? player->ClanData : ClanData::Create(clan, Model()->Game()->Get<IDictProvider>()->D()), player,
      Model()->Game());
}

void WorldController::AppendClanIsle(const Ref<AbstractIsle>& isle, const Shared<protocol::ClanInfo>& next) {
  const auto heap = Model()->ClanIsleHeap;
  // Clears what stands between the isle and its new neighbour. With 4 and 5 behind the isle and 5
  // as `next`, 4 is removed and disposed, then 5 is found and kept; with 9 as `next` both go and 9
  // is made below. Resetting WasViewed saves the neighbour from DropViewed in the Enter that
  // follows.
  while (const auto behind = heap->GetNextIsle(isle, 1)) {
    if (behind->Id() == next->clan_id()) {
      // It is seen from there again.
      behind->WasViewed = false;
      return;
    }
    // The removal is what moves the loop on: the next round asks for the neighbour of the same
    // isle again.
    heap->Remove(behind);
    behind->Dispose();
  }
  const auto isleBehind = MakeClanIsle(next);
  heap->AddToHeap(isleBehind);
  isleBehind->Controller()->RequestInformation();
}

void WorldController::GoToAxisIsle() {
  ForgetWishes();
  // Checked after ForgetWishes, so asking for the axis isle while on it still calls off a trip to
  // elsewhere.
  if (As<AxisIsle>(Model()->CurrentIsle())) {
    return;
  }
  _colossiToken = AddRequestToken(ServiceFactory::GetService<ColossusService>()->GetColossusInfo(),
                                  {this, &WorldController::GoToAxisIsle});
  _colossiToken->AddResultHandler({this, &WorldController::HandleColossi});
}

void WorldController::HandleColossi(ColossiToken& token) {
  if (_colossiToken == &token) {
    _colossiToken = nullptr;
  }
  const Ref<IGame> game = Model()->Game();
  // Without a season controller the answer is not applied, but the trip goes on.
  if (const auto& season = game->Get<WorldAxisManager>()->Controller()) {
    season->ApplyInfo(token.Result());
  }
  // Made anew for each visit, because Enter disposes the axis isle as soon as another isle
  // replaces it.
  Enter(Make<AxisIsle>(Model()->User(), game));
}

void WorldController::ContinueChain() {
  Debug::Log("WorldController@GoToUserIsle: isles heap is almost empty, try request new data");
  // The heap must not be empty here; GoToUserIsle calls this only after it has found an isle in
  // it. If the last isle is 12 and names 13 as the one behind it, the next chain is requested from
  // 13 on.
  const auto last = Model()->UserIsleHeap->GetLastIsleFromHeap()->Model()->IsleInformation();
  if (last && last->has_back_user_isle_info()) {
    RequestChain({last->back_user_isle_info().user_id(), false});
  } else {
    Debug::LogWarning(
        "WorldController@GoToUserIsle: nothing we can do, no back user isle to request, look #105899");
  }
}

void WorldController::RequestChain(const Chain& chain) {
  using Command = ProtoGetUserIsleInfoCmd;
  // The chain travels with the request, so HandleChain knows from it whether to replace the
  // present isles or to append to them.
  _chainToken = AddRequestToken(
      _worldService->GetUserIsleInfo(
          chain.FirstUserId, chain.IsFresh ? Command::LIST_OF_USERS : Command::LIST_OF_USERS_CONTINUE),
      {this, &WorldController::RequestChain, chain});
  _chainToken->AddHandlers({this, &WorldController::HandleChain, chain},
                           {this, &WorldController::HandleChainCancelled});
}

void WorldController::HandleChainCancelled() {
  // There is no token to reset: ForgetWishes has emptied the member before it cancels.
  Debug::Log("WorldController@GetUserIsleInfoServiceHandler request was canceled, skip result.");
}

void WorldController::HandleRequestsDropped() {
  // The answer that would allow the next kick never comes.
  _commandsRepository->Remove(KICK_MONSTER);
}

void WorldController::HandleLoggedInAgain() {
  // What was told meanwhile has been lost.
  if (const Ref<UserIsle> isle = Model()->CurrentUserIsle()) {
    // This token is not kept in _chainToken, so a trip neither replaces nor cancels the request.
    // The isle itself is bound to the handler, which therefore renews that one even if the player
    // has moved on.
    AddRequestToken(_worldService->GetUserIsleInfo(isle->Id(), ProtoGetUserIsleInfoCmd::LIST_OF_USERS))
        ->AddResultHandler({this, &WorldController::HandleIsleAnew, isle});
    GetIsleAnimationsInfo();
  }
}

void WorldController::HandleIsleAnew(IslesToken& token, const Ref<UserIsle>& isle) {
  const Shared<ProtoGetUserIsleInfoAns> answer = token.Result();
  auto& records = *answer->mutable_isle_data();
  // The answer is a whole list, of which only the record of this isle is used.
  const auto record = std::ranges::find(records, isle->Id(), [](const auto& information) {
    return information.current_user_isle_info().user_id();
  });
  // The isle may have been dropped while the request was on its way.
  if (answer->status_code() < 0 || record == records.end() || isle->IsDisposed()) {
    return;
  }
  const auto monsterId = [&] {
    const auto& information = isle->Model()->IsleInformation();
    return information ? information->monster_info().monster_id() : 0;
  };
  // Has to be read before Renew replaces the information. Monster 4 before and 0 after raises the
  // event, 4 and 4 doesn't; 0 also stands for an isle without information.
  const uint32_t before = monsterId();
  const Shared<UserIsleModel::Information> information(answer, &*record);
  RenewOwner(information);
  isle->Renew(information, Model()->CacheTtl());
  if (!isle->IsDisposed() && monsterId() != before) {
    Events()->MonsterChangedEvent(isle->Id(), MonsterChangeReason::DEFAULT);
  }
}

void WorldController::HandleChain(IslesToken& token, const Chain& chain) {
  if (_chainToken == &token) {
    _chainToken = nullptr;
  }
  const Shared<ProtoGetUserIsleInfoAns> answer = token.Result();
  std::vector<uint64_t> owners;
  for (const auto& isle : answer->isle_data()) {
    owners.push_back(isle.current_user_isle_info().user_id());
  }
  Debug::Log("WRLD RESPONSE for userId {0} len {1} limit: {2} list: {3}", chain.FirstUserId, owners.size(),
             answer->limit_user_number(), Joined(owners, [](uint64_t id) { return std::to_string(id); }));
  // Returns before the heap is touched, so an error leaves the present chain and the current isle
  // as they are.
  if (HandleErrorChain(answer->status_code(), ExpectedGetUserIsleInfoErrors(answer))) {
    return;
  }
  // A continuation only lengthens the chain; the player doesn't move.
  if (!chain.IsFresh) {
    Append(answer);
    return;
  }
  // Must be checked while the old chain still stands, since Enter below needs this isle in the new
  // one.
  if (std::ranges::find(owners, chain.FirstUserId) == owners.end()) {
    Debug::LogWarning("WorldController: the isle of {0} is not among those that came", chain.FirstUserId);
    return;
  }
  // He may fly to one that he sees: it stays the same object, and stands there without a blink.
  const auto heap = Model()->UserIsleHeap;
  const Ref<UserIsle> seen = heap->GetIsle(chain.FirstUserId);
  // Taken out of the heap so that ClearUserHeap doesn't dispose it. The own isle needs no such
  // care, because Drop keeps it alive.
  if (seen != Model()->OwnUserIsle) {
    heap->Remove(seen);
  }
  ClearUserHeap();
  // MakeIsle gets `seen` to renew it in place of making a new object for the same user.
  Append(answer, seen);
  Enter(heap->GetIsle(chain.FirstUserId));
  // Only the first fresh chain starts this, as _completing stays set until HandleStop. Listeners
  // called by Enter may have disposed the controller, hence the check.
  if (!IsInit() && !IsDisposed() && !_completing) {
    _completing = Routine::Start(Complete());
  }
}

void WorldController::Append(const Shared<ProtoGetUserIsleInfoAns>& answer, const Ref<UserIsle>& seen) {
  const auto heap = Model()->UserIsleHeap;
  for (auto& record : *answer->mutable_isle_data()) {
    if (!record.has_current_user_isle_info()) {
      Debug::LogWarning("WorldController: an isle without an owner");
      continue;
    }
    const Ref<UserIsle> isle = MakeIsle(Shared<UserIsleModel::Information>(answer, &record), seen);
    // The own isle is always the same object: it stands once in the chain, and where the player is, it stays.
    if (isle != Model()->CurrentUserIsle()) {
      // Removing it and adding it again below moves a known isle to its new place in the order of
      // the answer.
      heap->Remove(isle);
    }
    // Keeps the current isle, which wasn't removed above, from being listed twice. After
    // ClearUserHeap it isn't listed at all and is added like the others.
    if (std::ranges::find(heap->List, isle) == heap->List.end()) {
      heap->AddToHeap(isle);
    }
  }
  heap->HeapLimit = answer->limit_user_number();
  // With a limit of 0 the user behind the last isle is added without information. If 1, 2 and 3
  // come and 3 names 4, the heap ends with a bare 4, and going there makes GoToUserIsle request a
  // fresh chain.
  if (heap->HeapLimit == 0 && answer->isle_data_size() > 0) {
    auto& last = *answer->mutable_isle_data(answer->isle_data_size() - 1);
    if (last.has_back_user_isle_info()) {
      const Shared<protocol::UserInfo> next(answer, last.mutable_back_user_isle_info());
      const auto owner = Model()->Game()->Get<CacheManager>()->UsersBasic()->GetData(next);
      heap->AddToHeap(Make<UserIsle>(owner, Model()->User(), Shared<UserIsleModel::Information>(),
                                     Model()->CacheTtl(), Model()->Game()));
    }
  }
}

Ref<UserData> WorldController::RenewOwner(const Shared<UserIsleModel::Information>& information) {
  const Ref<IGame> game = Model()->Game();
  const Shared<protocol::UserInfo> record(information, information->mutable_current_user_isle_info());
  const Ref<UserData> owner = game->Get<CacheManager>()->UsersBasic()->GetData(record);
  // A record without a clan means that the owner has none now, so older data in the cached owner
  // must go.
  if (!information->has_back_clan_isle_info()) {
    owner->ClanData = nullptr;
  } else {
    const Shared<protocol::ClanInfo> clan(information, information->mutable_back_clan_isle_info());
    const Dicts& dicts = game->Get<IDictProvider>()->D();
    if (owner->ClanData) {
      // Updated in place, so that others who hold this ClanData see the change too.
      owner->ClanData->SetClanInfo(clan, dicts);
    } else {
      owner->ClanData = ClanData::Create(clan, dicts);
    }
  }
  return owner;
}

Ref<UserIsle> WorldController::MakeIsle(const Shared<UserIsleModel::Information>& information,
                                        const Ref<UserIsle>& seen) {
  const Ref<UserData> owner = RenewOwner(information);
  const bool isOwn = owner->UserId() == Model()->User()->UserId();
  // The own isle is looked for in OwnUserIsle alone, whatever `seen` is.
  const Ref<UserIsle> known = isOwn ? Model()->OwnUserIsle : seen;
  // Append passes the same `seen` for each record, so the ids must match: with 9 seen and records
  // 9, 10 and 11, only the first reuses it.
  if (known && !known->IsDisposed() && known->Id() == owner->UserId()) {
    known->Renew(information, Model()->CacheTtl());
    return known;
  }
  const auto isle = Make<UserIsle>(owner, Model()->User(), information, Model()->CacheTtl(), Model()->Game());
  if (isOwn) {
    Model()->OwnUserIsle = isle;
  }
  return isle;
}

void WorldController::Enter(const Ref<IIsle>& isle) {
  // Listeners to the events below may release the controller while this method still runs.
  const Ref<Object> alive(this);
  const Ref<WorldModel> model = Model();
  const Ref<WorldControllerEvents> events = Events();
  const Ref<IIsle> before = model->CurrentIsle();
  const LocationTypes type = isle->LocationType();
  const bool isOtherKind = model->CurrentLocationType() != type;
  // The former id is told only within one kind of isle. From user isle 5 to user isle 8 it is 5;
  // from user isle 5 to clan isle 8, or on the very first entry, it is 0.
  const uint64_t previousId = before && !isOtherKind ? before->Id() : 0;
  // Set before anything is dropped or published, so that listeners already find the new isle.
  model->SetCurrentIsle(isle);
  // Entering the same isle again must not take its current state away.
  if (before && before != isle) {
    before->SetIsCurrentIsle(false);
    // The only one that no heap keeps.
    if (const auto axis = As<AxisIsle>(before)) {
      axis->Dispose();
    }
  }
  DropViewed(isle);
  if (isOtherKind) {
    // The heap of the kind that was left is of no more use: a user isle clears the clan isles, any
    // other kind clears the user isles.
    if (type == protocol::consts::USER_ISLE) {
      ClearClanHeap();
    } else {
      ClearUserHeap();
    }
    events->WorldLocationChangedEvent();
  }
  // A listener may have gone elsewhere.
  if (model->CurrentIsle() == isle) {
    events->CurrentIsleChangedEvent(previousId);
  }
  const auto& isles = model->UserIsleHeap->List;
  Debug::Log("WorldController set current isle data {0} cache len: {1} {2}", isle->Id(), isles.size(),
             Joined(isles, [](const auto& each) { return each->ToString(); }));
}

void WorldController::DropViewed(const Ref<IIsle>& current) {
  // Loops over a copy, because Drop takes isles out of the list itself.
  for (const auto& isle : std::vector(Model()->UserIsleHeap->List)) {
    if (isle->WasViewed && isle != current) {
      Drop(isle);
    }
  }
  for (const auto& isle : std::vector(Model()->ClanIsleHeap->List)) {
    if (isle->WasViewed && isle != current) {
      Model()->ClanIsleHeap->Remove(isle);
      isle->Dispose();
    }
  }
}

void WorldController::Drop(const Ref<UserIsle>& isle) {
  Model()->UserIsleHeap->Remove(isle);
  if (isle == Model()->OwnUserIsle) {
    // In this order WasViewed ends as false whatever SetIsCurrentIsle does to it. Left true, it
    // would let DropViewed remove the own isle from a later chain before the player gets there.
    isle->SetIsCurrentIsle(false);
    isle->WasViewed = false;
  } else {
    isle->Dispose();
  }
}

void WorldController::ClearUserHeap() {
  // The mark concerns the isles that are leaving; those that come next are fresh.
  Model()->UserIsleHeap->IsInvalid = false;
  for (const auto& isle : std::vector(Model()->UserIsleHeap->List)) {
    Drop(isle);
  }
}

void WorldController::ClearClanHeap() {
  // The list is empty before the first isle is disposed, so nothing that Dispose sets off can
  // disturb the loop.
  for (const auto& isle : std::exchange(Model()->ClanIsleHeap->List, {})) {
    isle->Dispose();
  }
}

// The player's clan changes what stands on the own isle

void WorldController::ReloadOwnIsle() { GoHome(); }

void WorldController::HandleTreasuryChanged() {
  // A change of the treasury while no clan is known is taken as the sign that the player has
  // joined one. The exchange lets only the first such change reload the isle; the next ones find
  // true.
  if (!std::exchange(_userHasClan, true)) {
    ReloadOwnIsle();
  }
}

void WorldController::HandleUserLeftClan(const Shared<protocol::clans::ProtoUserLeftClanEvt>& news) {
  // The event can also tell of another member, which doesn't concern the own isle.
  if (news->user_id() == Model()->User()->UserId()) {
    _userHasClan = false;
    ReloadOwnIsle();
  }
}

void WorldController::HandleClanUnregistered(const Shared<protocol::clans::ProtoUnregisterClanAns>& answer) {
  // A negative code means that the clan still exists.
  if (answer->error_code() >= 0) {
    _userHasClan = false;
    ReloadOwnIsle();
  }
}

// Monsters

void WorldController::HandleMonsterChanged(const Shared<ProtoIsleMonsterInfoChangedEvt>& news) {
  // The news itself is only logged; the monster is asked for anew and reaches the model through
  // HandleMonster.
  TryRequestMonsterForCurrentUserIsle();
  Debug::Log("WorldController: WorldServiceOnIsleMonsterInfoChangedEvent {0}",
             news->monster_info().monster_id());
}

// True says that a request has gone out, not that there is a monster.
bool WorldController::TryRequestMonsterForCurrentUserIsle() {
  const Ref<UserIsle> isle = Model()->CurrentUserIsle();
  if (!isle || isle->IsDisposed()) {
    return false;
  }
  RequestMonster(isle->Id());
  return true;
}

void WorldController::RequestMonster(uint64_t ownerId) {
  AddRequestToken(_worldService->GetMonsterInfo(ownerId))
      ->AddResultHandler({this, &WorldController::HandleMonster, ownerId});
}

void WorldController::HandleMonster(AnswerToken<ProtoGetMonsterInfoAns>& token, uint64_t ownerId) {
  const auto& answer = *token.Result();
  if (answer.error_code() < 0) {
    Debug::Log("WorldController: GetMonsterInfoServiceHandler error: {0}", answer.error_code());
    return;
  }
  // Looked up by id when the answer arrives, since the isle may have left the model or lost its
  // place as the current one by then.
  const Ref<UserIsle> isle = Model()->GetUserIsle(ownerId);
  if (isle && isle->Model()->IsleInformation()) {
    // An answer without a monster clears the one that is shown.
    isle->Model()->SetMonster(answer.has_monster_info() ? &answer.monster_info() : nullptr);
    Events()->MonsterChangedEvent(ownerId, MonsterChangeReason::DEFAULT);
  }
}

void WorldController::HandleMonstersFlewAway() {
  for (const auto& isle : std::vector(Model()->UserIsleHeap->List)) {
    if (!isle->IsDisposed() && isle->Model()->Monster()) {
      isle->Model()->SetMonster(nullptr);
    }
  }
  // The other isles may be out of date from now on, so the next trip to one of them requests a
  // fresh chain instead of using the heap. ClearUserHeap takes the mark away.
  Model()->UserIsleHeap->IsInvalid = true;
  if (const Ref<UserIsle> isle = Model()->CurrentUserIsle()) {
    Events()->MonsterChangedEvent(isle->Id(), MonsterChangeReason::FLEW_AWAY);
  }
}

bool WorldController::TryAttackMonsterFromCurrentIsle() {
  const Ref<UserIsle> isle = Model()->CurrentUserIsle();
  return isle && !isle->IsDisposed() && isle->Model()->Monster() && isle->Model()->Monster()->HasMonster() &&
         ArenaCombat::TryRun(Model()->Game(), Make<arena::AttackRequestedMonster>(isle->Model()));
}

void WorldController::KickMonsterFromCurrentIsle() {
  const Ref<UserIsle> isle = Model()->CurrentUserIsle();
  const Ref<MonsterData> monster =
      isle && !isle->IsDisposed() ? isle->Model()->Monster() : Ref<MonsterData>();
  // TryAdd stands last so that the command is taken only if there is a monster to kick. Until it
  // is removed, a second kick is held off.
  if (monster && monster->HasMonster() && _commandsRepository->TryAdd(KICK_MONSTER)) {
    const auto token =
        AddRequestToken(_worldService->KickMonster(isle->Id(), monster->MonsterDic()->monster_id()));
    if (const auto users = Model()->Game()->Get<UserManager>()) {
      users->Payer()->Await(token);
    }
    token->AddResultHandler({this, &WorldController::HandleKicked, isle->Id()});
  }
}

void WorldController::HandleKicked(AnswerToken<ProtoKickMonsterAns>& token, uint64_t ownerId) {
  // Comes before the check for errors, so a kick that failed can be tried again too.
  _commandsRepository->Remove(KICK_MONSTER);
  const int32_t code = token.Result()->error_code();
  if (HandleErrorChain(code, ExpectedKickMonsterErrors())) {
    Debug::Log("WorldController: MonsterKickedServiceHandler error: {0}", code);
    return;
  }
  const Ref<UserIsle> isle = Model()->UserIsleHeap->GetIsle(ownerId);
  if (isle && isle->Model()->IsleInformation()) {
    if (const Ref<MonsterData> monster = isle->Model()->Monster()) {
      // Published while the monster is still in hand; the lines below take it off the isle.
      EventBus::Instance().CombatScope->KickMonsterEvent.Publish([&](auto& args) {
        args.MonsterData = monster;
        args.OwnerId = ownerId;
      });
    }
    isle->Model()->SetMonster(nullptr);
    // The monster is gone from view at once, and this asks what stands there now. Its answer
    // raises a second event, with the reason DEFAULT.
    RequestMonster(ownerId);
  }
  // Also raised if the isle has left the heap meanwhile, as the kick itself has succeeded.
  Events()->MonsterChangedEvent(ownerId, MonsterChangeReason::KICKED);
}

// Animations and visitors

void WorldController::GetIsleAnimationsInfo() {
  AddRequestToken(_worldService->GetAnimationsInfo())
      ->AddResultHandler({this, &WorldController::HandleAnimations});
}

void WorldController::HandleAnimations(AnswerToken<ProtoGetAnimationsInfoAns>& token) {
  for (const auto& info : token.Result()->animations_info()) {
    // The server counts in milliseconds, the timer in seconds: 90000 becomes 90. The tracker is
    // run and the event raised once, after all timers are in.
    Model()->AnimationsCooldown()->UpdateOrCreate(
        info.animation_id(), Make<BackTime>(TimeUtils::MsToSec(info.cooldown_backtimer())));
  }
  Model()->AnimationsCooldown()->TryRun();
  Events()->AnimationInfoChangedEvent();
}

void WorldController::StartAnimation(uint32_t animationId, uint64_t ownerId) {
  AddRequestToken(_worldService->StartAnimation(animationId, ownerId))
      ->AddResultHandler({this, &WorldController::HandleAnimationStarted, animationId});
}

void WorldController::HandleAnimationStarted(AnswerToken<ProtoStartAnimationAns>& token,
                                             uint32_t animationId) {
  const auto& answer = *token.Result();
  // An error leaves the cooldown untouched, and no click is published.
  if (HandleErrorChain(answer.error_code(), ExpectedWorldAnimationErrors(), ExpectedBillingErrors())) {
    return;
  }
  Model()->AnimationsCooldown()->UpdateOrCreate(
      animationId, Make<BackTime>(TimeUtils::MsToSec(answer.cooldown_backtimer())));
  Model()->AnimationsCooldown()->TryRun();
  Events()->AnimationInfoChangedEvent();
  EventBus::Instance().IsleScope->IsleAnimationButtonClickEvent.Publish(
      [&](auto& args) { args.AnimationId = animationId; });
}

void WorldController::HandleCooldownExpired() { Events()->AnimationInfoChangedEvent(); }

void WorldController::KickFromIsle(uint64_t userId) { AddRequestToken(_worldService->KickFromIsle(userId)); }

// Weather

void WorldController::ScheduleWeather() {
  // With a start at 18:00 and a stop at 18:45, a call at 17:30 sets the timer to 1800 seconds and
  // returns. The call at 18:00 puts on the evening look and sets 2700 seconds, and the one at
  // 18:45 goes back to the default.
  const Ref<IGame> game = Model()->Game();
  const Dicts dicts = game->Get<IDictProvider>()->D();
  const int64_t start = DictExt::GetLongParameter(dicts, "world_evening_clouds_start_ts");
  const int64_t stop = DictExt::GetLongParameter(dicts, "world_evening_clouds_stop_ts");
  const int64_t now = TimeUtils::UnixTimestampMilliseconds();
  const auto schedule = [&](int64_t moment) {
    // Strictly later than now: at the very moment of the start no timer is set, and the evening
    // look is applied instead. A call that comes slightly early just waits for the rest.
    if (moment > now && moment - now <= WEATHER_IS_SCHEDULED_WITHIN_MILLIS) {
      _weatherScheduler->SetDelay(TimeUtils::MsToSec(moment - now));
      return true;
    }
    return false;
  };
  if (schedule(start)) {
    return;
  }
  // The start belongs to the evening, the stop doesn't, so the call at the stop itself restores
  // the default.
  const bool isEvening = start <= now && now < stop;
  if (isEvening) {
    schedule(stop);
  }
  for (const auto& style : _styles) {
    if (isEvening) {
      style->SetAsset(
          game->Get<IGameAssetProvider>()->GetAsset(DictExt::GetUIResourceAssetId(dicts, style->Name())));
    } else {
      style->ResetToDefault();
    }
  }
}

void WorldController::HandleDictChanged() {
  // Of several changes in quick succession only the last one gets through to ScheduleWeather,
  // since each stops the wait of the one before.
  if (_rescheduling) {
    _rescheduling->Stop();
  }
  _rescheduling = Routine::Start(RescheduleWeather());
}

Task<> WorldController::RescheduleWeather() {
  for (int i = 0; i < FRAMES_UNTIL_WEATHER_FOLLOWS_DATA; ++i) {
    co_await NextFrame();
  }
  ScheduleWeather();
}

void WorldController::HandleCloudsChanged(const Ref<SpriteAtlas>& atlas) {
  Events()->WorldCloudsAssetChangedEvent(atlas);
}

Task<> WorldController::Complete() {
  // Comes before the look at the loading, because it may give the styles new assets to load.
  Guarded([this] { ScheduleWeather(); });
  // The wait is bounded: begun at second 10, it ends at the first check after second 13, even if a
  // style is still loading. CompleteInit is reached either way.
  const double end = Time::SinceStart() + LONGEST_WAIT_FOR_PICTURES;
  const auto isLoading = [this] { return std::ranges::any_of(_styles, &AssetsProvider::IsLoading); };
  if (isLoading()) {
    co_await Until([&] { return !isLoading() || Time::SinceStart() > end; });
  }
  CompleteInit();
}

}  // namespace world

/*
 * Turns what the colossus service tells of the season into the fields of WorldAxisModel, and
 * raises WorldAxisEvents for changes of the schedule, the squad and the dolls' items. Schedules
 * that were asked for and those that the service sends by itself both go through ApplySchedule,
 * which also sets a timer to ask again when the current countdown ends. Items move between the
 * golem's chest and a doll by two separate paths that share _onTheirWay: an item's id stands there
 * while it moves, so a second press does nothing meanwhile.
 */
#include "session/season/WorldAxisController.h"

#include <algorithm>
#include <unordered_map>

#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/text/Format.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/time/BackTime.h"
#include "net/services/ColossusService.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/clans/ClansEvents.h"
#include "session/inventory/InventoryBaseController.h"
#include "session/managers/GolemInventoryManager.h"
#include "ui/toasts/ToastController.h"

using namespace protocol::colossus;
using protocol::main::ProtoInventoryChangedEvt;
using protocol::main::ProtoStackableChangesAns;
using State = ColossusBattleData::State;

namespace {

// The schedule gives milliseconds, the countdown takes seconds: 2500 becomes 2.5.
Ref<BackTime> CountdownOf(double milliseconds) {
  return Make<BackTime>(static_cast<float>(milliseconds / 1000));
}

// Can be empty, as when the game has no such manager, so callers test it before use.
Ref<InventoryBaseController> Golem() {
  const auto golem = Game::Instance()->Get<GolemInventoryManager>();
  return golem ? golem->InventoryController() : Ref<InventoryBaseController>();
}

/// Whether it is a refusal, of which the player is told then.
bool IsMoveRefused(int32_t code) {
  // Zero and positive codes count as accepted: -3 shows a toast and gives true, 0 passes silently.
  if (code < 0) {
    IApp::Instance().ToastController().Show(ToastTheme::Error, "Error code: " + std::to_string(code));
  }
  return code < 0;
}

}  // namespace

WorldAxisController::WorldAxisController(Ref<WorldAxisModel> model, Ref<WorldAxisEvents> events,
                                         Ref<ClansEvents> clansEvents)
    : AbstractController(std::move(model), std::move(events)),
      _clansEvents(std::move(clansEvents)),
      _service(ServiceFactory::GetService<ColossusService>()) {}
WorldAxisController::~WorldAxisController() = default;

// News of the season that the service sends by itself is applied by the same methods as an answer,
// without another request. A change of the player's clan status leads to a new request for the
// dolls instead.
void WorldAxisController::HandleRun() {
  Listen(ServiceFactory::GetService<MainService>(), &MainService::InventoryChangedEvent,
         {this, &WorldAxisController::HandleInventoryChanged});
  Listen(_service, &ColossusService::ScheduleChangedEvent, {this, &WorldAxisController::ApplySchedule});
  Listen(_service, &ColossusService::ColossusChangedEvent, {this, &WorldAxisController::ApplyInfo});
  Listen(_clansEvents, &ClansEvents::UserClanStatusChangedEvent,
         {this, &WorldAxisController::GetAvaliableDolls});
}

void WorldAxisController::RequestFirstData() {
  GetSchedule();
  GetAvaliableDolls();
}

// Otherwise the delayed call could still ask for the schedule after the stop.
void WorldAxisController::HandleStop() { _refresh.Kill(); }

// The season

void WorldAxisController::GetSchedule() {
  AddRequestToken(_service->GetSchedule())->AddResultHandler({this, &WorldAxisController::HandleSchedule});
}

// The model is filled before SetIsInit and InitEvent, so whoever waits for them finds the battles
// in place. Listeners of ScheduleChangedEvent, raised within ApplySchedule, may dispose the
// controller, hence the check between.
void WorldAxisController::HandleSchedule(AnswerToken<ProtoGetScheduleAns>& token) {
  ApplySchedule(token.Result());
  if (!IsDisposed()) {
    SetIsInit(true);
    Events()->InitEvent();
  }
}

void WorldAxisController::ApplySchedule(const Shared<ProtoGetScheduleAns>& schedule) {
  const auto model = Model();
  const auto& season = schedule->season();
  // A negative start_time lies in the past, so the season runs, and its duration is added to get
  // the time until its end: a start of -3000 with a duration of 10000 leaves 7000 ms, or 7 s. With
  // a start of 5000 nothing is added, and the 5 s lead to the beginning.
  model->SeasonActive = schedule->has_season() && season.start_time() < 0;
  if (schedule->has_season()) {
    const double length = model->SeasonActive ? static_cast<double>(season.duration()) : 0;
    model->SeasonBacktime = CountdownOf(static_cast<double>(season.start_time()) + length);
  }

  const uint64_t ownClan = model->User()->ClanId();
  // An id of 0 means no clan. Without that test it would match events whose clan_info is unset, as
  // an unset protobuf number reads as 0.
  const bool isTakingPart = ownClan && std::ranges::any_of(schedule->events(), [ownClan](const auto& event) {
                              return event.clan_info().clan_id() == ownClan;
                            });
  const State attackState = isTakingPart ? State::NEUTRAL : State::ENEMY;
  auto& battles = model->ColossusBattles;
  // Taken before the loop, since the loop itself fills the list. While the list is empty a
  // schedule creates the battles; later ones update them in place and pass over a colossus that
  // isn't in it, so references held elsewhere still show the current battle.
  const bool isFirst = battles.empty();
  for (const Shared<ScheduleEvent>& event : ShareRecords(schedule, *schedule->mutable_events())) {
    const int64_t colossus = event->params().empty() ? 0 : event->params(0);
    const auto known = std::ranges::find(battles, colossus, &ColossusBattleData::ColossusId);
    if (!isFirst && known != battles.end()) {
      (*known)->UpdateData(event, attackState, *model);
    } else if (isFirst) {
      if (const auto battle = ColossusBattleData::Create(event, attackState, *model)) {
        battles.push_back(battle);
      } else {
        Debug::LogWarning("WorldAxisController: an event of the unknown colossus {0}", colossus);
      }
    }
  }
  // Entries are added by the filling pass alone, so later schedules need no sorting.
  if (isFirst) {
    std::ranges::stable_sort(battles, {}, &ColossusBattleData::ColossusId);
  }
  Events()->ScheduleChangedEvent();

  // The old timer goes first, so that at most one is pending. With 40 s left the next request
  // comes in 40 s, with 0.2 s left in 1 s, and with nothing left no timer is set. The event just
  // raised may have disposed the controller, and then no new timer may start.
  _refresh.Kill();
  const float left = model->SeasonBacktime ? model->SeasonBacktime->Backtime() : 0;
  if (left > 0 && !IsDisposed()) {
    _refresh =
        DelayedCall(std::max(left, LEAST_SECONDS_UNTIL_REFRESH), {this, &WorldAxisController::GetSchedule})
            .RealTime();
  }
}

void WorldAxisController::ApplyInfo(const Shared<ProtoGetColossusInfoAns>& news) {
  // News of a colossus that isn't in the list is dropped, which goes for all of it before the
  // first schedule. The event comes once, after the whole batch.
  for (const auto& info : news->info()) {
    const auto& battles = Model()->ColossusBattles;
    const auto battle = std::ranges::find(battles, info.colossus_id(), &ColossusBattleData::ColossusId);
    if (battle != battles.end()) {
      (*battle)->UpdateInfo(info);
    }
  }
  Events()->ScheduleChangedEvent();
}

void WorldAxisController::GetPartyInfo() {
  AddRequestToken(_service->GetPartyInfo())->AddResultHandler({this, &WorldAxisController::HandleParties});
}

void WorldAxisController::HandleParties(AnswerToken<ProtoGetPartyInfoAns>& token) {
  const auto model = Model();
  const auto& parties = token.Result()->parties();
  // The first squad with a slot that bears the player's user id is his. If there is none, the
  // selection is emptied rather than kept.
  const auto own = std::ranges::find_if(parties, [&](const auto& party) {
    return std::ranges::any_of(party.slots(),
                               [&](const auto& slot) { return slot.user_id() == model->User()->UserId(); });
  });
  model->SelectedParty = own == parties.end() ? WorldAxisModel::Party()
                                              : DictExt::GetPartyInfoDic(model->Dict(), own->party_id());
  Events()->PartyChangedEvent();
}

// Dolls

void WorldAxisController::GetAvaliableDolls() {
  AddRequestToken(_service->GetAvaliableDolls())->AddResultHandler({this, &WorldAxisController::HandleDolls});
}

// Builds the list anew from each answer. A doll without a row in the static tables is left out and
// can't become the selected one; of several marked as chosen, the first counts.
void WorldAxisController::HandleDolls(AnswerToken<ProtoGetAvailDollsAns>& token) {
  const auto model = Model();
  model->AvaliableDolls.clear();
  model->SelectedDoll = {};
  for (const auto& info : token.Result()->dolls()) {
    const auto doll = DictExt::GetDollInfoDic(model->Dict(), info.doll().user_id());
    if (!doll) {
      continue;
    }
    model->AvaliableDolls.push_back(doll);
    if (info.chosen() && !model->SelectedDoll) {
      model->SelectedDoll = doll;
    }
  }
}

void WorldAxisController::SelectDoll(const WorldAxisModel::Doll& doll) {
  // It counts whatever becomes of who has asked.
  _service->UserDollSelect(doll->user_info().user_id())
      ->AddResultHandler({this, &WorldAxisController::HandleDollSelected, doll});
}

void WorldAxisController::HandleDollSelected(AnswerToken<ProtoSlotsChanged>& token,
                                             const WorldAxisModel::Doll& doll) {
  // SelectDoll doesn't pass its request through AddRequestToken, so the answer may reach a
  // controller that is already disposed.
  if (IsDisposed()) {
    return;
  }
  // The selection changes on success alone, so after a refusal the old one stands until the list,
  // asked for again, brings the server's choice.
  if (token.Result()->result() < 0) {
    GetAvaliableDolls();
  } else {
    Model()->SelectedDoll = doll;
  }
}

void WorldAxisController::HandleInventoryChanged(const Shared<ProtoInventoryChangedEvt>& news) {
  // A doll id of 0 means that the change concerns no doll. The places are rewritten as slot
  // changes, the form that DollItemsChangedEvent carries; a place without an artifact becomes a
  // change with just a slot id, which stands for an emptied slot.
  if (news->doll_id()) {
    const auto changes = std::make_shared<ProtoStackableChangesAns>();
    for (const auto& place : news->artifacts()) {
      auto& change = *changes->add_changes();
      change.set_slot_id(place.slot_id());
      if (place.has_artifact()) {
        *change.mutable_artifact() = place.artifact();
      }
    }
    Events()->DollItemsChangedEvent(news->doll_id(), changes);
  }
}

void WorldAxisController::FromGolemToDoll(uint64_t artifactId) {
  const auto model = Model();
  // The doll is tested first, so no id is noted without a request being sent. A repeated press
  // finds the id in the set, insert reports false, and nothing is sent. The doll's id goes along
  // to the handler because the player may be dressing another one when the answer comes.
  if (model->DressedDollId && _onTheirWay.insert(artifactId).second) {
    AddRequestToken(_service->FromGolemToDoll(artifactId, model->DressedDollId, model->SelectedSlotId))
        ->AddResultHandler({this, &WorldAxisController::HandleDressed, artifactId, model->DressedDollId});
  }
}

void WorldAxisController::HandleDressed(ChangesToken& token, uint64_t artifactId, uint64_t dollId) {
  // Released before the code is looked at, so a refused item can be tried again.
  _onTheirWay.erase(artifactId);
  const auto answer = token.Result();
  if (IsMoveRefused(answer->error_code())) {
    return;
  }
  // First it leaves the golem, which the server tells only later: an item is in one place.
  const auto golem = Golem();
  if (const auto item = golem ? golem->Model()->GetArtifactById(artifactId) : Ref<ArtifactData>()) {
    golem->ParseSlotChanges({{item->SlotId(), {}, {}}});
  }
  Events()->DollItemsChangedEvent(dollId, answer);
}

void WorldAxisController::FromDollToGolem(uint64_t artifactId, uint32_t fromSlotId) {
  if (_onTheirWay.insert(artifactId).second) {
    // DressedDollId is read now and handed over by value, as it may change while the routine
    // waits.
    Routine::Start(TakeOff(artifactId, Model()->DressedDollId, fromSlotId));
  }
}

Task<> WorldAxisController::TakeOff(uint64_t artifactId, uint64_t dollId, uint32_t fromSlotId) {
  // Way refers to a member of the controller, so the controller must outlive it. Locals are
  // destroyed in reverse order: first way erases the id, then alive lets go.
  const Ref<WorldAxisController> alive(this);
  // Its destructor releases the id on each way out, early returns included.
  struct Way {
    ~Way() { all.erase(id); }
    std::set<uint64_t>& all;
    uint64_t id;
  };
  const Way way{_onTheirWay, artifactId};
  const auto golem = Golem();
  if (!golem) {
    co_return;
  }
  const int32_t slotId = co_await golem->MiddlewareActions()->ResolveEmptySlots(1, InvetoryScope::CHEST);
  // A negative place means that none was found. Either controller may have been disposed during
  // the wait, so both are tested before the request is sent.
  if (slotId < 0 || IsDisposed() || golem->IsDisposed()) {
    co_return;
  }
  const bool isThere = co_await golem->Receive(
      slotId, _service->FromDollToGolem(artifactId, static_cast<uint32_t>(slotId)), IsMoveRefused);
  if (isThere && !IsDisposed()) {
    const auto changes = std::make_shared<ProtoStackableChangesAns>();
    // A slot id without an artifact reports the place on the doll as empty.
    changes->add_changes()->set_slot_id(fromSlotId);
    Events()->DollItemsChangedEvent(dollId, changes);
  }
}

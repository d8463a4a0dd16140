/*
 * Keeps the model of the own clan's war in step with the server and sends what the clan orders.
 * Answers and pushed news both write into the model, and most of them then publish an event for
 * the views. A paid order goes one way: CanPay checks the treasury, the payer awaits the service's
 * request, and a handler stops on a refusal or announces the success on the clans' bus. The
 * handlers of war orders get the war bound to them, because the model may have dropped it before
 * the answer comes.
 */
#include "clans/wars/ClanWarsController.h"

#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/bus/ClansScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ClanErrors.h"
#include "net/PlayerNotices.h"
#include "net/services/ClanWarsService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/ModClanWar.pb.h"
#include "session/managers/ClansManager.h"

using protocol::ProtoDefaultAns;
using protocol::ResourceSet;
using protocol::clanWar::ClanWarInfo;
using protocol::clanWar::ProtoAcceleratePreparationAns;
using protocol::clanWar::ProtoDeclarateWarAns;
using protocol::clanWar::ProtoGetActiveWarInfoAns;
using protocol::clanWar::ProtoGetCurrentSeasonInfoAns;

namespace {

// Billing errors are tried first, then those of clan wars, where the flag chooses the wording for
// a blitz war. True tells the caller to stop.
bool IsRefused(int32_t errorCode, bool isBlitzWar = false) {
  return ExpectedErrorsHandler::HandleErrorChain(errorCode, ExpectedClanBillingErrors(),
                                                 ExpectedClanWarErrors(isBlitzWar));
}

void Tell(BusEvent<ClansScope::ClanWarsEventArgs>& event, const Shared<ClanWarInfo>& war) {
  event.Publish([&](auto& args) {
    // These pointers share ownership with the whole war, so a listener can keep one clan's info
    // after the war has left the model. Nothing is copied.
    args.Attacker = Shared<protocol::ClanInfo>(war, war->mutable_attacker_info());
    args.Defender = Shared<protocol::ClanInfo>(war, war->mutable_defender_info());
  });
}

}  // namespace

ClanWarsController::ClanWarsController(Ref<ClanWarsModel> model, Ref<ClanWarsEvents> events,
                                       Ref<ClansManager> clans)
    : AbstractController(std::move(model), std::move(events)),
      _clans(std::move(clans)),
      _service(ServiceFactory::GetService<ClanWarsService>()) {}

void ClanWarsController::HandleRun() {
  using Self = ClanWarsController;
  // Remembered before the listeners are set, so that HandleClanChanged has a clan to compare with.
  _clanId = _clans->OwnClanId();
  Listen(_service, &ClanWarsService::WarStateChanged, {this, &Self::HandleWarStateChanged});
  Listen(_service, &ClanWarsService::NewWarDeclaredEvent, {this, &Self::HandleNewWarDeclared});
  Listen(_service, &ClanWarsService::ClanWarCompletedEvent, {this, &Self::HandleWarCompleted});
  Listen(_service, &ClanWarsService::SeasonStartedEvent, {this, &Self::HandleSeasonStarted});
  Listen(_clans->Events(), &ClansEvents::InitEvent, {this, &Self::HandleClanChanged});
  Listen(_clans->Events(), &ClansEvents::UserClanStatusChangedEvent, {this, &Self::HandleClanChanged});
}

// The two requests don't wait for each other. The answer about the war completes the init, so the
// season may still be missing after it.
void ClanWarsController::RequestFirstData() {
  RequestUpdateActiveWar();
  RequestSeason();
}

// What there is

void ClanWarsController::RequestUpdateActiveWar() {
  AddRequestToken(_service->GetActiveWarInfo())
      ->AddResultHandler({this, &ClanWarsController::HandleActiveWar});
}

void ClanWarsController::RequestSeason() {
  AddRequestToken(_service->GetCurrentSeasonInfo())
      ->AddResultHandler({this, &ClanWarsController::HandleSeason});
}

void ClanWarsController::HandleActiveWar(AnswerToken<ProtoGetActiveWarInfoAns>& token) {
  const auto answer = token.Result();
  // The war is a part of the answer and keeps the whole of it alive. An empty pointer means that
  // the clan has no war.
  Model()->UpdateActiveWar(answer->has_war_info()
                               ? Shared<ClanWarsModel::ActiveWar>(answer, answer->mutable_war_info())
                               : Shared<ClanWarsModel::ActiveWar>());
  // Taken before the init is completed, so that the event below is published without going back to
  // the controller for it.
  const auto events = Events();
  CompleteInit();
  events->WarStateChangedEvent();
}

void ClanWarsController::HandleSeason(AnswerToken<ProtoGetCurrentSeasonInfoAns>& token) {
  Model()->PopulateSeasonInfo(*token.Result());
  Events()->SeasonChangedEvent();
}

// News

void ClanWarsController::HandleWarStateChanged(
    const Shared<protocol::clanWar::ProtoWarStateChangedEvt>& news) {
  // The news holds a change of state, not a whole war. With no war to apply it to, the whole is
  // asked for, and HandleActiveWar publishes the event when the answer comes.
  if (!Model()->TryGetActiveWar()) {
    RequestUpdateActiveWar();
    return;
  }
  Model()->UpdateWarState(*news);
  // Both states end the war. It is dropped after the update and before the event, so listeners
  // already find no war; the treasury is asked for again because its contents may have changed.
  if (news->new_state() == protocol::clanWar::WAR_STATE_FINISHED ||
      news->new_state() == protocol::clanWar::WAR_STATE_PAYED_OFF) {
    Model()->UpdateActiveWar({});
    _clans->UpdateTreasury();
  }
  Events()->WarStateChangedEvent();
}

void ClanWarsController::HandleNewWarDeclared(const Shared<protocol::clanWar::ProtoNewWarDeclaredEvt>& news) {
  // The news brings the bare war info, while the model keeps an ActiveWar, so a copy is wrapped in
  // a new one.
  const auto war = std::make_shared<ClanWarsModel::ActiveWar>();
  *war->mutable_war_info() = news->war_info();
  Model()->UpdateActiveWar(war);
}

void ClanWarsController::HandleWarCompleted() {
  Model()->UpdateActiveWar({});
  Events()->WarStateChangedEvent();
}

void ClanWarsController::HandleSeasonStarted(const Shared<protocol::clanWar::ProtoSeasonStartedEvt>& news) {
  Model()->HandleSeasonStarted(news->season_info());
  Events()->SeasonChangedEvent();
}

// Both clan events come here, also when the clan is still the same. The exchange stores the new id
// and returns the old: going from clan 7 to clan 9 compares 7 with 9 and clears the war, while 9
// with 9 does nothing. Views are told at once that the war is gone, and once more when the answer
// for the new clan arrives.
void ClanWarsController::HandleClanChanged() {
  // The war stays with the clan that the player has left.
  if (std::exchange(_clanId, _clans->OwnClanId()) != _clans->OwnClanId()) {
    Model()->UpdateActiveWar({});
    Events()->WarStateChangedEvent();
    RequestUpdateActiveWar();
  }
}

// What the clan does

Ref<BalancePayer> ClanWarsController::Payer() const { return _clans->Payer(); }

// A payment under way is refused silently and first, so a second click brings no message about
// money.
bool ClanWarsController::CanPay(const ResourceSet& price) const {
  if (Payer()->IsPaying()) {
    return false;
  }
  const auto money = Money::FromResourceSet(price);
  const bool canPay = Payer()->CanPay(money);
  if (!canPay) {
    Payer()->Refuse(money);
  }
  return canPay;
}

// The id and name are bound to the handler, as the announcement needs them later.
void ClanWarsController::DeclareWar(uint64_t clanId, const ResourceSet& price, const std::string& clanName) {
  if (CanPay(price)) {
    Payer()
        ->Await(_service->DeclareWar(clanId))
        ->AddResultHandler({this, &ClanWarsController::HandleWarDeclared, clanId, clanName});
  }
}

void ClanWarsController::HandleWarDeclared(AnswerToken<ProtoDeclarateWarAns>& token, uint64_t clanId,
                                           const std::string& clanName) {
  // A disposed controller stops here before the error is looked at, since the model and events are
  // used below.
  if (IsDisposed() || IsRefused(token.Result()->error_code())) {
    return;
  }
  const auto clan = Model()->User()->ClanData;
  // The office hears it first, where the history marks its rows; then the bus tells the rest of
  // the game. The model isn't touched here: the war itself comes through HandleNewWarDeclared.
  Events()->ClanWarDeclaredEvent();
  EventBus::Instance().ClansScope->WarDeclaredEvent.Publish([&](auto& args) {
    args.Attacker = clan ? clan->ClanInfo() : Shared<protocol::ClanInfo>();
    args.DefenderClanId = clanId;
    args.DefenderName = clanName;
  });
}

void ClanWarsController::PayOff() {
  // A copy of the pointer, kept for the answer: news of the state PAYED_OFF may clear the model's
  // war before HandlePaidOff runs.
  const War war = Model()->WarInfo();
  if (war && CanPay(war->payoff_cost())) {
    Payer()
        ->Await(_service->PayOff(war->war_id()))
        ->AddResultHandler({this, &ClanWarsController::HandlePaidOff, war});
  }
}

void ClanWarsController::HandlePaidOff(AnswerToken<ProtoDefaultAns>& token, const War& war) {
  if (!IsRefused(token.Result()->error_code(), war->blitz_mode_war())) {
    Tell(EventBus::Instance().ClansScope->WarPayoffEvent, war);
  }
}

void ClanWarsController::AccelerateWarPreparation() {
  // Asked before the price, so that the player learns the reason from a toast instead of being
  // sent to deposit money for nothing.
  if (!Model()->CanAccelerate()) {
    PlayerNotices::Get().ShowToast(ToastTheme::Info,
                                   GameLocalization::GetValue("CLANS/CLAN_WARS/ACCELERATION_DISABLED"));
    return;
  }
  const War war = Model()->WarInfo();
  const auto season = Model()->CurrenSeasonLeagueDic();
  // Checks of the war and season come before CanPay, which would read the price through the
  // season.
  if (war && season && CanPay(season->war_speedup_cost())) {
    Payer()
        ->Await(_service->AcceleratePreparation(war->war_id()))
        ->AddResultHandler({this, &ClanWarsController::HandleAccelerated, war});
  }
}

void ClanWarsController::HandleAccelerated(AnswerToken<ProtoAcceleratePreparationAns>& token,
                                           const War& war) {
  const auto& answer = *token.Result();
  if (IsDisposed() || IsRefused(answer.error_code(), war->blitz_mode_war())) {
    return;
  }
  // The answer counts in thousandths of the unit used here; the cast to float keeps the fraction,
  // so 1500 becomes 1.5 and not 1.
  Model()->AccelerationCooldown = Make<BackTime>(static_cast<float>(answer.acceleration_cooldown()) / 1000);
  Tell(EventBus::Instance().ClansScope->WarPrepareSpeedupEvent, war);
}

// CanAccelerate isn't asked here, which fits the defender's view: it leaves this button working
// when a new acceleration is blocked.
void ClanWarsController::CancelAcceleration() {
  const War war = Model()->WarInfo();
  const auto season = Model()->CurrenSeasonLeagueDic();
  if (war && season && CanPay(season->war_cancel_speedup_cost())) {
    Payer()
        ->Await(_service->CancelAcceleration(war->war_id()))
        ->AddResultHandler({this, &ClanWarsController::HandleAccelerationCancelled, war});
  }
}

// The cooldown that HandleAccelerated has set in the model is left alone.
void ClanWarsController::HandleAccelerationCancelled(AnswerToken<ProtoDefaultAns>& token, const War& war) {
  if (!IsRefused(token.Result()->error_code(), war->blitz_mode_war())) {
    Tell(EventBus::Instance().ClansScope->WarPrepareCancelSpeedupEvent, war);
  }
}

// The golem

void ClanWarsController::TakeOutGolem(const ResourceSet& price) {
  // The price serves for the check of the treasury; the request itself doesn't carry it.
  if (CanPay(price)) {
    Payer()
        ->Await(_service->TakeOutGolem())
        ->AddResultHandler({this, &ClanWarsController::HandleGolemTakenOut});
  }
}
void ClanWarsController::HandleGolemTakenOut(AnswerToken<ProtoDefaultAns>& token) {
  if (!IsRefused(token.Result()->error_code())) {
    EventBus::Instance().ClansScope->TakeGolemOutEvent.Publish();
  }
}

void ClanWarsController::RepairGolem(const ResourceSet& price) {
  if (CanPay(price)) {
    Payer()
        ->Await(_service->RepairGolem())
        ->AddResultHandler({this, &ClanWarsController::HandleGolemRepaired});
  }
}
void ClanWarsController::HandleGolemRepaired(AnswerToken<ProtoDefaultAns>& token) {
  // The result is dropped on purpose: the call is made so that an error is handled, and a success
  // has nothing to announce here.
  IsRefused(token.Result()->error_code());
}

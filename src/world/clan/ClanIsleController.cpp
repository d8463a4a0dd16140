/*
 * Keeps a clan's isle in step with the server and sends out orders for its buildings and the
 * clan's debt. Requested information goes into the model and from there to the clan's data, the
 * user cache and, for the own clan, the clans' model. Between requests, news about buildings and
 * the golem changes single values and raises events for the views. The answer to a building order
 * doesn't change the building: its new timer or level comes with the news. Orders that cost
 * something are held back while the clan's payer is busy.
 */
#include "world/clan/ClanIsleController.h"

#include "data/caches/CacheManager.h"
#include "data/clans/ClanData.h"
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "framework/bus/ClansScope.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ClanErrors.h"
#include "net/services/ClanIsleService.h"
#include "net/services/ClansService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ModClanIsle.pb.h"
#include "protocol/ModClans.pb.h"
#include "session/clans/ClansModel.h"
#include "session/isles/BaseBuildingData.h"
#include "session/isles/WorldModel.h"
#include "session/managers/ClansManager.h"
#include "session/managers/WorldManager.h"
#include "world/clan/ClanIsle.h"

using namespace protocol::clanIsle;
using ExpectedErrorsHandler::HandleErrorChain;
using protocol::consts::ClanBuildingTypes;

namespace world {

namespace {

constexpr float SECONDS_UNTIL_FIRST_ZIGGURAT_IS_SHOWN = 1;
constexpr uint32_t ISLE_INFO_FLAGS =
    ProtoGetIsleInfoCmd::NEED_BACK_CLAN_ISLE_INFO | ProtoGetIsleInfoCmd::NEED_CLAN_HEAD_USER_INFO;

/// False if the treasury can't pay, which the player has been told, or is paying just now.
bool CanPay(const Ref<ClansManager>& clans, const protocol::ResourceSet& price) {
  // A payment under way refuses the order without a message, before the treasury is looked at.
  if (const auto payer = clans->Payer(); payer && payer->IsPaying()) {
    return false;
  }
  const auto treasury = clans->Treasury();
  // A treasury that isn't known yet is checked as an empty one.
  return ExpectedClanBillingErrors::Check(
      treasury && treasury->Money() ? *treasury->Money() : protocol::ResourceSet(), price);
}

template <class Token>
Ref<Token> Pay(const Ref<ClansManager>& clans, Ref<Token> token) {
  // The request has already been made when it gets here. The payer is given it to wait for, and
  // the same token is returned so that the caller can add its handler; without a payer the request
  // goes on all the same.
  if (const auto payer = clans->Payer()) {
    payer->Await(token);
  }
  return token;
}

}  // namespace

ClanIsleController::ClanIsleController(Ref<ClanIsleModel> model, Ref<ClanIsleEvents> events)
    : BaseIsleController(std::move(model), std::move(events)),
      _clanIsleService(ServiceFactory::GetService<ClanIsleService>()),
      _golemRecovery(Make<BackTime::DelayedCall>(this, &ClanIsleController::HandleGolemRecovered)) {}

ClanIsleController::~ClanIsleController() = default;

void ClanIsleController::HandleRun() {
  BaseIsleController::HandleRun();
  using Controller = ClanIsleController;
  const auto& service = _clanIsleService;
  // The news isn't bound to this isle, so the handlers sort it out: those for buildings go by
  // IsCurrent(), the one for the golem compares the clan's id, and the one for the leader does
  // both.
  Listen(service, &ClanIsleService::GolemStateChangedEvent, {this, &Controller::HandleGolemStateChanged});
  Listen(service, &ClanIsleService::BuildingStartedEvent, {this, &Controller::HandleBuildingStarted});
  Listen(service, &ClanIsleService::BuildingAcceleratedEvent, {this, &Controller::HandleBuildingAccelerated});
  Listen(service, &ClanIsleService::BuildingCanceledEvent, {this, &Controller::HandleBuildingCanceled});
  Listen(service, &ClanIsleService::BuildingFinishedEvent, {this, &Controller::HandleBuildingFinished});
  Listen(ServiceFactory::GetService<ClansService>(), &ClansService::ClanLeaderChangedEvent,
         {this, &Controller::HandleLeaderChanged});
  Listen(Clans()->Events(), &ClansEvents::UserClanStatusChangedEvent,
         {this, &Controller::HandleOwnClanChanged});
}

// A flight still pending from HandleBuildingFinished() would otherwise bring the player back to an
// isle already left.
void ClanIsleController::HandleStop() { _reload.Kill(); }

void ClanIsleController::HandleLoggedInAgain() {
  // What was told meanwhile has been lost; or what a neighbour was asked.
  if (IsCurrent() || !Model()->IsleInformation()) {
    RequestInformation();
  }
}

void ClanIsleController::Dispose() {
  // The timer goes first, so that it can't raise an event through a controller that is being taken
  // down.
  _golemRecovery->Dispose();
  BaseIsleController::Dispose();
}

Ref<ClansManager> ClanIsleController::Clans() const { return Model()->Game()->Get<ClansManager>(); }

bool ClanIsleController::IsCurrent() const {
  // The model may be gone, and so may the world, before one is entered or after it is left; each
  // of these counts as not current.
  const auto world = Model() ? Model()->Game()->Get<WorldManager>() : Ref<WorldManager>();
  const auto isle = world && world->Model() ? As<ClanIsle>(world->Model()->CurrentIsle()) : Ref<ClanIsle>();
  // Comparing models instead of clan ids tells this isle from another object made for the same
  // clan.
  return isle && isle->Model() == Model();
}

// What the server tells of the isle

void ClanIsleController::SetIsleInformation(Shared<ClanIsleModel::Information> information) {
  // The model comes first because Renew() and WaitForGolem() read from it, and the event last, so
  // that listeners find the clan, its head and the golem's timer already renewed.
  const auto model = Model();
  model->SetIsleInformation(information);
  Renew(information);
  WaitForGolem();
  Events()->IsleInformationChangedEvent();
}

void ClanIsleController::Renew(const Shared<ClanIsleModel::Information>& information) {
  const auto model = Model();
  const auto clan = model->ClanData();
  // The part shares ownership with the whole message, so the message lives for as long as the
  // clan's data keeps the part.
  clan->SetClanInfo({information, information->mutable_clan_info()}, model->Dictionaries());
  const auto caches = model->Game()->Get<CacheManager>();
  // An answer without the head or the golem leaves the one known before in place.
  if (caches && information->has_clan_owner_info()) {
    clan->HeadUser = caches->UsersBasic()->GetData({information, information->mutable_clan_owner_info()});
  }
  if (caches && information->has_golem_info()) {
    clan->Golem = caches->UsersBasic()->GetData({information, information->mutable_golem_info()});
  }
  // What its ziggurat holds, and who guards it, the rest of the game reads there.
  if (model->IsOwn()) {
    Clans()->Model()->SetOwnClanIsleInfo(information);
  }
}

void ClanIsleController::RequestIsle(const IsleToken::Handler& handler) {
  // Both callers ask for the same thing and differ in the handler: HandleIsleAnew() replaces the
  // model's information, while HandleClan() keeps it and renews only what belongs to the clan and
  // the golem.
  AddRequestToken(_clanIsleService->GetClanIsleInfo(Model()->Id(), ISLE_INFO_FLAGS))
      ->AddResultHandler(handler);
}

void ClanIsleController::RequestInformation() { RequestIsle({this, &ClanIsleController::HandleIsleAnew}); }

void ClanIsleController::HandleIsleAnew(IsleToken& token) {
  const Shared<ProtoGetIsleInfoAns> answer = token.Result();
  // After an error, or without the isle's part, the model stays as it was and no event is raised.
  if (answer->error_code() >= 0 && answer->has_clan_isle_info()) {
    SetIsleInformation({answer, answer->mutable_clan_isle_info()});
  }
}

void ClanIsleController::RequestClan() { RequestIsle({this, &ClanIsleController::HandleClan}); }

void ClanIsleController::HandleClan(IsleToken& token) {
  const Shared<ProtoGetIsleInfoAns> answer = token.Result();
  // The answer is merged into information the model already has, so without any there is nothing
  // to renew.
  const auto present = Model()->IsleInformation();
  if (answer->error_code() < 0 || !answer->has_clan_isle_info() || !present) {
    Debug::Log("WorldController: GetClanIsleInfoServiceHandler error: {0}", answer->error_code());
    return;
  }
  // The model keeps its present information object and takes over only the golem's part of the
  // answer. The clan's data is renewed in full, but IsleInformationChangedEvent isn't raised here.
  const Shared<ClanIsleModel::Information> information(answer, answer->mutable_clan_isle_info());
  *present->mutable_golem_info() = information->golem_info();
  Renew(information);
}

void ClanIsleController::RequestClanIsle() {
  Model()->Game()->Get<WorldManager>()->GoToClanIsleById(Model()->Id());
}

void ClanIsleController::HandleLeaderChanged(const Shared<protocol::clans::ProtoClanLeaderChangedEvt>& news) {
  if (news->clan_id() == Model()->Id() && IsCurrent()) {
    RequestInformation();
  }
}

void ClanIsleController::HandleOwnClanChanged() {
  // The event covers any change of the player's clan status, and only a new title calls for a
  // request. Its answer goes to both this model and the clans' model, so the titles agree again
  // and the same change isn't asked for twice.
  const auto own = Model()->IsOwn() && IsCurrent() ? Clans()->Model()->TryGetOwnClanIsleInfo() : nullptr;
  if (own && own->clan_info().title() != Model()->IsleInformation()->clan_info().title()) {
    RequestInformation();
  }
}

// Buildings

void ClanIsleController::StartBuild(uint32_t buildingType) {
  const auto building = Model()->GetBuilding(buildingType);
  // A building without a price is checked against an empty set, and an unknown building ends the
  // order silently.
  const auto price = building ? building->BuildPrice() : nullptr;
  if (!building || !CanPay(Clans(), price ? *price : protocol::ResourceSet())) {
    return;
  }
  const auto type = static_cast<ClanBuildingTypes>(buildingType);
  // The building travels with the handler, because the event published on success needs it.
  AddRequestToken(Pay(Clans(), _clanIsleService->StartClanBuild(type)))
      ->AddResultHandler({this, &ClanIsleController::HandleStartAnswer, building});
}

void ClanIsleController::HandleStartAnswer(AnswerToken<ProtoStartBuildingAns>& token,
                                           const Ref<BaseBuildingData>& building) {
  // Building errors are tried before billing errors; once one of them has dealt with the code, the
  // start isn't announced.
  if (HandleErrorChain(token.Result()->error_code(), ExpectedClanBuildingErrors(),
                       ExpectedClanBillingErrors())) {
    return;
  }
  Debug::Log("ClanIsleController: StartBuildingServiceHandler");
  EventBus::Instance().ClansScope->StartClanBuildEvent.Publish([&](auto& args) {
    args.ClanData = Model()->ClanData();
    args.ClanBuildingData = building;
  });
}

void ClanIsleController::AccelerateBuild(uint32_t buildingType) {
  const auto payer = Clans()->Payer();
  const auto building = Model()->GetBuilding(buildingType);
  // Tested again here, since the work may have ended while the confirmation was open. Unlike in
  // StartBuild(), the treasury isn't compared with a price; a shortage comes back as a billing
  // error in the answer.
  if (!building || !building->IsUpgrading() || (payer && payer->IsPaying())) {
    return;
  }
  const auto type = static_cast<ClanBuildingTypes>(buildingType);
  AddRequestToken(Pay(Clans(), _clanIsleService->AccelerateClanBuilding(type)))
      ->AddResultHandler({this, &ClanIsleController::HandleAccelerateAnswer});
}

void ClanIsleController::HandleAccelerateAnswer(AnswerToken<ProtoAccelerateBuildingAns>& token) {
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedClanBillingErrors())) {
    Debug::Log("ClanIsleController: AccelerateBuildServiceHandler");
  }
}

void ClanIsleController::CancelBuild(uint32_t buildingType) {
  // Nothing is paid for this, so the payer isn't involved.
  AddRequestToken(_clanIsleService->CancelClanBuilding(static_cast<ClanBuildingTypes>(buildingType)))
      ->AddResultHandler({this, &ClanIsleController::HandleCancelAnswer});
}

void ClanIsleController::HandleCancelAnswer(AnswerToken<protocol::ProtoDefaultAns>&) {
  // The timer is cleared by HandleBuildingCanceled(), not by this answer.
  Debug::Log("ClanIsleController: CancelBuildServiceHandler");
}

void ClanIsleController::RepayCreditDebt() {
  const auto clans = Clans();
  if (CanPay(clans, clans->CreditDebt())) {
    // What is paid counts, also if the player has flown away by then.
    Pay(clans, ServiceFactory::GetService<ClansService>()->RepayCreditDebt())
        ->AddResultHandler({this, &ClanIsleController::HandleDebtRepaid, clans});
  }
}

void ClanIsleController::HandleDebtRepaid(AnswerToken<protocol::ProtoDefaultAns>& token,
                                          const Ref<ClansManager>& clans) {
  if (HandleErrorChain(token.Result()->error_code(), ExpectedClanBillingErrors())) {
    return;
  }
  // The manager comes as an argument because the model may be gone by now. The debt is forgotten
  // in any case, and the isle's flag and views are touched only if the model is still there.
  clans->ForgetCreditDebt();
  if (Model()) {
    Model()->ClanData()->ClearTreasuryFlag(protocol::consts::BLOCKED_BY_CREDIT_DEBT);
    Events()->IsleInformationChangedEvent();
  }
}

Ref<BaseBuildingData> ClanIsleController::BuildingOf(uint32_t type) const {
  // Building news is read for its type alone, so it is taken to be about the isle the player is
  // on. Other isles get an empty result and ignore it.
  return IsCurrent() ? Model()->GetBuilding(type) : Ref<BaseBuildingData>();
}

void ClanIsleController::SetTimer(uint32_t type, uint64_t milliseconds) {
  // Serves the news of a start, an acceleration and a cancellation alike: the first two bring the
  // remaining time, the last one passes 0.
  if (const auto building = BuildingOf(type)) {
    building->SetUpgradeTimer(milliseconds);
    Events()->BuildingStateChangedEvent(type);
  }
}

void ClanIsleController::HandleBuildingStarted(const Shared<ProtoBuildingStartedEvt>& news) {
  SetTimer(news->building_type(), news->remain_time());
}

void ClanIsleController::HandleBuildingAccelerated(const Shared<ProtoBuildingAcceleratedEvt>& news) {
  SetTimer(news->building_type(), news->remain_time());
}

void ClanIsleController::HandleBuildingCanceled(const Shared<ProtoBuildingCanceledEvt>& news) {
  SetTimer(news->building_type(), 0);
}

void ClanIsleController::HandleBuildingFinished(const Shared<ProtoBuildingFinishedEvt>& news) {
  const uint32_t type = news->building_type();
  const auto building = BuildingOf(type);
  if (!building) {
    return;
  }
  // Level and timer are both set before the event, so no listener sees the new level with the old
  // work still running.
  building->SetLevel(news->new_level());
  building->SetUpgradeTimer(0);
  Events()->BuildingStateChangedEvent(type);
  // A listener may have disposed the isle during the event, so the model is tested once more.
  if (!Model()) {
    return;
  }
  // Only the first ziggurat, reaching level 1, makes the player enter the isle anew after 1
  // second; a rise from 1 to 2 skips this. Ending an earlier delay keeps two flights from being
  // queued.
  if (type == protocol::consts::BUILDING_ZIGGURAT && news->new_level() == 1) {
    _reload.Kill();
    _reload = DelayedCall(SECONDS_UNTIL_FIRST_ZIGGURAT_IS_SHOWN, {this, &ClanIsleController::RequestClanIsle})
                  .RealTime();
  }
  // Runs for every finished building, the first ziggurat included, to renew the clan's data
  // without replacing the isle's information.
  RequestClan();
}

// The golem

void ClanIsleController::HandleGolemStateChanged(const Shared<ProtoGolemStateChangedEvt>& news) {
  // The news names its clan, so the golem is kept up to date even when the isle isn't the current
  // one.
  if (news->clan_id() == Model()->Id()) {
    Model()->SetGolemRecoveryBacktime(news->backtimer());
    WaitForGolem();
    Events()->GolemStateChangedEvent();
  }
}

void ClanIsleController::WaitForGolem() {
  // Called each time the recovery time may have changed. Cancelling matters as much as setting,
  // since an old delay would otherwise announce the end of a shield that is already gone.
  if (Model()->GolemHasShield()) {
    _golemRecovery->SetDelay(Model()->GolemRecoveryBacktime());
  } else {
    _golemRecovery->Cancel();
  }
}

// The shield runs out by the clock, without news from the server. The model isn't changed here;
// the event makes listeners read the golem's state again.
void ClanIsleController::HandleGolemRecovered() { Events()->GolemStateChangedEvent(); }

}  // namespace world

/*
 * Turns the portal service's answers and pushes into model state and then into events, with the
 * model always filled before the event that announces it. Requests carry a token whose handler
 * first lets HandleErrorChain deal with a refusal and then stores the message. Pushes are listened
 * to from HandleRun on and skip that check. HandlePortalInfo is the hub: it completes the init on
 * the first answer and on later ones works out what has changed meanwhile, renewing the
 * subscription if one is wanted.
 */
#include "competition/portals/PortalsController.h"

#include "competition/portals/PortalCombat.h"
#include "data/cost/Payer.h"
#include "data/tables/DictExt.h"
#include "engine/text/Format.h"
#include "framework/app/IGame.h"
#include "framework/Debug.h"
#include "framework/text/TimeUtils.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "protocol/Common.pb.h"
#include "protocol/ModPortal.pb.h"
#include "session/user/UserManager.h"

using namespace protocol::portal;
using ExpectedErrorsHandler::HandleErrorChain;

namespace {

/// What an answer or a push carries; none if it lacks it.
Shared<PortalInfo> InfoOf(const Shared<ProtoGetPortalInfoAns>& answer) {
  // A portal id of 0 stands for no portal. The two-argument Shared points into the answer and
  // shares its ownership, so the nested message lives on without a copy.
  return answer->info().portal_id() ? Shared<PortalInfo>(answer, answer->mutable_info())
                                    : Shared<PortalInfo>();
}
template <class Message>
auto UserOf(const Shared<Message>& message) {
  return message->has_user_info() ? Shared<PortalUserInfo>(message, message->mutable_user_info())
                                  : Shared<PortalUserInfo>();
}

}  // namespace

PortalsController::PortalsController(Ref<PortalsModel> model, Ref<PortalsEvents> events,
                                     Ref<::PortalsService> service)
    : AbstractController(std::move(model), std::move(events)), _service(std::move(service)) {}
PortalsController::~PortalsController() = default;

void PortalsController::HandleRun() {
  using Self = PortalsController;
  using Service = ::PortalsService;
  Listen(_service, &Service::OnProtoPortalDoneEvt, {this, &Self::HandleDone});
  Listen(_service, &Service::OnProtoPortalStartedEvt, {this, &Self::HandleStarted});
  Listen(_service, &Service::OnProtoPortalUserInfoChangedEvt, {this, &Self::HandleUserInfoChanged});
  Listen(_service, &Service::OnProtoPortalStageInfoChangedEvt, {this, &Self::HandleStageChanged});
  Listen(_service, &Service::OnProtoPortalMonsterInfoChangedEvt, {this, &Self::HandleMonsterChanged});
}

// The portal

void PortalsController::GetPortalInfo() {
  AddRequestToken(_service->GetPortalInfo())->AddResultHandler({this, &PortalsController::HandlePortalInfo});
}

void PortalsController::HandlePortalInfo(AnswerToken<ProtoGetPortalInfoAns>& token) {
  // Listeners may let go of the controller while an event runs. This reference keeps it alive to
  // the end of the method, and events and model are held for the same reason.
  const Ref<Object> alive(this);
  const auto events = Events();
  const auto model = Model();
  const auto& answer = token.Result();
  // A refused request counts as no portal: the model is emptied below just as by an answer without
  // one.
  const bool isRefused = HandleErrorChain(answer->error_code(), ExpectedPortalCommonErrors());
  // Both must be read before SetPortalInfo, which drops the player's info when the portal differs
  // and would hide what was there before.
  const auto before = model->PortalInfo();
  const bool wasRegistered = model->IsRegistered();
  const auto now = isRefused ? Shared<PortalInfo>() : InfoOf(answer);
  model->SetPortalInfo(now);
  if (now) {
    // The player's info comes first, because UpdateMonster takes the drop chance from it.
    model->SetUserInfo(UserOf(answer));
    model->UpdateMonster();
    UpdateEntryPointBackTime();
  }
  // The first answer only completes the init, even when it is a refusal or brings no portal; the
  // comparisons below are for later ones.
  if (!IsInit()) {
    // From here on a missing portal counts as id 0: going from 7 to none compares 7 with 0 and
    // tells of a change, while none to none compares 0 with 0 and falls through.
    CompleteInit();
  } else if ((before ? before->portal_id() : 0) != (now ? now->portal_id() : 0)) {
    events->PortalStateChangedEvent();
  } else if (model->IsRegistered() && !wasRegistered) {
    // The answer that said so was lost.
    events->UserRegisteredEvent();
  } else if (model->IsRegistered()) {
    events->UserInfoChangedEvent();
    // A listener may have disposed the controller just now, hence the check. Subscribe also asks
    // for the stage, so the other branch does so only for those who have a stage but no
    // subscription.
    if (!IsDisposed() && _isSubscribed) {
      Subscribe();
    } else if (!IsDisposed() && model->PortalStageInfo()) {
      GetStageInfo();
    }
  }
  if (now) {
    // Comes last, so that listeners find the portal, the player and the monster all renewed. It is
    // raised on each answer with a portal, not only on a change.
    events->PortalInfoReceivedEvent();
  }
}

void PortalsController::UpdateEntryPointBackTime() {
  const int64_t end = DictExt::GetLongParameter(Model()->Dict(), "entry_point_backtimer");
  const int64_t now = TimeUtils::UnixTimestampMilliseconds();
  // The table holds the end as Unix time in milliseconds. With an end 5000 ahead the result is
  // 5000; one in the past gives 0, as a negative difference would turn into a huge number in the
  // unsigned cast.
  Model()->SetEntryPointBackTime(end > now ? static_cast<uint64_t>(end - now) : 0);
}

void PortalsController::HandleStarted(const Shared<ProtoPortalStartedEvt>& news) {
  // The player registers anew for each.
  Model()->SetPortalInfo({});
  // The emptying above matters even if the new portal has the same id, since SetPortalInfo would
  // then keep the player's info and stage.
  if (news->info().portal_id()) {
    Model()->SetPortalInfo(Shared<PortalInfo>(news, news->mutable_info()));
    UpdateEntryPointBackTime();
  }
  Events()->PortalStateChangedEvent();
}

void PortalsController::HandleDone() {
  Model()->SetPortalInfo({});
  Events()->PortalStateChangedEvent();
}

// The player

void PortalsController::RegisterUser() {
  AddRequestToken(_service->RegisterUser())->AddResultHandler({this, &PortalsController::HandleRegistered});
}

void PortalsController::HandleRegistered(AnswerToken<ProtoPortalRegisterAns>& token) {
  const auto& answer = token.Result();
  if (HandleErrorChain(answer->error_code(), ExpectedPortalCommonErrors())) {
    return;
  }
  const auto user = UserOf(answer);
  // An answer without the player's info is logged and changes nothing, so UserRegisteredEvent is
  // raised only once the model holds that info.
  if (!user) {
    Debug::LogError("Incorrect UserInfo:{0}", answer->ShortDebugString());
    return;
  }
  Model()->SetUserInfo(user);
  Events()->UserRegisteredEvent();
}

void PortalsController::HandleUserInfoChanged(const Shared<ProtoPortalUserInfoChangedEvt>& news) {
  // The model is still needed after the first event, whose listeners may release the controller.
  const Ref<Object> alive(this);
  const auto events = Events();
  Model()->SetUserInfo(Shared<PortalUserInfo>(news, news->mutable_info()));
  events->UserInfoChangedEvent();
  // They may still compare it with the chances from before.
  Model()->UpdateMonster();
  events->CurrentMonsterChangedEvent();
}

void PortalsController::Subscribe() {
  // Set before any answer, so that a subscription lost on the way is made again by the next
  // HandlePortalInfo.
  _isSubscribed = true;
  // The subscription's own answer is read only for its error, so the current stage has to be asked
  // for separately.
  GetStageInfo();
  AddRequestToken(_service->Subscribe())
      ->AddResultHandler({this, &PortalsController::HandleSubscription<ProtoPortalSubscribeAns>});
}

void PortalsController::Unsubscribe() {
  _isSubscribed = false;
  AddRequestToken(_service->Unsubscribe())
      ->AddResultHandler({this, &PortalsController::HandleSubscription<ProtoPortalUnSubscribeAns>});
}

// A refusal is only passed to the error chain; _isSubscribed keeps telling what was wished for,
// not what the server granted.
template <class Answer>
void PortalsController::HandleSubscription(AnswerToken<Answer>& token) {
  HandleErrorChain(token.Result()->error_code(), ExpectedPortalCommonErrors());
}

// Its stages

void PortalsController::GetStageInfo() {
  AddRequestToken(_service->GetStageInfo())->AddResultHandler({this, &PortalsController::HandleStage});
}

void PortalsController::HandleStage(AnswerToken<ProtoGetPortalStageInfoAns>& token) {
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedPortalCommonErrors())) {
    TakeStage(token.Result());
  }
}

void PortalsController::ComebackToStage() {
  const auto payer = Model()->Game()->Get<UserManager>()->Payer();
  AddRequestToken(payer->Await(_service->ComebackToStage()))
      ->AddResultHandler({this, &PortalsController::HandleCameBack});
}

void PortalsController::HandleCameBack(AnswerToken<ProtoComebackToStageAns>& token) {
  // Coming back costs something, so billing errors are expected here besides the portal's own. On
  // success the answer takes the same way as a plain stage request.
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedBillingErrors(),
                        ExpectedPortalCommonErrors())) {
    TakeStage(token.Result());
  }
}

template <class Answer>
void PortalsController::TakeStage(const Shared<Answer>& answer) {
  // A stage id of 0 is no stage: the model keeps the one it had and no event is raised.
  if (!answer->info().stage_id()) {
    Debug::LogError("Incorrect PortalStageInfo:{0}", answer->ShortDebugString());
    return;
  }
  Model()->SetPortalStageInfo(Shared<PortalStageInfo>(answer, answer->mutable_info()));
  Events()->StageInfoReceivedEvent();
}

void PortalsController::HandleStageChanged(const Shared<ProtoPortalStageInfoChangedEvt>& news) {
  Model()->SetPortalStageInfo(Shared<PortalStageInfo>(news, news->mutable_info()));
  Events()->StageInfoChangedEvent();
}

// The monster

Ref<AnswerToken<ProtoGetPortalMonsterInfoAns>> PortalsController::GetCurrentMonster() {
  // HandleMonster is attached before the token is handed out, so that it precedes the handlers a
  // caller adds.
  return AddRequestToken(_service->GetMonsterInfo())
      ->AddResultHandler({this, &PortalsController::HandleMonster});
}

void PortalsController::HandleMonster(AnswerToken<ProtoGetPortalMonsterInfoAns>& token) {
  const auto& answer = token.Result();
  if (!HandleErrorChain(answer->error_code(), ExpectedPortalCommonErrors())) {
    // An answer without a monster clears the old one and is still announced, so whoever waits for
    // it learns that there is none.
    Model()->SetMonsterInfo(answer->has_info() ? Shared<PortalMonsterInfo>(answer, answer->mutable_info())
                                               : Shared<PortalMonsterInfo>());
    Events()->CurrentMonsterReceivedEvent();
  }
}

void PortalsController::HandleMonsterChanged(const Shared<ProtoPortalMonsterInfoChangedEvt>& news) {
  Model()->SetMonsterInfo(Shared<PortalMonsterInfo>(news, news->mutable_info()));
  Events()->CurrentMonsterChangedEvent();
}

void PortalsController::AttackMonster() {
  const auto& monster = Model()->Monster();
  // No monster, or one without an attack cost, gives an empty pointer, and the condition below
  // then stops before the fight is tried.
  const auto cost = monster ? monster->AttackCost() : Shared<const protocol::ResourceSet>();
  const auto events = Events();
  if (cost && PortalCombat::TryRun(Model()->Game(), *cost)) {
    events->AttackSuccessEvent();
  }
}

// What there is to win

void PortalsController::GetBetPoolInfo() {
  AddRequestToken(_service->GetBetPoolInfo())->AddResultHandler({this, &PortalsController::HandleBetPool});
}

void PortalsController::HandleBetPool(AnswerToken<ProtoGetBetPoolInfoAns>& token) {
  const auto& answer = token.Result();
  if (!HandleErrorChain(answer->error_code(), ExpectedPortalCommonErrors())) {
    // Points into the answer and keeps it alive; the next answer replaces the pointer, and whoever
    // still holds the old set can go on reading it.
    Model()->CurrentBetPool = Shared<const protocol::ResourceSet>(answer, &answer->bet_pool());
    Events()->BetPoolInfoReceivedEvent();
  }
}

void PortalsController::GetJackpotInfo() {
  AddRequestToken(_service->GetJackpotInfo())->AddResultHandler({this, &PortalsController::HandleJackpot});
}

void PortalsController::HandleJackpot(AnswerToken<ProtoGetJackpotInfoAns>& token) {
  const auto& answer = token.Result();
  if (!HandleErrorChain(answer->error_code(), ExpectedPortalCommonErrors())) {
    Model()->CurrentJackpot = Shared<const protocol::ResourceSet>(answer, &answer->jackpot());
    Events()->JackpotInfoReceivedEvent();
  }
}

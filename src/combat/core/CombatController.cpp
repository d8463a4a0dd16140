/*
 * Leads a fight from the request through the joining to its turns, and passes on what the server
 * tells. HandleRun takes up a countdown that is already there or requests a fight; PrepareView
 * then calls for the scene, and the controller joins only when NotifyShowViewProcessComplete
 * reports it ready. The answer fills the model before ValidateInit subscribes, starts the conveyor
 * and opens the first turn. While the server owes something, a routine watches for its silence.
 * Listeners may end the fight during an event, so IsDisposed is asked again between the steps.
 */
#include "combat/core/CombatController.h"

#include <stdexcept>

#include "combat/core/FieldChange.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/IApp.h"
#include "framework/bus/CombatScope.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "net/errors/CombatErrors.h"
#include "protocol/DicSettings.pb.h"
#include "protocol/ModCombat.pb.h"
#include "session/combat/CombatManager.h"
#include "session/login/SilentServer.h"
#include "ui/windows/PopupController.h"

using namespace protocol::combat;
using ExpectedErrorsHandler::HandleErrorChain;

CombatController::CombatController(Ref<CombatModel> model, Ref<::CombatEvents> events,
                                   Ref<ICombatService> service)
    : AbstractController(std::move(model), std::move(events)), _service(std::move(service)) {}

CombatController::~CombatController() = default;

void CombatController::Dispose() {
  // A second call does nothing, so a listener may dispose again while this is still going on.
  if (IsDisposed()) {
    return;
  }
  // Clearing the subscriptions can drop references to this controller, which is needed until the
  // last line.
  const Ref<Object> alive(this);
  // The base of all controllers only: that above it would empty this one.
  AbstractController<>::Dispose();
  _hearing.Clear();
  _awaitingJump.Clear();
  StopExpecting();
  if (_conveyor) {
    _conveyor->Dispose();
  }
  SelectSpell({});
}

void CombatController::Leave() { Model()->Dependencies()->CombatWrapper->Leave(); }
Callback<void()> CombatController::LeaveCallback() { return {this, &CombatController::Leave}; }

// How a fight begins.

void CombatController::HandleRun() {
  // Listened to before anything is requested, so that an end during the waiting is heard too.
  Listen(_service, &ICombatService::CombatTerminatedEvent, {this, &CombatController::HandleTerminated});
  // With a countdown in the model the fight has been requested already, and a second request would
  // be one too many.
  if (const Ref<BackTime> await = Model()->AwaitCombatBackTime) {
    HandleAwait(await);
  } else {
    ExpectServer();
    RequestFight();
  }
}

void CombatController::HandleStop() {
  HandleRewardsGot();
  RemoveCombatServiceEventsHandlers();
  _awaitingJump.Clear();
  if (_conveyor) {
    _conveyor->Stop();
  }
}

void CombatController::HandleFightRequested(uint64_t timeOutMilliseconds) {
  // Milliseconds become seconds, and the cast before the division keeps the fraction: 2500 gives
  // 2.5 and not 2.
  const auto await = Make<BackTime>(static_cast<float>(timeOutMilliseconds) / 1000);
  // Kept in the model so that HandleJumpToCombat can end the same countdown early.
  Model()->AwaitCombatBackTime = await;
  HandleAwait(await);
}

void CombatController::HandleAwait(const Ref<BackTime>& backTime) {
  if (const float seconds = backTime->Backtime(); seconds > 0) {
    // The server may be quiet while the countdown runs: with 30 seconds left, its silence counts
    // only after those 30.
    ExpectServer(seconds);
    StartAwaitJumpToCombatEvent();
    Events()->StartAwaitCombat(backTime);
  } else {
    PrepareView();
  }
}

void CombatController::StartAwaitJumpToCombatEvent() {
  if (!IsDisposed()) {
    Model()->IsAwaitingJump = true;
    // Drops an earlier subscription first, so that one call is not handled twice when the waiting
    // begins anew.
    _awaitingJump.Clear();
    _awaitingJump.Listen(_service, &ICombatService::JumpToCombatEvent,
                         {this, &CombatController::HandleJumpToCombat});
  }
}

// Puts the fight in the background: the watch for silence ends, and only the server's call is
// still heard. The flag tells TryTakeCall that the fight has to be brought to the front first.
void CombatController::WaitForCall() {
  StopExpecting();
  const auto dependencies = Model()->Dependencies();
  dependencies->Game->Get<CombatManager>()->PutBehind(*dependencies->CombatWrapper);
  _isUnseen = true;
  StartAwaitJumpToCombatEvent();
}

// True if the call is for this fight and it may be shown now. A fight that was not put behind only
// has to be the current one.
bool CombatController::TryTakeCall() {
  const auto& own = Model()->Dependencies()->CombatWrapper;
  if (!_isUnseen) {
    return own->IsCurrent();
  }
  const auto combats = Model()->Dependencies()->Game->Get<CombatManager>();
  if (const auto shown = combats->ShownCombat()) {
    // A fight still going on keeps the screen and the call is not taken; a completed one is left
    // to make room.
    if (shown->GetState() != CombatStates::Complete) {
      return false;
    }
    shown->Leave();
  }
  // Asked after the shown fight was left, so that the answer holds for what is there now.
  if (!own->IsCurrent()) {
    return false;
  }
  _isUnseen = false;
  // Taken out and added anew, so that the fight does not stand in the manager twice.
  combats->TryRemove(*own);
  combats->Add(own);
  return true;
}

void CombatController::HandleJumpToCombat() {
  if (!TryTakeCall()) {
    return;
  }
  // One call is enough: from here on the scene is being prepared, and another would begin that
  // again.
  _awaitingJump.Clear();
  Model()->IsAwaitingJump = false;
  if (const auto countdown = Model()->AwaitCombatBackTime) {
    // The server may call before it is over, and behind the clouds the first turn would already run.
    countdown->SetBacktime(0);
  }
  Events()->FinishAwaitCombat(Model());
  PrepareView();
}

void CombatController::PrepareView() {
  if (IsDisposed()) {
    return;
  }
  // The scene is now being prepared and the server owes nothing; NotifyShowViewProcessComplete
  // starts the watch again.
  StopExpecting();
  Events()->RequestPrepareView();
  if (const auto popups = Model()->Dependencies()->PopupController) {
    popups->CloseAllForce();
  }
}

void CombatController::NotifyShowViewProcessComplete() {
  if (!IsDisposed()) {
    // Begun before the request goes out, so that a join without an answer is noticed as well.
    ExpectServer();
    AddRequestToken(_service->JoinToCombat())
        ->AddResultHandler({this, &CombatController::HandleJoinToCombatService});
  }
}

void CombatController::ExpectServer(double countdown) {
  // The former watch ends first, so there is one at most, and a new countdown replaces the old.
  StopExpecting();
  // Without an application there is no line.
  if (!IsDisposed() && IApp::IsThere()) {
    _expecting = Routine::Start(AwaitServer(countdown));
  }
}

Task<> CombatController::AwaitServer(double countdown) {
  // Only after the countdown does silence matter. The loop then takes up each further silence
  // until StopExpecting ends it.
  co_await RealSeconds(countdown);
  for (;;) {
    co_await SilentServer::Instance().Silence();
    co_await SilentServer::Instance().BeginAnew();
  }
}

void CombatController::StopExpecting() {
  // The field is emptied before the routine stops, so that a second call finds nothing. Without a
  // running watch, SilentServer is not touched either.
  if (const auto expecting = std::exchange(_expecting, {})) {
    expecting->Stop();
    SilentServer::Instance().Forget();
  }
}

void CombatController::HandleJoinToCombatService(OpToken<>& token) {
  const auto& answer = dynamic_cast<AnswerToken<ProtoJoinToCombatAns>&>(token).Result();
  // The info is a part of the answer, so it is passed on together with the answer that owns it. An
  // answer without that part gives an empty info.
  HandleJoined(answer->error_code(), answer->has_answer() ? Shared<protocol::combat::JoinToCombatInfo>(
                                                                answer, answer->mutable_answer())
                                                          : Shared<protocol::combat::JoinToCombatInfo>());
}

void CombatController::HandleJoined(int32_t errorCode,
                                    const Shared<protocol::combat::JoinToCombatInfo>& info) {
  StopExpecting();
  // Success without any info counts as a technical error: code 0 with no info becomes TECHNICAL,
  // while -5 stays -5 and 0 with an info stays 0.
  if (IsDisposed() || TryHandleJoinError(errorCode >= 0 && !info ? TECHNICAL : errorCode)) {
    return;
  }
  try {
    SetJoinToCombatInfo(info);
    // Taking over the info also announces the start of the fight, and a listener may have left it
    // by then.
    if (!IsDisposed()) {
      ValidateInit();
    }
  } catch (...) {
    // Else the player stays before an empty screen.
    Leave();
    throw;
  }
}

bool CombatController::TryHandleJoinError(int32_t errorCode) {
  return HandleErrorChain(errorCode, ExpectedCombatErrors(LeaveCallback()));
}

void CombatController::SetJoinToCombatInfo(Shared<protocol::combat::JoinToCombatInfo> info) {
  // The model comes first, because the check for the player's own fighter and the steps below read
  // from it.
  Model()->SetJoinToCombatInfo(info);
  // Someone who only watches needs no fighter. For all others the exception goes to HandleJoined,
  // which leaves the fight and throws it on.
  if (!Model()->MyPlayer() && !Model()->IsWatched()) {
    throw std::runtime_error("A fight without a fighter of the player's own");
  }
  // Cooldowns and effects are taken over before the start is announced, so that listeners find
  // them in place.
  if (info->has_cooldowns()) {
    HandleCoolDowns(info->cooldowns());
  }
  for (const auto& effects : info->player_effects()) {
    HandleEffects(effects);
  }
  HandleJoinToCombatInfoChanged();
}

void CombatController::HandleJoinToCombatInfoChanged() {
  EventBus::Instance().CombatScope->CombatStartedEvent.Publish(
      [&](auto& args) { args.CombatType = Model()->JoinToCombatInfo()->type(); });
}

void CombatController::ValidateInit() {
  // A fight that is already set up is left alone: a second pass would subscribe twice and replace
  // the conveyor.
  if (IsInit()) {
    return;
  }
  AddCombatServiceEventsHandlers();
  // Made before InitEvent, as what a listener does there may already need it.
  _conveyor = Make<Conveyor>(Callback<void(const Ref<ConveyorItem>&)>(this, &CombatController::HandleItem),
                             Callback<void()>(this, &CombatController::HandleQueueEmpty));
  Hear(Model()->User(), &UserData::BalanceChangedEvent, {this, &CombatController::HandleBalanceChanged});
  SetIsInit(true);
  Events()->InitEvent();
  if (!IsDisposed()) {
    // The first field follows InitEvent, so that those who begin to listen there still get it.
    AddInitialField();
  }
  if (!IsDisposed()) {
    // The first turn comes with the joining and not as an event of its own, so it is opened from
    // the model.
    SwitchTurn(Model()->CurrentTurn->user_id());
  }
}

void CombatController::AddCombatServiceEventsHandlers() {
  Hear(_service, &ICombatService::SwitchTurnEvent, {this, &CombatController::HandleSwitchTurn});
  Hear(_service, &ICombatService::CombatCompleteEvent, {this, &CombatController::HandleGameOver});
  Hear(_service, &ICombatService::FieldChangedEvent, {this, &CombatController::HandleFieldChanged});
  Hear(_service, &ICombatService::PlayersActionEvent, {this, &CombatController::HandlePlayersAction});
  Hear(_service, &ICombatService::CombatEventsEvent, {this, &CombatController::HandleCombatEvents});
  Hear(_service, &ICombatService::ShowHintEvent, {this, &CombatController::HandleShowHintServiceEvent});
  Hear(_service, &ICombatService::EffectsChangedEvent, {this, &CombatController::HandleEffectsChanged});
  Hear(_service, &ICombatService::SkillsChangedEvent, {this, &CombatController::HandleSkillsChanged});
  Hear(_service, &ICombatService::CooldownChangedEvent, {this, &CombatController::HandleCooldownChanged});
  Hear(_service, &ICombatService::SpellAppliedEvent, {this, &CombatController::HandleSpellApplied});
  Hear(_service, &ICombatService::ChatEventEvent, {this, &CombatController::HandleChatServiceEvent});
}

// What the server tells.

void CombatController::HandleSwitchTurn(const Shared<ProtoSwitchTurnEvt>& message) {
  Model()->CurrentTurn = message;
  // A new turn ends the wait for a swap and for a spell on the field, whether or not their answers
  // came.
  Model()->IsAwaitSwapStonesResponse = false;
  Model()->IsAwaitFieldSpell = false;
  SwitchTurn(message->user_id());
}

void CombatController::SwitchTurn(uint64_t userId) {
  const bool enabled = Model()->GetSpellsEnabled(userId);
  for (const auto& spell : Model()->MySpells()) {
    // Set before the event goes out, so that listeners already see the spells of the new turn.
    spell->Enabled = enabled;
  }
  // A spell chosen in the turn before does not carry over into this one.
  SelectSpell({});
  Events()->SwitchTurn(Model()->GetTurnState(userId));
}

void CombatController::HandleCombatEvents(const Shared<ProtoCombatEventsEvt>& message) {
  Events()->SkillsWorkedEvents(message);
}

void CombatController::HandleShowHintServiceEvent(const Shared<ProtoShowHintEvt>& message) {
  Events()->DisplayHintEvent(message);
}

void CombatController::HandleChatServiceEvent(const Shared<ProtoChatEvt>& message) {
  // Party fights know no chat.
  const auto sender = message ? Model()->TryGetPlayer(message->user_id()) : Ref<CombatPlayer>();
  // No message and an unknown sender end the same way: nothing is shown.
  if (!sender) {
    return;
  }
  // Phrases to choose from are sent by their keys.
  const auto phrase =
      DictExt::TryGetScriptsConstDic(Model()->Dependencies()->DictProvider->D(), message->msg());
  // A phrase from the table is shown as it stands. Other text is escaped, so that markup typed by
  // a player appears as plain characters.
  Events()->ChatEvent(sender, phrase ? phrase->value() : EscapeMarkup(message->msg()));
}

void CombatController::HandleBalanceChanged() {
  // Someone who only watches may have no fighter here, and the change is then not passed on.
  if (const auto player = Model()->TryGetPlayer(Model()->LoggedUser()->UserId())) {
    Events()->UserBalanceChanged(player);
  }
}

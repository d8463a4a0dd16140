/*
 * Sends the player's requests to the tournament service and turns its answers and pushed messages
 * into changes of the model and events for the windows. The list is asked for first and the
 * player's record after it, because the model looks up his kind of tournament in the list. The
 * record then decides whether pushed messages are heard, whether the windows are blocked and
 * whether a fight is still awaited. Joining and leaving the queue switch the same things without
 * waiting for a new record.
 */
#include "competition/tournaments/BlitzTournamentController.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "framework/bus/BlitzTournamentScope.h"
#include "framework/EventBus.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "protocol/ModTournaments.pb.h"
#include "session/managers/ProgressSaverManager.h"
#include "session/user/UserManager.h"

using protocol::blitz_tournaments::ProtoFighterCountChangedEvt;
using protocol::blitz_tournaments::ProtoGetTournamentInfoAns;
using protocol::blitz_tournaments::ProtoGetTournamentListAns;
using protocol::blitz_tournaments::ProtoHealthChangedEvt;
using protocol::blitz_tournaments::ProtoJoinQueueAns;
using protocol::blitz_tournaments::ProtoLeaveQueueAns;
using protocol::blitz_tournaments::ProtoStateChangedEvt;
using Info = BlitzTournamentModel::Info;

BlitzTournamentController::BlitzTournamentController(Ref<BlitzTournamentModel> model,
                                                     Ref<BlitzTournamentEvents> events, Ref<IGame> game)
    : AbstractController(std::move(model), std::move(events)),
      _game(std::move(game)),
      _blitzService(ServiceFactory::GetService<BlitzTournamentService>()) {}
BlitzTournamentController::~BlitzTournamentController() = default;

void BlitzTournamentController::Dispose() {
  // The subscriptions go before the service on which they were made is released.
  _listening.Clear();
  _listeningForService = false;
  _blitzService = nullptr;
  AbstractController::Dispose();
  _game = nullptr;
}

// How things stand

void BlitzTournamentController::GetTournamentList() {
  AddRequestToken(_blitzService->GetTournamentList(), {this, &BlitzTournamentController::GetTournamentList})
      ->AddResultHandler({this, &BlitzTournamentController::GetTournamentListResultHandler});
}

void BlitzTournamentController::GetTournamentListResultHandler(
    AnswerToken<ProtoGetTournamentListAns>& token) {
  // The list is in the model before anybody hears of it and before the record is asked for, which
  // needs it for the lookup.
  Model()->PopulateTournaments(*token.Result(), _game->Get<IDictProvider>()->D());
  Events()->TournamentListReceived();
  GetTournamentInfo();
}

void BlitzTournamentController::GetTournamentInfo() {
  AddRequestToken(_blitzService->GetTournamentInfo())
      ->AddResultHandler({this, &BlitzTournamentController::GetTournamentInfoResultHandler});
}

void BlitzTournamentController::GetTournamentInfoResultHandler(
    AnswerToken<ProtoGetTournamentInfoAns>& token) {
  const auto answer = token.Result();
  // The record points into the answer and shares its ownership: nothing is copied, and the whole
  // answer lives as long as someone holds the record.
  const auto info = answer->has_tournament_info() ? Shared<Info>(answer, answer->mutable_tournament_info())
                                                  : Shared<Info>();
  // First of all, since whoever hears that the windows are free looks at it.
  Model()->SetTournamentInfo(info);
  // Waiting in the queue is enough to hear the messages and to block the windows. No record, or an
  // unknown user state, ends both.
  if (info && info->user_state() != Info::UNKNOWN_USER_STATE) {
    SubscribeToServiceEvents();
  } else {
    UnsubscribeFromServiceEvents();
  }
  // Whoever is not in the tournament, even if he is in the queue, has no fight to wait for.
  if (!info || info->user_state() != Info::IN_TOURNAMENT) {
    _rounds.CallOff();
  }
  if (!info) {
    return;
  }
  Events()->TournamentInfoReceived();
  // The state can also arrive with the record and not only as a pushed message, for instance after
  // a new login.
  if (info->current_state() == protocol::blitz_tournaments::WAITING) {
    StartListeningForCombatStart();
  }
}

void BlitzTournamentController::HandleLoggedInAgain() {
  // What was pushed meanwhile, nobody repeats. A list that was lost asks for this once it is there.
  if (!Model()->BlitzTournaments.empty()) {
    GetTournamentInfo();
  }
}

// The queue

void BlitzTournamentController::JoinQueue(uint32_t tournamentType) {
  // Without a confirmed sign-in only the dialog comes up; no request is sent.
  if (!Model()->User()->IsSigninConfirmed()) {
    _game->Get<ProgressSaverManager>()->ShowAccountLinkDialogWindow();
    return;
  }
  const auto payer = _game->Get<UserManager>()->Payer();
  // The type is bound to the handler, which needs it to find the joined kind in the list.
  AddRequestToken(payer->Await(_blitzService->JoinQueue(tournamentType)))
      ->AddResultHandler({this, &BlitzTournamentController::JoinQueueResultHandler, tournamentType});
}

void BlitzTournamentController::JoinQueueResultHandler(AnswerToken<ProtoJoinQueueAns>& token,
                                                       uint32_t tournamentType) {
  // A handled error ends the attempt before the model, the subscriptions or the windows are
  // touched.
  if (ExpectedErrorsHandler::HandleErrorChain(token.Result()->error_code(),
                                              ExpectedJoinBlitzTournamentErrors(), ExpectedBillingErrors())) {
    return;
  }
  const auto& kinds = Model()->BlitzTournaments;
  const auto joined = std::ranges::find(kinds, tournamentType, &BlitzTournamentData::TypeId);
  // If the list lacks the type, only the message on the bus is left out; the player has joined all
  // the same.
  if (joined != kinds.end()) {
    EventBus::Instance().BlitzTournamentScope->JoinedQueueEvent.Publish(
        [&](auto& args) { args.BlitzTournamentData = *joined; });
  }
  // Set at once, so that listeners of `JoinedQueueEvent` already find it. The record requested
  // below sets it again from the server's view.
  Model()->InQueue = true;
  Events()->JoinedQueueEvent();
  SubscribeToServiceEvents();
  GetTournamentInfo();
}

void BlitzTournamentController::LeaveQueue() {
  AddRequestToken(_blitzService->LeaveQueue())
      ->AddResultHandler({this, &BlitzTournamentController::LeaveQueueResultHandler});
}

void BlitzTournamentController::LeaveQueueResultHandler(AnswerToken<ProtoLeaveQueueAns>& token) {
  // After a failure nothing is changed here; the answer to the new request settles where the
  // player stands.
  if (token.Result()->error_code() < 0) {
    // He has been taken out of it, or into the tournament.
    GetTournamentInfo();
    return;
  }
  Model()->InQueue = false;
  // Listeners still find the windows blocked at this point; the next call frees them.
  Events()->LeftQueueEvent();
  UnsubscribeFromServiceEvents();
  EventBus::Instance().BlitzTournamentScope->LeftQueueEvent.Publish();
}

// The tournament

void BlitzTournamentController::SubscribeToServiceEvents() {
  using Controller = BlitzTournamentController;
  using Service = BlitzTournamentService;
  // Stands before the check below, so `BlockUIEvent` is raised on every call. An open progress
  // window uses it to look at the record again.
  BlockUI(true);
  // Joining subscribes, and the record that follows comes here again. Without this check each
  // message would then be handled twice.
  if (std::exchange(_listeningForService, true)) {
    return;
  }
  const auto& service = _blitzService;
  _listening.Listen(service, &Service::StateChangedEvent, {this, &Controller::StateChangedEventHandler});
  _listening.Listen(service, &Service::FinalBattleCompleteEvent,
                    {this, &Controller::FinalBattleCompleteEventHandler});
  _listening.Listen(service, &Service::HealthChangedEvent, {this, &Controller::HealthChangedEventHandler});
  // A cancelled request to join takes the same way as the player's own wish to leave, including
  // the answer and its errors.
  _listening.Listen(service, &Service::JoinRequestCancelledEvent, {this, &Controller::LeaveQueue});
  _listening.Listen(service, &Service::FightersCountChangedEvent,
                    {this, &Controller::FightersCountChangedEventHandler});
}

void BlitzTournamentController::UnsubscribeFromServiceEvents() {
  BlockUI(false);
  _listening.Clear();
  // Has to fall together with the subscriptions; if it stayed set, the next subscribing would
  // return early and hear nothing.
  _listeningForService = false;
}

void BlitzTournamentController::BlockUI(bool block) {
  // The model comes first, so that a listener who reads it finds the new value.
  Model()->UIBlocked = block;
  Events()->BlockUIEvent(block);
}

void BlitzTournamentController::StateChangedEventHandler(const Shared<ProtoStateChangedEvt>& message) {
  Model()->TournamentState = message->current_state();
  Model()->SetBackTime(message->time_to_next_state());
  // The message is read for the state and the time only, so in both cases the record is requested
  // too. After a cancellation its answer decides whether the windows are freed.
  if (message->current_state() == protocol::blitz_tournaments::WAITING) {
    StartListeningForCombatStart();
    GetTournamentInfo();
  } else if (message->current_state() == protocol::blitz_tournaments::CANCELED) {
    _rounds.CallOff();
    GetTournamentInfo();
  }
  // Does not wait for the record requested above, so listeners may still find the old one in the
  // model.
  Events()->StateChangedEvent(message);
}

void BlitzTournamentController::FinalBattleCompleteEventHandler(
    const Shared<protocol::tournaments::ProtoFinalTnmCombatCompleteEvt>& message) {
  // This result goes to the bus alone; the model and its events stay untouched.
  EventBus::Instance().BlitzTournamentScope->FinalCombatCompleteEvent.Publish([&](auto& args) {
    args.TournamentType = message->tnm_type();
    args.WinnerId = message->winner_id();
    args.LooserId = message->loser_id();
  });
}

void BlitzTournamentController::HealthChangedEventHandler(const Shared<ProtoHealthChangedEvt>& message) {
  Events()->HealthChangedEvent(message);
}

void BlitzTournamentController::FightersCountChangedEventHandler(
    const Shared<ProtoFighterCountChangedEvt>& message) {
  Events()->FightersCountChangedEvent(message->fighters_count());
}

// One WAITING message can lead here twice: at once, and again when the requested record arrives
// with the same state.
void BlitzTournamentController::StartListeningForCombatStart() { _rounds.Await(_game, Model()->User()); }

// Enters the fight without waiting for any record. The list requested at the end brings the record
// after it, and with it the rest of the model.
void BlitzTournamentController::ReconnectToCombat() {
  SubscribeToServiceEvents();
  _rounds.Enter(_game, Model()->User(), Model()->User());
  GetTournamentList();
}

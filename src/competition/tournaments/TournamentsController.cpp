/*
 * Carries the player's tournament actions to the server and brings its answers and pushes into the
 * model. Handlers change the model first and raise the event afterwards, since listeners read the
 * model when called. From the current state it also decides whether the next round is awaited,
 * called off or left as it is. Two subscriptions are kept apart, each with a flag against
 * doubling: a general one, which the server is told about, and one for the participants, which
 * just passes service events on.
 */
#include "competition/tournaments/TournamentsController.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "framework/app/IApp.h"
#include "framework/bus/TournamentsScope.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/time/BackTime.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/CombatErrors.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModTournaments.pb.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"

using namespace protocol::tournaments;

TournamentsController::TournamentsController(Ref<TournamentsModel> model, Ref<TournamentsEvents> events,
                                             Ref<IGame> game)
    : AbstractController(std::move(model), std::move(events)),
      _game(std::move(game)),
      _service(ServiceFactory::GetService<TournamentsService>()) {}
TournamentsController::~TournamentsController() = default;

void TournamentsController::HandleRun() {
  // Also while all windows are closed, as during his own final.
  Listen(_service, &TournamentsService::FinalCombatCompleteEvent,
         {this, &TournamentsController::HandleFinalCombatComplete});
  // On a slow line a gladiator may have closed them before he could be kept there.
  Listen(_service, &TournamentsService::StateChangedEvent,
         {this, &TournamentsController::HandleStateChanged});
}

void TournamentsController::Dispose() {
  if (_service) {
    // Has to happen while _service is still set, as the request goes through it. Once it is null,
    // a second Dispose skips this part.
    Unsubscribe();
    UnsubscribeFromParticipantEvents();
  }
  _service = nullptr;
  AbstractController::Dispose();
  _game = nullptr;
}

void TournamentsController::HandleLoggedInAgain() {
  // What was pushed meanwhile, nobody repeats.
  if (std::exchange(_subscribed, false)) {
    // The exchange above has cleared the flag; with it still set, Subscribe would take itself for
    // done and send nothing to the new session.
    Subscribe();
    GetTournamentsList();
  } else if (_rounds.IsWaiting()) {
    // Without the general subscription the list still matters to a gladiator who waits: its answer
    // either awaits his round anew or calls the waiting off.
    GetTournamentsList();
  }
}

// How things stand

void TournamentsController::GetTournamentsList() {
  AddRequestToken(_service->GetTournamentsList())
      ->AddResultHandler({this, &TournamentsController::HandleList});
}

void TournamentsController::HandleList(AnswerToken<ProtoGetTournamentListAns>& token) {
  const auto answer = token.Result();
  const auto& all = answer->tournament_list();
  // The first tournament in which the player has any part is taken as the active one; with none,
  // active stays null.
  const auto found = std::ranges::find_if(
      all, [](const TournamentInfo& info) { return info.state_info().my_status() != NOBODY; });
  // Points into the answer, which is held until the end of this method.
  const TournamentInfo* active = found == all.end() ? nullptr : &*found;
  Model()->PopulateTournaments(answer, active);
  if (active) {
    HandleTournamentState(active->state_info());
  } else {
    // He takes part in nothing, so no round may pull him into a fight any more.
    _rounds.CallOff();
  }
  BlockUI(active != nullptr);
  // Comes last, as windows redraw themselves from the model on it, including the time set by
  // HandleTournamentState.
  Events()->TournamentsListRequestedEvent();
}

void TournamentsController::BlockUI(bool block) {
  Model()->UIBlocked = block;
  Events()->UIBlockedChangedEvent(block);
}

void TournamentsController::HandleTournamentState(const StateInfo& state) {
  // The server counts in milliseconds, BackTime gets seconds: 12500 becomes 12.5.
  Model()->NextStateBacktime = Make<BackTime>(static_cast<float>(state.next_state_backtimer()) / 1000);
  // There is a third case in which nothing is touched: a gladiator still in during BATTLE is
  // neither awaiting a round nor out, and whatever is going on for him goes on.
  if (IsRoundAwaited(state)) {
    _rounds.Await(_game, Model()->User());
  } else if (IsPlayerOut(state)) {
    _rounds.CallOff();
  }
}

bool TournamentsController::IsRoundAwaited(const StateInfo& state) const {
  const auto isOverNow = [&](const Fighter& fighter) {
    // Rounds count down. In round 2 a lose_round of 2 means that fights of this round have already
    // ended, while 3 is a defeat from an earlier round and says nothing about this one.
    return fighter.lose_round() != 0 && fighter.lose_round() <= state.current_round();
  };
  const Fighter* own = Model()->FindOwn(state);
  // He must be a gladiator who is listed and hasn't lost, in a state before the fight, and nobody
  // may have lost in this round yet. Otherwise a WAITING that follows the fights would be taken
  // for one that precedes them.
  return state.my_status() == GLADIATOR &&
         (state.current_state() == WAITING || state.current_state() == DO_BETS) && own &&
         own->lose_round() == 0 && std::ranges::none_of(state.fighters(), isOverNow);
}

// Not the opposite of IsRoundAwaited: both are false during his own battle. A gladiator who is
// missing from the list doesn't count as out here; he needs a lose_round for that.
bool TournamentsController::IsPlayerOut(const StateInfo& state) const {
  const Fighter* own = Model()->FindOwn(state);
  const bool isOn =
      state.current_state() == DO_BETS || state.current_state() == BATTLE || state.current_state() == WAITING;
  return !isOn || state.my_status() != GLADIATOR || (own && own->lose_round() != 0);
}

void TournamentsController::GetTournamentHistory(uint32_t tournamentTypeId) {
  AddRequestToken(_service->GetTournamentHistory(tournamentTypeId))
      ->AddResultHandler({this, &TournamentsController::HandleHistory, tournamentTypeId});
}

void TournamentsController::HandleHistory(AnswerToken<ProtoGetHistoryAns>& token, uint32_t tournamentTypeId) {
  const auto answer = token.Result();
  // The history is a part of the answer and shares its ownership, so it stays valid after the
  // token is gone.
  Model()->PopulateHistory(Shared<TournamentHistory>(answer, answer->mutable_history()), tournamentTypeId);
  Events()->HistoryRequestedEvent();
}

// What the player does

void TournamentsController::AddBet(uint32_t tournamentTypeId, const protocol::ResourceSet& bet) {
  const auto payer = _game->Get<UserManager>()->Payer();
  // The bet is copied for the handler, because the caller's reference may no longer be valid when
  // the answer comes.
  AddRequestToken(payer->Await(_service->AddBet(tournamentTypeId, bet)))
      ->AddResultHandler({this, &TournamentsController::HandleBetAdded, tournamentTypeId,
                          Shared<protocol::ResourceSet>(std::make_shared<protocol::ResourceSet>(bet))});
}

void TournamentsController::HandleBetAdded(AnswerToken<ProtoAddBetAns>& token, uint32_t tournamentTypeId,
                                           const Shared<protocol::ResourceSet>& bet) {
  const auto answer = token.Result();
  if (ExpectedErrorsHandler::HandleErrorChain(answer->error_code(), ExpectedTournamentErrors(),
                                              ExpectedBillingErrors())) {
    // On an error the model, the blocking and the events all stay as they were.
    return;
  }
  BlockUI(true);
  if (const auto tournament = Model()->TournamentByType(tournamentTypeId)) {
    *tournament->Info->mutable_current_bet() = answer->current_bet();
    TournamentsModel::UpdateOwnStatus(*tournament->Info);
  }
  Events()->PlayerBetAddedEvent();
  EventBus::Instance().TournamentsScope->AddBetEvent.Publish([&](auto& args) {
    args.TournamentType = tournamentTypeId;
    args.TournamentId = tournamentTypeId;
    args.Bet = bet;
  });
}

void TournamentsController::SetBet(uint32_t tournamentTypeId, uint64_t gladiatorUserId) {
  AddRequestToken(_service->SetBet(tournamentTypeId, gladiatorUserId))
      ->AddResultHandler({this, &TournamentsController::HandleBetSet});
}

void TournamentsController::HandleBetSet(AnswerToken<ProtoSetBetAns>& token) {
  const auto tournament = Model()->CurrentTournament();
  // Negative codes are errors. The tournament may also have gone from the model by the time the
  // answer arrives.
  if (token.Result()->error_code() >= 0 && tournament) {
    // Stored before the event, because the progress window reads user_id from the model while it
    // handles it.
    tournament->Info->mutable_state_info()->set_user_id(token.Result()->fighter_id());
    Events()->PlayerBetOnPlayerSetEvent(token.Result()->fighter_id());
  }
}

void TournamentsController::LeaveTournament() {
  AddRequestToken(_service->LeaveTournament())->AddResultHandler({this, &TournamentsController::HandleLeft});
}

void TournamentsController::HandleLeft(AnswerToken<ProtoLeaveTournamentAns>& token) {
  const int32_t code = token.Result()->error_code();
  if (code < 0) {
    // This one refusal has a toast of its own; other codes go through the common handling.
    if (code == ProtoLeaveTournamentAns::USER_INVALID_STATE) {
      IApp::Instance().ToastController().Show(ToastTheme::Tournaments,
                                              GameLocalization::GetValue("TOURNAMENTS/INCORRECT_STATE"));
    } else {
      ExpectedErrorsHandler::HandleErrorChain(code, ExpectedTournamentErrors());
    }
    // The ways out have been taken away already.
    GetTournamentsList();
    return;
  }
  // Called off at once and not when the new list arrives, so that a round can't start for him in
  // between.
  _rounds.CallOff();
  if (const auto tournament = Model()->CurrentTournament()) {
    tournament->Info->mutable_state_info()->set_my_status(NOBODY);
  }
  BlockUI(false);
  // Whoever leaves early has his stake again, and may think better of it.
  GetTournamentsList();
  EventBus::Instance().TournamentsScope->LeaveTournamentEvent.Publish();
}

void TournamentsController::WatchCombat(const Ref<UserData>& gladiator) {
  // While his own round is awaited he can't go off to watch another fight.
  if (!_rounds.IsWaiting()) {
    _rounds.Enter(_game, Model()->User(), gladiator);
  }
}

// The player stands in both places here: he returns to his own fight, not to that of another
// gladiator.
void TournamentsController::ReconnectToCombat() { _rounds.Enter(_game, Model()->User(), Model()->User()); }

// What the server tells

void TournamentsController::Subscribe() {
  if (!std::exchange(_subscribed, true)) {
    // After a new login the flag is reset without the listeners being removed, so old ones are
    // dropped here; otherwise a changed bet would be handled twice.
    _general.Clear();
    _general.Listen(_service, &TournamentsService::BetChangedEvent,
                    {this, &TournamentsController::HandleBetChanged});
    AddRequestToken(_service->Subscribe());
  }
}

void TournamentsController::Unsubscribe() {
  // Without a subscription nothing is sent, so this may be called more than once.
  if (std::exchange(_subscribed, false)) {
    _general.Clear();
    AddRequestToken(_service->Unsubscribe());
  }
}

void TournamentsController::SubscribeToParticipantEvents() {
  if (!std::exchange(_participantSubscribed, true)) {
    const auto events = Events();
    const auto pass = [&](auto from, auto to) {
      // Holds its own references to the events and the target member, as it outlives this method.
      // Messages pass through unchanged, and the model isn't touched.
      _participant.Listen(_service, from, [events, to](const auto& message) { ((*events).*to)(message); });
    };
    pass(&TournamentsService::BetChangedOnPlayerEvent, &TournamentsEvents::BetChangedOnPlayerEvent);
    pass(&TournamentsService::HealthChangedEvent, &TournamentsEvents::HealthChangedEvent);
    pass(&TournamentsService::CurrentCombatCompleteEvent, &TournamentsEvents::CurrentCombatCompleteEvent);
  }
}

void TournamentsController::UnsubscribeFromParticipantEvents() {
  // Just the listening here ends; unlike Unsubscribe, no request goes to the server.
  _participantSubscribed = false;
  _participant.Clear();
}

void TournamentsController::HandleBetChanged(const Shared<ProtoBetChangedEvt>& message) {
  if (const auto tournament = Model()->TournamentByType(message->tnm_type())) {
    TournamentInfo& info = *tournament->Info;
    *info.mutable_minimal_bet() = message->min_bet();
    info.set_participiants_count(message->participiants_count());
    *info.mutable_state_info()->mutable_battle_bank() = message->fighters_bank();
    TournamentsModel::UpdateOwnStatus(info);
  }
  // Raised even if the model doesn't know the tournament, so listeners have to check the type
  // themselves.
  Events()->BetChangedEvent(message);
}

void TournamentsController::HandleStateChanged(const Shared<ProtoStateChangedEvt>& message) {
  Model()->SetStateInfo(*message);
  // The state is stored for whichever tournament it concerns, but only the current one may steer
  // the player's rounds and the blocking.
  if (message->tnm_type() == Model()->CurrentTournamentType) {
    HandleTournamentState(message->state_info());
    BlockUI(false);
  }
  // Has to follow HandleTournamentState, or the window would show the time left of the state
  // before.
  Events()->StateChangedEvent(message);
}

void TournamentsController::HandleFinalCombatComplete(const Shared<ProtoFinalTnmCombatCompleteEvt>& message) {
  // Goes to the whole program through the bus and changes nothing in the model.
  EventBus::Instance().TournamentsScope->FinalCombatCompleteEvent.Publish([&](auto& args) {
    args.TournamentType = message->tnm_type();
    args.WinnerId = message->winner_id();
    args.LooserId = message->loser_id();
  });
}

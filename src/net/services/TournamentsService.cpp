/*
 * Sends the requests of the TOURNAMENT service and ties six of its pushes to the public events.
 * Each method passes its arguments on unchanged and keeps nothing, so a caller learns the outcome
 * from the returned token alone. Changes in bets, health, states and fights come separately,
 * through the events.
 */
#include "net/services/TournamentsService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModTournaments.pb.h"

using namespace protocol;
using namespace protocol::tournaments;

TournamentsService::TournamentsService() : AbstractService(consts::TOURNAMENT) {
  // An event added to the header needs a line here as well, or its push will not raise it.
  RaiseOn(BET_CHANGED, BetChangedEvent);
  RaiseOn(BET_CHANGED_ON_PLAYER, BetChangedOnPlayerEvent);
  RaiseOn(HEALT_CHANGED, HealthChangedEvent);
  RaiseOn(STATE_CHANGED, StateChangedEvent);
  RaiseOn(CURRENT_BATTLE_COMPLETE, CurrentCombatCompleteEvent);
  RaiseOn(FINAL_BATTLE_COMPLETE, FinalCombatCompleteEvent);
}

Ref<AnswerToken<ProtoGetTournamentListAns>> TournamentsService::GetTournamentsList() {
  return Request<ProtoGetTournamentListAns>(GET_TOURNAMENTS_LIST);
}

Ref<AnswerToken<ProtoGetHistoryAns>> TournamentsService::GetTournamentHistory(uint32_t tournamentTypeId) {
  return Request<ProtoGetHistoryAns>(GET_TOURNAMENT_HISTORY, tournamentTypeId);
}

Ref<AnswerToken<ProtoAddBetAns>> TournamentsService::AddBet(uint32_t tournamentTypeId,
                                                            const ResourceSet& betValue) {
  return Request<ProtoAddBetAns>(ADD_BET, tournamentTypeId, betValue);
}

// The two ids differ in width: given in the wrong order, the user's would be silently cut to 32
// bits.
Ref<AnswerToken<ProtoSetBetAns>> TournamentsService::SetBet(uint32_t tournamentTypeId, uint64_t userId) {
  return Request<ProtoSetBetAns>(SET_BET, tournamentTypeId, userId);
}

Ref<AnswerToken<ProtoLeaveTournamentAns>> TournamentsService::LeaveTournament() {
  return Request<ProtoLeaveTournamentAns>(LEAVE_TOURNAMENT);
}

// The answer is a message of the combat module, which is why ModCombat.pb.h is included beside the
// tournaments' own.
Ref<AnswerToken<combat::ProtoJoinToCombatAns>> TournamentsService::BrowseCombat(uint64_t userId) {
  return Request<combat::ProtoJoinToCombatAns>(JOIN_BATTLE_AS_VIEWER, userId);
}

Ref<AnswerToken<ProtoEmptyAns>> TournamentsService::LeaveCombatBrowsing() {
  return Request<ProtoEmptyAns>(UNJOIN_BATTLE);
}

Ref<AnswerToken<ProtoEmptyAns>> TournamentsService::Subscribe() { return Request<ProtoEmptyAns>(SUBSCRIBE); }

Ref<AnswerToken<ProtoEmptyAns>> TournamentsService::Unsubscribe() {
  return Request<ProtoEmptyAns>(UNSUBSCRIBE);
}

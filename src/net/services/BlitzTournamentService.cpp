/*
 * Lets the player look up quick tournaments and enter or leave the queue, and passes six kinds of
 * push on as events. Answers reach only the caller's token; what happens later in a tournament is
 * heard through the events.
 */
#include "net/services/BlitzTournamentService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "protocol/ModTournaments.pb.h"

using namespace protocol::blitz_tournaments;

BlitzTournamentService::BlitzTournamentService() : AbstractService(protocol::consts::BLITZ_TOURNAMENT) {
  RaiseOn(STATE_CHANGED, StateChangedEvent);
  // This message and the next come from the general tournaments module, hence the second protocol
  // header.
  RaiseOn(CURRENT_BATTLE_COMPLETE, CurrentBattleCompleteEvent);
  RaiseOn(FINAL_BATTLE_COMPLETE, FinalBattleCompleteEvent);
  RaiseOn(HEALTH_CHANGED, HealthChangedEvent);
  RaiseOn(JOIN_REQUEST_CANCELED, JoinRequestCancelledEvent);
  RaiseOn(FIGHTERS_COUNT_CHANGED, FightersCountChangedEvent);
}

Ref<AnswerToken<ProtoGetTournamentInfoAns>> BlitzTournamentService::GetTournamentInfo() {
  return Request<ProtoGetTournamentInfoAns>(GET_TOURNAMENT_INFO);
}

Ref<AnswerToken<ProtoGetTournamentListAns>> BlitzTournamentService::GetTournamentList() {
  return Request<ProtoGetTournamentListAns>(GET_TOURNAMENT_LIST);
}

Ref<AnswerToken<ProtoJoinQueueAns>> BlitzTournamentService::JoinQueue(uint32_t tournamentType) {
  return Request<ProtoJoinQueueAns>(JOIN_QUEUE, tournamentType);
}

Ref<AnswerToken<ProtoLeaveQueueAns>> BlitzTournamentService::LeaveQueue() {
  // Names no tournament type, unlike `JoinQueue`, so the caller can't choose which queue to leave.
  return Request<ProtoLeaveQueueAns>(LEAVE_QUEUE);
}

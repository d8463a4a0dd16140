/*
 * Sends the requests for attacking, scouting and paying off other players, and raises events on a
 * new duel, a payoff and changed state flags. Results of a player's own calls come through the
 * returned tokens, while the events have other message types.
 */
#include "net/services/DuelService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModDuel.pb.h"

using namespace protocol;
using namespace protocol::duel;

DuelService::DuelService() : AbstractService(consts::DUEL) {
  RaiseOn(NEW_DUEL, NewDuelEvent);
  RaiseOn(PAID_OFF, PaidOffEvent);
  RaiseOn(USER_STATE_FLAGS_CHANGED, UserStateFlagsChangedEvent);
}

Ref<AnswerToken<ProtoGetDuelsInfoAns>> DuelService::GetDuelsInfo(uint64_t opponentId) {
  return Request<ProtoGetDuelsInfoAns>(GET_DUELS_INFO, opponentId);
}

Ref<AnswerToken<ProtoGetUserInfoAns>> DuelService::GetUserInfo(const std::vector<uint64_t>& userIds) {
  // Takes a list, so several users can be asked about in one request.
  return Request<ProtoGetUserInfoAns>(GET_USER_INFO, userIds);
}

Ref<AnswerToken<ProtoAttackUserAns>> DuelService::Attack(uint64_t opponentId, uint32_t attackType) {
  // The attack type is passed on as a plain number, without a check here.
  return Request<ProtoAttackUserAns>(ATTACK, opponentId, attackType);
}

Ref<AnswerToken<ProtoPayOffAns>> DuelService::PayOff(uint64_t opponentId) {
  return Request<ProtoPayOffAns>(PAYOFF, opponentId);
}

Ref<AnswerToken<ProtoGetDuelStateInfoAns>> DuelService::GetDuelStateInfo() {
  return Request<ProtoGetDuelStateInfoAns>(GET_DUEL_STATE_INFO);
}

Ref<AnswerToken<ProtoPerformIntelligenceAns>> DuelService::PerformIntelligence(uint64_t opponentId,
                                                                               uint32_t intelligenceType) {
  return Request<ProtoPerformIntelligenceAns>(PERFORM_INTELLIGENCE, opponentId, intelligenceType);
}

Ref<AnswerToken<ProtoEmptyAns>> DuelService::UnsubscribeOpponent(uint64_t opponentId) {
  // Answered with an empty message, so the token tells of completion and carries no data.
  return Request<ProtoEmptyAns>(UNSUBSCRIBE_OPPONENT, opponentId);
}

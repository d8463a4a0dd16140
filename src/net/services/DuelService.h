/*
 * Declares the duel requests and three events. Message types are forward declared, so reading an
 * answer or a payload requires ModDuel.pb.h in the caller.
 */
#pragma once

#include <vector>

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::duel {
// A plain state message used as the payload of NewDuelEvent, distinct from
// ProtoGetDuelStateInfoAns.
class DuelStateInfo;
class ProtoAttackUserAns;
class ProtoDuelPaidOffEvt;
class ProtoDuelUserStateChangedEvt;
class ProtoGetDuelStateInfoAns;
class ProtoGetDuelsInfoAns;
class ProtoGetUserInfoAns;
class ProtoPayOffAns;
class ProtoPerformIntelligenceAns;
}  // namespace protocol::duel

/// Players attack players, scout them first, or pay an attacker off.
class DuelService final : public AbstractService {
 public:
  DuelService();

  Ref<AnswerToken<protocol::duel::ProtoGetDuelsInfoAns>> GetDuelsInfo(uint64_t opponentId);
  Ref<AnswerToken<protocol::duel::ProtoGetUserInfoAns>> GetUserInfo(const std::vector<uint64_t>& userIds);
  // Both arguments are integers of different width; swapped, they would still convert implicitly.
  Ref<AnswerToken<protocol::duel::ProtoAttackUserAns>> Attack(uint64_t opponentId, uint32_t attackType);
  Ref<AnswerToken<protocol::duel::ProtoPayOffAns>> PayOff(uint64_t opponentId);
  Ref<AnswerToken<protocol::duel::ProtoGetDuelStateInfoAns>> GetDuelStateInfo();
  Ref<AnswerToken<protocol::duel::ProtoPerformIntelligenceAns>> PerformIntelligence(
      uint64_t opponentId, uint32_t intelligenceType);
  /// The opponent's state is no longer of interest.
  Ref<AnswerToken<protocol::ProtoEmptyAns>> UnsubscribeOpponent(uint64_t opponentId);

  Event<Shared<protocol::duel::DuelStateInfo>> NewDuelEvent;
  // Not the type PayOff answers with, so the two need separate handlers.
  Event<Shared<protocol::duel::ProtoDuelPaidOffEvt>> PaidOffEvent;
  Event<Shared<protocol::duel::ProtoDuelUserStateChangedEvt>> UserStateFlagsChangedEvent;
};

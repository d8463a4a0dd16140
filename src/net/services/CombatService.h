/*
 * Implements the ICombatService interface on top of the request and event machinery of
 * AbstractService. A subclass may replace the two joining methods, while acting and reward
 * confirmation are final and stay the same for it.
 */
#pragma once

#include "net/services/AbstractService.h"
#include "net/services/ICombatService.h"

/// The fights of two.
class CombatService : public AbstractService, public ICombatService {
 public:
  CombatService();

  Ref<AnswerToken<protocol::combat::ProtoRequestCombatAns>> PutJoinRequest(
      protocol::combat::ProtoRequestCombatCmd_ArenaCombatTypes arenaCombatType,
      protocol::combat::CombatTypes combatType) override;
  Ref<OpToken<>> JoinToCombat() override;
  Ref<AnswerToken<protocol::ProtoDefaultAns>> PlayerAction(protocol::combat::PlayerActionTypes id,
                                                           const Shared<protocol::Point>& src,
                                                           const Shared<protocol::Point>& dst,
                                                           const Shared<protocol::SpellKey>& spellKey,
                                                           const std::vector<uint64_t>& targetUserIds) final;
  Ref<AnswerToken<protocol::ProtoEmptyAns>> RewardsGot() final;

 protected:
  // Lets a subclass run the same combat commands under its own service id; outside code can only
  // use the default one.
  explicit CombatService(int serviceId);
};

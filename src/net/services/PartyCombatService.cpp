/*
 * Runs party fights over the shared combat commands, but with message types of its own.
 */
#include "net/services/PartyCombatService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModPartyCombat.pb.h"

using namespace protocol;
using namespace protocol::partycombat;

PartyCombatService::PartyCombatService() : CombatService(consts::PARTY_COMBAT) {
  // Unqualified names find this class's events first, hiding the inherited ones.
  RaiseOn(combat::FIELD_CHANGED, FieldChangedEvent);
  RaiseOn(combat::SKILL_CHANGED, SkillsChangedEvent);
  RaiseOn(combat::COMBAT_COMPLETE, CombatCompleteEvent);
}

Ref<AnswerToken<ProtoRequestCombatAns>> PartyCombatService::PutJoinRequest(
    combat::CombatTypes combatType, const std::vector<int64_t>& parameters) {
  return Request<ProtoRequestCombatAns>(combat::PUT_JOIN_REQUEST, combatType, parameters);
}

Ref<OpToken<>> PartyCombatService::JoinToCombat() {
  // The token is returned as its base type; callers cast it back to `AnswerToken` of the party
  // module's `ProtoJoinToCombatAns`, not the one in `combat`.
  return Request<ProtoJoinToCombatAns>(combat::JOIN_TO_COMBAT);
}

#pragma once

#include "net/services/CombatService.h"

namespace protocol::combat {
enum CombatTypes : int;
}  // namespace protocol::combat
namespace protocol::partycombat {
class ProtoCombatCompleteEvt;
class ProtoFieldChangedEvt;
class ProtoRequestCombatAns;
class ProtoSkillsChangedEvt;
}  // namespace protocol::partycombat

/// The fights of many. It joins them by messages of its own, and three of its events take the place of the
/// inherited ones of the same name, which are never raised here.
class PartyCombatService final : public CombatService {
 public:
  PartyCombatService();

  using CombatService::PutJoinRequest;
  Ref<AnswerToken<protocol::partycombat::ProtoRequestCombatAns>> PutJoinRequest(
      protocol::combat::CombatTypes combatType, const std::vector<int64_t>& parameters);
  Ref<OpToken<>> JoinToCombat() override;

  Event<Shared<protocol::partycombat::ProtoSkillsChangedEvt>> SkillsChangedEvent;
  Event<Shared<protocol::partycombat::ProtoFieldChangedEvt>> FieldChangedEvent;
  Event<Shared<protocol::partycombat::ProtoCombatCompleteEvt>> CombatCompleteEvent;
};

/*
 * Gives the code around a fight one set of requests and events, whichever combat module runs it.
 * The requests are pure virtual and return tokens typed to their answers, while what happens
 * during the fight arrives separately through the event fields. Those fields are stored in this
 * base, so a deriving class has to raise them for subscribers who know only the interface. The
 * protobuf types are merely declared here, and code that reads an answer or a message must include
 * the generated header itself.
 */
#pragma once

#include <vector>

#include "framework/OpToken.h"

namespace protocol {
class Point;
class ProtoDefaultAns;
class ProtoDefaultUserCmd;
class ProtoEmptyAns;
class SpellKey;
}  // namespace protocol
namespace protocol::combat {
// A fixed underlying type lets the enums be declared without their values, which is enough to pass
// them by value below. It has to match the generated definition.
enum CombatTypes : int;
enum PlayerActionTypes : int;
enum ProtoRequestCombatCmd_ArenaCombatTypes : int;
class ProtoChatEvt;
class ProtoCombatCompleteEvt;
class ProtoCombatEventsEvt;
class ProtoCombatTerminatedEvt;
class ProtoEffectsChangedEvt;
class ProtoFieldChangedEvt;
class ProtoJumpToCombatEvt;
class ProtoPlayerActionEvt;
class ProtoPlayerAddedEvt;
class ProtoRequestCombatAns;
class ProtoShowHintEvt;
class ProtoSkillsChangedEvt;
class ProtoSpellAppliedEvt;
class ProtoSpellCoolDownChangedEvt;
class ProtoSwitchTurnEvt;
class ProtoThemeScoreChangedEvt;
}  // namespace protocol::combat

/// What a fight asks and hears, whichever module runs it, or the tutorial's script.
class ICombatService {
 public:
  // The two enums are distinct types, so arguments given in the wrong order don't compile.
  virtual Ref<AnswerToken<protocol::combat::ProtoRequestCombatAns>> PutJoinRequest(
      protocol::combat::ProtoRequestCombatCmd_ArenaCombatTypes arenaCombatType,
      protocol::combat::CombatTypes combatType) = 0;
  /// Answered by the module's own `ProtoJoinToCombatAns`:
  /// `As<AnswerToken<ProtoJoinToCombatAns>>(service->JoinToCombat())`.
  virtual Ref<OpToken<>> JoinToCombat() = 0;
  /// A cell or spell may be none.
  virtual Ref<AnswerToken<protocol::ProtoDefaultAns>> PlayerAction(
      protocol::combat::PlayerActionTypes id, const Shared<protocol::Point>& src,
      const Shared<protocol::Point>& dst, const Shared<protocol::SpellKey>& spellKey,
      const std::vector<uint64_t>& targetUserIds) = 0;
  virtual Ref<AnswerToken<protocol::ProtoEmptyAns>> RewardsGot() = 0;

  Event<Shared<protocol::combat::ProtoJumpToCombatEvt>> JumpToCombatEvent;
  Event<Shared<protocol::combat::ProtoSwitchTurnEvt>> SwitchTurnEvent;
  // Which event a handler joins depends on the static type it subscribes through:
  // `PartyCombatService` has its own event of this name, and of `SkillsChangedEvent` and
  // `CombatCompleteEvent`, with other message types.
  Event<Shared<protocol::combat::ProtoFieldChangedEvt>> FieldChangedEvent;
  Event<Shared<protocol::combat::ProtoPlayerActionEvt>> PlayersActionEvent;
  Event<Shared<protocol::combat::ProtoCombatEventsEvt>> CombatEventsEvent;
  Event<Shared<protocol::combat::ProtoCombatCompleteEvt>> CombatCompleteEvent;
  Event<Shared<protocol::combat::ProtoShowHintEvt>> ShowHintEvent;
  Event<Shared<protocol::combat::ProtoCombatTerminatedEvt>> CombatTerminatedEvent;
  Event<Shared<protocol::combat::ProtoSkillsChangedEvt>> SkillsChangedEvent;
  Event<Shared<protocol::combat::ProtoSpellCoolDownChangedEvt>> CooldownChangedEvent;
  Event<Shared<protocol::combat::ProtoSpellAppliedEvt>> SpellAppliedEvent;
  Event<Shared<protocol::combat::ProtoEffectsChangedEvt>> EffectsChangedEvent;
  Event<Shared<protocol::combat::ProtoChatEvt>> ChatEventEvent;
  Event<Shared<protocol::combat::ProtoPlayerAddedEvt>> PlayerAddedEvent;
  // Carries a common `ProtoDefaultUserCmd`, unlike its neighbours, whose messages come from the
  // combat namespace.
  Event<Shared<protocol::ProtoDefaultUserCmd>> PlayerRemovedEvent;
  Event<Shared<protocol::combat::ProtoThemeScoreChangedEvt>> ThemeScoreChangedEvt;

 protected:
  // Protected and not virtual: a service can be used through this interface but not deleted
  // through it, so its owner must hold it by another type.
  ~ICombatService() = default;
};

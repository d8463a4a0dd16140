/*
 * Sends the requests of a fight and raises events for its progress, from the jump into combat to
 * its completion or termination. Both constructors end in the same registration code, so a derived
 * service with another id gets the same events.
 */
#include "net/services/CombatService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModCombat.pb.h"

using namespace protocol;
using namespace protocol::combat;

// Delegates, so the registrations run once, in the constructor below.
CombatService::CombatService() : CombatService(consts::STONE_GAME) {}

CombatService::CombatService(int serviceId) : AbstractService(serviceId) {
  // The event members are not declared in this class but come from its bases, which are
  // constructed before this body runs.
  RaiseOn(JUMP_TO_COMBAT, JumpToCombatEvent);
  RaiseOn(PLAYERS_ACTION, PlayersActionEvent);
  RaiseOn(SWITCH_TURN, SwitchTurnEvent);
  RaiseOn(FIELD_CHANGED, FieldChangedEvent);
  RaiseOn(SKILL_CHANGED, SkillsChangedEvent);
  RaiseOn(COMBAT_EVENT, CombatEventsEvent);
  RaiseOn(CHAT_EVENT, ChatEventEvent);
  RaiseOn(DISPLAY_HINT, ShowHintEvent);
  RaiseOn(COOL_DOWN_CHANGED, CooldownChangedEvent);
  RaiseOn(EFFECTS_CHANGED, EffectsChangedEvent);
  RaiseOn(SPELL_APPLIED, SpellAppliedEvent);
  RaiseOn(PLAYER_ADDED, PlayerAddedEvent);
  RaiseOn(PLAYER_REMOVED, PlayerRemovedEvent);
  RaiseOn(THEME_SCORE_CHANGED, ThemeScoreChangedEvt);
  RaiseOn(COMBAT_COMPLETE, CombatCompleteEvent);
  RaiseOn(COMBAT_TERMINATED, CombatTerminatedEvent);
}

Ref<AnswerToken<ProtoRequestCombatAns>> CombatService::PutJoinRequest(
    ProtoRequestCombatCmd_ArenaCombatTypes arenaCombatType, CombatTypes combatType) {
  // By hand, since the party module's own request of this command is another one.
  ProtoRequestCombatCmd request;
  request.set_combat_type(arenaCombatType);
  request.set_combat_kind(combatType);
  // Passes the address of a local, which is valid only until this method returns.
  return Send<ProtoRequestCombatAns>(PUT_JOIN_REQUEST, &request);
}

// The AnswerToken is returned as a plain OpToken, so the signature does not tell callers the
// answer type.
Ref<OpToken<>> CombatService::JoinToCombat() { return Request<ProtoJoinToCombatAns>(JOIN_TO_COMBAT); }

Ref<AnswerToken<ProtoDefaultAns>> CombatService::PlayerAction(PlayerActionTypes id, const Shared<Point>& src,
                                                              const Shared<Point>& dst,
                                                              const Shared<SpellKey>& spellKey,
                                                              const std::vector<uint64_t>& targetUserIds) {
  // The action goes in twice: its name fills the text beside the command, and the id itself is the
  // first request argument. A name of Hit would give the text _Hit.
  return Request<ProtoDefaultAns>({PLAYER_ACTION, "_{}", ProgramName(id)}, id, src, dst, spellKey,
                                  targetUserIds);
}

Ref<AnswerToken<ProtoEmptyAns>> CombatService::RewardsGot() { return Request<ProtoEmptyAns>(REWARDS_GOT); }

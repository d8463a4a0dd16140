/*
 * Turns calls about a clan's spells into requests to the magic tower module, and the module's
 * pushes into events. The constructor ties each push command to one event, and every other method
 * makes a single request and returns its token. No progress is stored here, so callers follow a
 * spell through the answers and events.
 */
#include "net/services/MagicTowerService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMagicTower.pb.h"
#include "protocol/ModSchool.pb.h"

using namespace protocol;
using namespace protocol::magicTower;
using protocol::school::ProtoGetSchoolInfoAns;

MagicTowerService::MagicTowerService() : AbstractService(consts::MAGIC_TOWER) {
  RaiseOn(LEARN_SPELL_ACCELERATED, LearnSpellAcceleratedEvent);
  RaiseOn(LEARN_SPELL_FINISHED, LearnSpellFinishedEvent);
  RaiseOn(LEARN_SPELL_CANCELED, LearnSpellCanceledEvent);
  RaiseOn(LEARN_SPELL_STARTED, LearnSpellStartedEvent);
  RaiseOn(SPELL_USED, SpellUsedEvent);
  RaiseOn(SPELL_ACTION_EXPIRED, SpellActionExpiredEvent);
}

Ref<AnswerToken<ProtoGetSchoolInfoAns>> MagicTowerService::GetMagicTowerInfo(uint64_t clanId) {
  return Request<ProtoGetSchoolInfoAns>(GET_MAGIC_TOWER_INFO, clanId);
}

Ref<AnswerToken<ProtoStartLearnSpellAns>> MagicTowerService::StartLearnSpell(uint32_t spellId) {
  return Request<ProtoStartLearnSpellAns>(START_LEARN_SPELL, spellId);
}

Ref<AnswerToken<ProtoEmptyAns>> MagicTowerService::CancelLearnSpell(uint32_t spellId) {
  return Request<ProtoEmptyAns>(CANCEL_LEARN_SPELL, spellId);
}

Ref<AnswerToken<ProtoAccelerateLearnSpellAns>> MagicTowerService::AccelerateLearnSpell(uint32_t spellId,
                                                                                       uint64_t clanId) {
  // The clan goes first in the request, the reverse of this method's parameters:
  // `AccelerateLearnSpell(7, 900)` passes 900, then 7.
  return Request<ProtoAccelerateLearnSpellAns>(ACCELERATE_LEARN_SPELL, clanId, spellId);
}

Ref<AnswerToken<ProtoDefaultAns>> MagicTowerService::UseSpell(uint32_t spellId) {
  return Request<ProtoDefaultAns>(USE_SPELL, spellId);
}

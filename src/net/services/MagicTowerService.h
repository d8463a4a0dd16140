/*
 * Declares the requests and events for learning, speeding up, cancelling and using spells. A
 * request's own answer comes through the token it returns, while changes pushed by the module come
 * through the public events.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoDefaultAns;
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::magicTower {
class ProtoAccelerateLearnSpellAns;
class ProtoLearnSpellAcceleratedEvt;
class ProtoLearnSpellCanceledEvt;
class ProtoLearnSpellFinishedEvt;
class ProtoLearnSpellStartedEvt;
class ProtoSpellActionExpiredEvt;
class ProtoSpellUsedEvt;
class ProtoStartLearnSpellAns;
}  // namespace protocol::magicTower
namespace protocol::school {
// Borrowed from the school module: `GetMagicTowerInfo` is answered with this type, so code that
// reads the answer needs `ModSchool.pb.h`.
class ProtoGetSchoolInfoAns;
}  // namespace protocol::school

/// The magic tower, where a clan learns and uses spells.
class MagicTowerService final : public AbstractService {
 public:
  MagicTowerService();

  Ref<AnswerToken<protocol::school::ProtoGetSchoolInfoAns>> GetMagicTowerInfo(uint64_t clanId);
  Ref<AnswerToken<protocol::magicTower::ProtoStartLearnSpellAns>> StartLearnSpell(uint32_t spellId);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> CancelLearnSpell(uint32_t spellId);
  // Swapped arguments still compile, and the clan id would then be cut to its low 32 bits.
  Ref<AnswerToken<protocol::magicTower::ProtoAccelerateLearnSpellAns>> AccelerateLearnSpell(uint32_t spellId,
                                                                                            uint64_t clanId);
  Ref<AnswerToken<protocol::ProtoDefaultAns>> UseSpell(uint32_t spellId);

  // An event here is raised only through its `RaiseOn` line in the constructor, so a new one needs
  // both.
  Event<Shared<protocol::magicTower::ProtoLearnSpellAcceleratedEvt>> LearnSpellAcceleratedEvent;
  Event<Shared<protocol::magicTower::ProtoLearnSpellFinishedEvt>> LearnSpellFinishedEvent;
  Event<Shared<protocol::magicTower::ProtoLearnSpellCanceledEvt>> LearnSpellCanceledEvent;
  Event<Shared<protocol::magicTower::ProtoLearnSpellStartedEvt>> LearnSpellStartedEvent;
  Event<Shared<protocol::magicTower::ProtoSpellUsedEvt>> SpellUsedEvent;
  Event<Shared<protocol::magicTower::ProtoSpellActionExpiredEvt>> SpellActionExpiredEvent;
};

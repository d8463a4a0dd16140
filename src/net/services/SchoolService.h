/*
 * Declares the requests and events for learning spells. A request returns a token, through which
 * the caller gets the answer; what the server reports unasked comes through the events. The
 * message classes are only declared here, so whoever reads an answer or an event must include
 * protocol/ModSchool.pb.h.
 */
#pragma once

#include "net/services/AbstractService.h"

namespace protocol {
class ProtoEmptyAns;
}  // namespace protocol
namespace protocol::school {
class ProtoAccelerateLearnSpellAns;
class ProtoGetSchoolInfoAns;
class ProtoGetUserSpellsAns;
class ProtoLearnSpellAcceleratedEvt;
class ProtoLearnSpellCanceledEvt;
class ProtoLearnSpellFinishedEvt;
class ProtoLearnSpellStartedEvt;
class ProtoStartLearnSpellAns;
}  // namespace protocol::school

/// The spell schools on players' isles.
class SchoolService final : public AbstractService {
 public:
  SchoolService();

  Ref<AnswerToken<protocol::school::ProtoGetSchoolInfoAns>> GetSchoolInfo(uint64_t ownerId);
  Ref<AnswerToken<protocol::school::ProtoGetUserSpellsAns>> GetUserSpells();
  Ref<AnswerToken<protocol::school::ProtoStartLearnSpellAns>> StartLearnSpell(uint32_t spellId);
  Ref<AnswerToken<protocol::ProtoEmptyAns>> CancelLearnSpell(uint32_t spellId);
  Ref<AnswerToken<protocol::school::ProtoAccelerateLearnSpellAns>> AccelerateLearnSpell(uint32_t spellId,
                                                                                        uint64_t ownerId);

  // RaiseOn keeps a reference to each of these events, not a copy, so they must stay at their
  // address as long as pushes can come.
  Event<Shared<protocol::school::ProtoLearnSpellAcceleratedEvt>> LearnSpellAccelerated;
  Event<Shared<protocol::school::ProtoLearnSpellFinishedEvt>> LearnSpellFinished;
  Event<Shared<protocol::school::ProtoLearnSpellCanceledEvt>> LearnSpellCanceled;
  Event<Shared<protocol::school::ProtoLearnSpellStartedEvt>> LearnSpellStarted;
};

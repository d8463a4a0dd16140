/*
 * Sends the requests about learning spells and ties four pushes to events. Each method gives a
 * command id, a log name and its values to Request, which writes the values into the message and
 * returns the token that the answer completes. Named replaces the name taken from the schema, so
 * the log shows the longer names written here.
 */
#include "net/services/SchoolService.h"

#include "net/services/ServiceTable.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModSchool.pb.h"

using namespace protocol;
using namespace protocol::school;

SchoolService::SchoolService() : AbstractService(consts::SCHOOL) {
  RaiseOn(LEARN_SPELL_ACCELERATED, LearnSpellAccelerated);
  RaiseOn(LEARN_SPELL_FINISHED, LearnSpellFinished);
  RaiseOn(LEARN_SPELL_CANCELED, LearnSpellCanceled);
  RaiseOn(LEARN_SPELL_STARTED, LearnSpellStarted);
}

Ref<AnswerToken<ProtoGetSchoolInfoAns>> SchoolService::GetSchoolInfo(uint64_t ownerId) {
  return Request<ProtoGetSchoolInfoAns>(
      ServiceCommand::Named(GET_SCHOOL_INFO, "MagicTowerCommands.ProtoGetSchoolInfoCmd"), ownerId);
}

Ref<AnswerToken<ProtoGetUserSpellsAns>> SchoolService::GetUserSpells() {
  return Request<ProtoGetUserSpellsAns>(
      ServiceCommand::Named(GET_USER_SPELLS, "MagicTowerCommands.ProtoGetUserSpellsCmd"));
}

Ref<AnswerToken<ProtoStartLearnSpellAns>> SchoolService::StartLearnSpell(uint32_t spellId) {
  return Request<ProtoStartLearnSpellAns>(
      ServiceCommand::Named(START_LEARN_SPELL, "MagicTowerCommands.ProtoStartLearnSpellCmd"), spellId);
}

Ref<AnswerToken<ProtoEmptyAns>> SchoolService::CancelLearnSpell(uint32_t spellId) {
  return Request<ProtoEmptyAns>(
      ServiceCommand::Named(CANCEL_LEARN_SPELL, "MagicTowerCommands.ProtoCancelLearnSpellCmd"), spellId);
}

// The owner fills the first field, though the parameters list the spell first. Both are plain
// numbers, so RequestWriter would not notice a swap: it counts fields and checks their kind, not
// their meaning.
Ref<AnswerToken<ProtoAccelerateLearnSpellAns>> SchoolService::AccelerateLearnSpell(uint32_t spellId,
                                                                                   uint64_t ownerId) {
  return Request<ProtoAccelerateLearnSpellAns>(
      ServiceCommand::Named(ACCELERATE_LEARN_SPELL, "MagicTowerCommands.ProtoAccelerateLearnSpellCmd"),
      ownerId, spellId);
}

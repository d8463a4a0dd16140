#pragma once

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "session/school/SchoolModel.h"

namespace protocol {
class ProtoEmptyAns;
}
namespace protocol::school {
class ProtoAccelerateLearnSpellAns;
class ProtoGetSchoolInfoAns;
class ProtoLearnSpellAcceleratedEvt;
class ProtoLearnSpellCanceledEvt;
class ProtoLearnSpellFinishedEvt;
class ProtoLearnSpellStartedEvt;
}  // namespace protocol::school

/// A mage school: the player's own, or that of whose isle he visits. Spells change only when the server tells
/// it.
class SchoolController final : public AbstractController<SchoolModel, SchoolEvents> {
 public:
  using AbstractController::AbstractController;

  void GetSchoolInfo();
  /// The next level. Does nothing while another one is asked for.
  void LearnSpell(uint32_t selectedSpell);
  /// Finishes it for diamonds. False if it isn't being learnt.
  bool TryAccelerateSpell(uint32_t spellId);
  /// Does nothing if it has been learnt meanwhile.
  void CancelSpell(uint32_t selectedSpell);
  /// What the player gets back for it.
  protocol::ResourceSet GetCancelImproveMonetBack(const SchoolSpellData& spell) const;

 private:
  void HandleRun() override;
  void RequestFirstData() override { GetSchoolInfo(); }
  void HandleSchool(AnswerToken<protocol::school::ProtoGetSchoolInfoAns>& token);
  Task<> Learn(uint32_t spellId);
  void HandleAccelerated(AnswerToken<protocol::school::ProtoAccelerateLearnSpellAns>& token,
                         uint32_t spellId);
  void HandleCancelAnswered(AnswerToken<protocol::ProtoEmptyAns>& token, uint32_t spellId);

  void HandleStarted(const Shared<protocol::school::ProtoLearnSpellStartedEvt>& news);
  void HandleLeftChanged(const Shared<protocol::school::ProtoLearnSpellAcceleratedEvt>& news);
  void HandleCanceled(const Shared<protocol::school::ProtoLearnSpellCanceledEvt>& news);
  void HandleFinished(const Shared<protocol::school::ProtoLearnSpellFinishedEvt>& news);
  /// False if this school doesn't have it.
  bool SetLeft(uint64_t ownerId, uint32_t spellId, uint64_t milliseconds);
  void TellState(uint32_t spellId);
  Ref<SchoolSpellData> Spell(uint32_t spellId) const;
};

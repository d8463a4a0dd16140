#pragma once

#include "combat/core/CombatController.h"
#include "competition/vortex/VortexCombatModel.h"

class PartyCombatService;
namespace protocol::partycombat {
class ProtoCombatCompleteEvt;
class ProtoFieldChangedEvt;
class ProtoRequestCombatAns;
class ProtoSkillsChangedEvt;
}  // namespace protocol::partycombat

/// Leads the player into a fight of two squads. Its module tells changes and the end in messages of its own,
/// which become those that all fights share.
class VortexCombatController
    : public ModeController<CombatController, VortexCombatModel, VortexCombatEvents> {
 public:
  VortexCombatController(Ref<VortexCombatModel> model, Ref<VortexCombatEvents> events,
                         Ref<PartyCombatService> service);
  ~VortexCombatController() override;

  void NotifyShowViewProcessComplete() override;

 protected:
  /// The end, with what the player has won.
  virtual void HandleComplete(const Shared<protocol::partycombat::ProtoCombatCompleteEvt>& message);

  void RequestFight() override;
  bool TryHandleJoinError(int32_t errorCode) override;
  void HandleJoinToCombatInfoChanged() override;
  void AddCombatServiceEventsHandlers() override;
  void HandleSwitchTurn(const Shared<protocol::combat::ProtoSwitchTurnEvt>& message) override;
  /// Only those that are named: all others keep theirs.
  std::vector<Ref<CombatSpellData>> HandleCoolDowns(
      const protocol::combat::ProtoSpellCoolDownChangedEvt& cooldowns) override;
  /// There are none here.
  void HandleShowHintServiceEvent(const Shared<protocol::combat::ProtoShowHintEvt>&) override {}

 private:
  void HandlePutJoinRequest(AnswerToken<protocol::partycombat::ProtoRequestCombatAns>& token);
  void HandleJoinToCombat(OpToken<>& token);
  void HandleSquadsSkillsChanged(const Shared<protocol::partycombat::ProtoSkillsChangedEvt>& message);
  void HandleSharedFieldChanged(const Shared<protocol::partycombat::ProtoFieldChangedEvt>& message);
  uint32_t MinLevel() const;

  Ref<PartyCombatService> _partyService;
};

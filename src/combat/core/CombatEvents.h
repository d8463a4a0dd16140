#pragma once

#include <vector>

#include "engine/Shared.h"
#include "framework/AbstractMVCEvents.h"

class BackTime;
class CombatFieldChangesConvItem;
class CombatModel;
class CombatPlayer;
class CombatSpellData;
namespace protocol::combat {
enum TurnStates : int;
class ProtoCombatEventsEvt;
class ProtoCombatTerminatedEvt;
class ProtoShowHintEvt;
}  // namespace protocol::combat

/// What happens in a fight, for all that shows it or counts it. `InitEvent` comes when it has been joined.
/// Any of them may end the fight: whoever raises one finds model and events whole behind it.
class CombatEvents : public AbstractMVCEvents {
 public:
  using Players = std::vector<Ref<CombatPlayer>>;

  /// The server has ended it, whatever its stage.
  Event<const Shared<protocol::combat::ProtoCombatTerminatedEvt>&> CombatTerminatedEvent;
  Event<const Ref<BackTime>&> StartAwaitCombat;
  Event<const Ref<CombatModel>&> FinishAwaitCombat;
  /// A change of the field is to be played now.
  Event<const Ref<CombatFieldChangesConvItem>&> CombatGameEvents;
  /// All changes have been played.
  Event<> CombatGameEventsFinish;
  Event<const Shared<protocol::combat::ProtoCombatEventsEvt>&> SkillsWorkedEvents;
  /// The fight's scene is to be shown.
  Event<> RequestPrepareView;
  Event<const Ref<CombatPlayer>&> PlayerAdded;
  Event<const Ref<CombatPlayer>&> PlayerRemoved;
  Event<protocol::combat::TurnStates> SwitchTurn;
  Event<const Shared<protocol::combat::ProtoShowHintEvt>&> DisplayHintEvent;
  /// Column and row of the target, then of the source.
  Event<int32_t, int32_t, int32_t, int32_t> SwapStonesRequest;
  /// Column and row of the source, then of the target.
  Event<int32_t, int32_t, int32_t, int32_t> SwapStonesError;
  Event<const std::vector<Ref<CombatSpellData>>&> CooldownChanged;
  Event<const Ref<CombatSpellData>&> SpellUsed;
  /// The caster and the targets, of whom there may be none.
  Event<const Ref<CombatPlayer>&, const Ref<CombatSpellData>&, const Players&> SpellApplied;
  /// The one before and the one now; either may be none.
  Event<const Ref<CombatSpellData>&, const Ref<CombatSpellData>&> SelectedSpellChanged;
  Event<const Players&> EffectsChanged;
  Event<const Players&> UserSkillsChanged;
  Event<const Ref<CombatPlayer>&> UserBalanceChanged;
  /// The text may have marks of its own; players' words come without.
  Event<const Ref<CombatPlayer>&, const std::string&> ChatEvent;
};

/// For fights in which several players form a side.
class TeamCombatEvents : public CombatEvents {};

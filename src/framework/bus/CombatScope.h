/*
 * Declares the events of a fight: the monster attack or kick, the start, the combos, spells and
 * elixirs used during it, and the finish. The finish arguments extend those of the start, so a
 * listener can read the fight's type at both ends.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Fights of every mode.
class CombatScope final : public AbstractEventBusScope {
 public:
  /// The arena also tells which fight was asked for.
  struct CombatEventArgs : BaseEventBusEventArgs {
    protocol::combat::CombatTypes CombatType{};
    Ref<arena::ArenaCombatRequested> ArenaCombatRequested;
    Ref<arena::AttackRequestedMonster> AttackRequestedMonster;
  };

  struct CombatFinishedEventArgs : CombatEventArgs {
    // Zero until the raiser sets it.
    uint64_t OpponentId = 0;
    bool IsWin = false;
  };

  struct AttackMonsterEventArgs : BaseEventBusEventArgs {
    Ref<arena::AttackRequestedMonster> AttackRequestedMonster;
  };

  struct KickMonsterEventArgs : BaseEventBusEventArgs {
    Ref<::MonsterData> MonsterData;
    uint64_t OwnerId = 0;  // of the isle
  };

  // IsPlayersStep tells the player's own combos from the opponent's.
  struct ComboEventArgs : BaseEventBusEventArgs {
    int32_t NumStones = 0;
    protocol::combat::StonesTypes StonesType{};
    bool IsPlayersStep = false;
  };

  // One type for two events: UseSpellEvent and UseElixirEvent decide how the id must be read.
  struct UseSpellArgs : BaseEventBusEventArgs {
    uint32_t SpellId = 0;  // or the elixir's
  };

  BusEvent<CombatEventArgs> CombatStartedEvent{this};
  BusEvent<CombatFinishedEventArgs> CombatFinishedEvent{this};
  BusEvent<AttackMonsterEventArgs> AttackMonsterEvent{this};
  BusEvent<KickMonsterEventArgs> KickMonsterEvent{this};
  BusEvent<ComboEventArgs> ComboEvent{this};
  BusEvent<UseSpellArgs> UseSpellEvent{this};
  BusEvent<UseSpellArgs> UseElixirEvent{this};
};

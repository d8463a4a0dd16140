/*
 * Passes what happens in a fight on to the combat scope of the event bus. OnMade subscribes one
 * handler to each of three inherited events, and each handler publishes its bus event with the
 * values it was given.
 */
#include "combat/arena/ArenaCombatEventStatisticsObserver.h"

#include "framework/bus/CombatScope.h"
#include "framework/EventBus.h"

void ArenaCombatEventStatisticsObserver::OnMade() {
  // The base sets itself up first, then the handlers here are added to its events.
  CombatEventStatisticsObserver::OnMade();
  OnUseSpell += {this, &ArenaCombatEventStatisticsObserver::OnUseSpellHandler};
  OnUseElixir += {this, &ArenaCombatEventStatisticsObserver::OnUseElixirHandler};
  OnMatchStones += {this, &ArenaCombatEventStatisticsObserver::OnMatchStonesHandler};
}

void ArenaCombatEventStatisticsObserver::OnUseSpellHandler(uint32_t spellId) {
  EventBus::Instance().CombatScope->UseSpellEvent.Publish([&](auto& args) { args.SpellId = spellId; });
}

void ArenaCombatEventStatisticsObserver::OnUseElixirHandler(uint32_t spellId) {
  // An elixir is reported by a spell id too, but as an event of its own, so listeners needn't tell
  // them apart.
  EventBus::Instance().CombatScope->UseElixirEvent.Publish([&](auto& args) { args.SpellId = spellId; });
}

void ArenaCombatEventStatisticsObserver::OnMatchStonesHandler(int32_t count,
                                                              protocol::combat::StonesTypes colour,
                                                              bool isMine) {
  EventBus::Instance().CombatScope->ComboEvent.Publish([&](auto& args) {
    args.NumStones = count;
    args.StonesType = colour;
    args.IsPlayersStep = isMine;
  });
}

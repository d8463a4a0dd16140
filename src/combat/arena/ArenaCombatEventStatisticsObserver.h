/*
 * Forwards spells, elixirs and matched stones of an arena fight to the event bus, by subscribing
 * to the base's events once it is made.
 */
#pragma once

#include "combat/core/CombatEventStatisticsObserver.h"

/// Tells the event bus.
class ArenaCombatEventStatisticsObserver final : public CombatEventStatisticsObserver {
 public:
  using CombatEventStatisticsObserver::CombatEventStatisticsObserver;

 protected:
  void OnMade() override;

 private:
  void OnUseSpellHandler(uint32_t spellId);
  void OnUseElixirHandler(uint32_t spellId);
  void OnMatchStonesHandler(int32_t count, protocol::combat::StonesTypes colour, bool isMine);
};

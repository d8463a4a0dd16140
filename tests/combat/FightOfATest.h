/*
 * Stands in for a combat: the run and query methods answer true whatever they are given, and the
 * state stays at Await until a test writes it or Dispose, which Leave calls, sets None.
 */
#pragma once

#include "session/combat/ICombat.h"

/// Waits until the test says otherwise.
class FightOfATest final : public Object, public ICombat {
 public:
  bool IsRun() const override { return true; }
  CombatStates GetState() const override { return state; }
  bool IsCurrent() const override { return true; }
  bool IsOnScreen() const override { return true; }
  bool TryRun() override { return true; }
  bool TryRun(const protocol::ResourceSet&) override { return true; }
  void Stop() override {}
  void Dispose() override { state = CombatStates::None; }
  void Leave() override { Dispose(); }

  CombatStates state = CombatStates::Await;
};

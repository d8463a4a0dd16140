#pragma once

#include "competition/tournaments/CupCombat.h"

/// A gladiator's battle, the player's own, or that of somebody whom he watches.
class TournamentCombat final : public CupCombat {
 public:
  using CupCombat::CupCombat;

 protected:
  void InitMVC() override;
};

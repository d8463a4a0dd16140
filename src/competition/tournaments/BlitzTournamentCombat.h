#pragma once

#include "competition/tournaments/CupCombat.h"

/// The player's battle in a quick tournament.
class BlitzTournamentCombat final : public CupCombat {
 public:
  using CupCombat::CupCombat;

 protected:
  void InitMVC() override;
};

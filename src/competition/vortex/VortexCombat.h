#pragma once

#include "combat/core/AbstractCombat.h"
#include "competition/vortex/VortexCombatModel.h"

/// A fight of two squads in the vortex. The server finds friends and rivals.
class VortexCombat final : public AbstractCombat {
 public:
  VortexCombat(Ref<IGame> game, Ref<UserData> loggedUser, Ref<UserData> user, Ref<BackTime> await);

  /// A new one for the player, who pays for it. False if nothing came of it, which he has been told.
  static bool TryRunNew(const Ref<IGame>& game);

  /// His level is one of those that may enter.
  bool Avail() const;

 protected:
  bool CheckRunRestrictions() override;
  void InitMVC() override;

 private:
  VortexCombatModel::Levels _levelRangeForAvail;
};

#pragma once

#include "combat/core/AbstractCombat.h"
#include "session/season/WorldAxisModel.h"

class ColossusCombatLauncher;

/// A fight of the player's squad for a colossus.
class ColossusCombat final : public AbstractCombat {
 public:
  /// `colossus`: empty if the server has not told for which one. The launcher hears of the fight's end.
  ColossusCombat(Ref<IGame> game, Ref<UserData> user, Ref<BackTime> await,
                 Row<protocol::dic::ColossusDic> colossus, Ref<ColossusCombatLauncher> launcher);
  ~ColossusCombat() override;

  void Dispose() override;

 private:
  void InitMVC() override;

  const Row<protocol::dic::ColossusDic> _colossus;
  Ref<ColossusCombatLauncher> _launcher;
};

#pragma once

#include "combat/arena/ArenaRequests.h"
#include "combat/core/AbstractCombat.h"

class ArenaCombatEventStatisticsObserver;

/// A fight against another player or a monster:
///
///     ArenaCombat::TryRun(Game(), Make<arena::AttackRequestedMonster>(isle->Model()));
///
/// One that is lost with the program or the line is taken up again by itself.
class ArenaCombat final : public AbstractCombat {
 public:
  using ArenaCombatTypes = protocol::combat::ProtoRequestCombatCmd_ArenaCombatTypes;
  using Price = BattleAccount::Price;

  using AbstractCombat::AbstractCombat;
  ~ArenaCombat() override;
  void Dispose() override;

  // False if nothing came of it: the player can't pay, and has been told so, or another such fight is still
  // there.

  using AbstractCombat::TryRun;
  static bool TryRun(const Ref<IGame>& game, const Ref<arena::AttackRequestedMonster>& monster);
  /// Searches a player. `fromArena`: from the battles hub. With `await` the server runs it already, and
  /// nothing is paid.
  static bool TryRun(const Ref<IGame>& game, ArenaCombatTypes type, bool fromArena, Ref<BackTime> await = {});

  /// One that the server runs already, of which no more is known. Still to be started.
  static Ref<ICombat> Run(const Ref<IGame>& game, Ref<BackTime> await);

  /// None for an unknown type, or if the static data has no price.
  static Price PriceOf(ArenaCombatTypes type, const BattleAccount& account, const UserData& user);

 protected:
  void InitMVC() override;

 private:
  static Ref<ArenaCombat> Create(const Ref<IGame>& game, Ref<BackTime> await);

  Ref<arena::AttackRequestedMonster> _monsterRequest;
  Ref<arena::ArenaCombatRequested> _arenaRequest;
  Ref<ArenaCombatEventStatisticsObserver> _eventStatisticsObserver;
};

#pragma once

#include "combat/core/AbstractCombat.h"

class ThemeDuelCombatEventStatisticsObserver;
namespace protocol::combat {
enum ProtoRequestCombatCmd_ArenaCombatTypes : int;
}

/// A fight of the event of theme duels, whose own stones bring points.
class ThemeDuelCombat final : public AbstractCombat {
 public:
  /// By level or by power.
  using Way = protocol::combat::ProtoRequestCombatCmd_ArenaCombatTypes;

  ThemeDuelCombat(const Ref<IGame>& game, const Ref<UserData>& user, Ref<BackTime> await, Way matchmakingWay);
  ~ThemeDuelCombat() override;
  void Dispose() override;

  using AbstractCombat::TryRun;
  /// Looks for an opponent. False if nothing came of it: the player can't pay, and has been told so, or
  /// another such fight is still there. With `await` the server runs it already, and nothing is paid.
  static bool TryRun(const Ref<IGame>& game, Way matchmakingWay, Ref<BackTime> await = {});
  /// Of the next one; none without an event.
  static Shared<const protocol::ResourceSet> PriceOf(const IGame& game);

 private:
  void InitMVC() override;

  const Way _matchmakingWay;
  Ref<ThemeDuelCombatEventStatisticsObserver> _eventStatisticsObserver;
};

#pragma once

#include "session/accounts/AccountDataDecorator.h"
#include "session/isles/IMonsterSource.h"

namespace protocol::combat {
enum ProtoRequestCombatCmd_ArenaCombatTypes : int;
}

namespace arena {

/// A search for another player.
class ArenaCombatRequested final : public Object {
 public:
  /// Unknown if it was none.
  protocol::combat::ProtoRequestCombatCmd_ArenaCombatTypes RequestedCombatType{};
  /// By the buttons of the battles hub.
  bool FromArena = false;
};

/// The monster to attack: the one that is in its place now.
class AttackRequestedMonster : public Object {
 public:
  using Price = BattleAccount::Price;

  explicit AttackRequestedMonster(Ref<IMonsterSource> source);
  ~AttackRequestedMonster() override;

  virtual Ref<MonsterData> Monster() const { return _monster; }
  /// Whose isle it is on; 0 for the cave.
  uint64_t OwnerId() const { return _source->OwnerId(); }
  bool FromCave() const { return OwnerId() == 0; }

  /// False once it has left or made way for another one.
  virtual bool IsMonsterExist() const { return _source->Monster() == Monster(); }

  // None: it can't be attacked.

  virtual Price GetStartMonsterAttackCost(const BattleAccount& account) const;
  /// After a defeat.
  virtual Price GetResumeMonsterAttackCost(const BattleAccount& account) const {
    return GetStartMonsterAttackCost(account);
  }

 private:
  Ref<IMonsterSource> _source;
  Ref<MonsterData> _monster;
};

}  // namespace arena

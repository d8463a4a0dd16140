/*
 * Remembers which monster was to be attacked and prices the attack.
 */
#include "combat/arena/ArenaRequests.h"

#include "data/monsters/MonsterData.h"

namespace arena {

// The source must not be null. The header declares `_source` before `_monster`; that order is
// needed, as the second is read from the first.
AttackRequestedMonster::AttackRequestedMonster(Ref<IMonsterSource> source)
    : _source(std::move(source)), _monster(_source->Monster()) {}

AttackRequestedMonster::~AttackRequestedMonster() = default;

AttackRequestedMonster::Price AttackRequestedMonster::GetStartMonsterAttackCost(
    const BattleAccount& account) const {
  const auto monster = Monster();
  return monster && monster->HasMonster() ? account.GetMonsterAttackCost(monster->MonsterDic()) : Price();
}

}  // namespace arena

#pragma once

#include "practice/combat/Referee.h"
#include "practice/server/GameServer.h"

namespace practice {

/// Anybody as a fighter, by his record and the spells that he knows.
Referee::Fighter FighterOf(GameServer& server, uint64_t id);
Referee::Fighter FighterOfMonster(GameServer& server, uint32_t monster);
Referee::Spell SpellOf(GameServer& server, uint32_t id, uint32_t level);

/// How well somebody fights whom the player meets on a cloud or in the arena.
struct Toughness {
  int damage;
  /// How many of his moves he looks at: 1 is a beginner, 20 misses nothing.
  int looks;
  /// His health, times this.
  float health = 1;
};
/// For a player who has won so many fights, and is so many levels below. What the client calls even is won
/// more often than not, what it calls hard is lost more often; a beginner wins.
Toughness ToughnessOf(int64_t victories, int levelsAbove, uint32_t level);
void Toughen(Referee::Fighter& fighter, const Toughness& toughness);

}  // namespace practice

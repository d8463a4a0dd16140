#pragma once

#include "practice/GameServer.h"
#include "practice/Referee.h"

namespace practice {

/// Anybody as a fighter, by his record and the spells that he knows.
Referee::Fighter FighterOf(GameServer& server, uint64_t id);
Referee::Fighter FighterOfMonster(GameServer& server, uint32_t monster);
Referee::Spell SpellOf(GameServer& server, uint32_t id, uint32_t level);

}  // namespace practice

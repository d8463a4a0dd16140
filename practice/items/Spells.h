#pragma once

#include <map>

#include "practice/server/GameServer.h"

namespace practice {

/// What somebody has learnt: his school tells it, and his fights let him cast it.
struct Spellbook {
  explicit Spellbook(GameServer& server);

  std::map<uint32_t, uint32_t> levels;
  /// Those whose next level is being learnt.
  std::map<uint32_t, Timer> work;
};

/// All spells that somebody can learn, with the level that he has; 0 for none yet.
std::map<uint32_t, uint32_t> SpellsOf(GameServer& server, uint64_t id);

}  // namespace practice

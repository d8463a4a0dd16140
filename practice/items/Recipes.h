#pragma once

#include "practice/World.h"

namespace practice {

/// Recipes that the player has learnt, and how often each can be used. Lumi knows some from the beginning.
struct Recipes {
  explicit Recipes(GameServer& server) {
    if (!server.Remembered<Hero>().IsNewcomer()) {
      byScheme = {{2, 5}, {3, 1}, {4, 2}};
    }
  }
  std::map<uint32_t, uint32_t> byScheme;
};

}  // namespace practice

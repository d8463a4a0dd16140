#pragma once

#include <chrono>
#include <cstdint>

#include "practice/server/GameServer.h"

namespace protocol::dic {
class Dictionaries;
}

/// What is there for a while comes back later: live events, sales, offers. All of them count from the
/// beginning of the game, which outlives the server.
namespace practice {

/// In each one the live events take their turns.
inline constexpr std::chrono::hours ROUND(72);

struct Run {
  /// How long it is still there; 0: it is over, until the next one begins.
  std::chrono::milliseconds left;
  /// How many there were before.
  int64_t number;
  /// Since 1970, in milliseconds.
  uint64_t begin;
};
/// Of what is there for so long. It comes back with the next hour, day or round that is longer than that.
Run PresentRun(GameServer& server, std::chrono::milliseconds time);

/// Turns the tables whose hour is over already, as after a sleep of the computer: before anything is paid by
/// them.
void KeepTablesInTime(GameServer& server);

/// What the tables say of such things. It is asked each hour, and once a kept game has been read; nothing in
/// them begins or ends between the hours.
class HourOfTables {
 public:
  explicit HourOfTables(void (*turn)(GameServer& server, protocol::dic::Dictionaries& tables));
};

}  // namespace practice

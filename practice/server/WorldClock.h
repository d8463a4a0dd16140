#pragma once

#include <chrono>
#include <cstdint>

namespace practice {

/// The practice game's one clock: whatever lasts, and every date. It goes on while the computer sleeps, and
/// never runs back, whatever somebody does to the computer's own. In form it is one of the library's clocks.
class WorldClock {
 public:
  using duration = std::chrono::nanoseconds;
  using rep = duration::rep;
  using period = duration::period;
  using time_point = std::chrono::time_point<WorldClock>;
  static constexpr bool is_steady = true;

  /// Since 1970.
  static time_point now() noexcept;
  static int64_t UtcMillis();
  /// The days of the game, from midnight to midnight: a number that grows by one each day.
  static int64_t Today();
  static time_point Tomorrow();

  /// Lets so much time pass, for all servers of the program. Back only while there are none.
  static void Move(duration time);
};

}  // namespace practice

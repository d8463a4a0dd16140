#pragma once

#include <cstdint>

namespace latency {

/// How slow is too slow, in milliseconds. It comes with the static data; until then nothing is measured.
struct Configuration {
  /// How many slow commands are looked at together.
  int32_t Capacity = 0;
  /// When these wait longer, their median taken, the network is tested.
  int32_t StartTestThreshold = 0;
  /// A test that takes no longer is normal...
  int32_t TestMin = 0;
  /// ...and one that takes longer than this, critical.
  int32_t TestMax = 0;
  /// An answer is overdue after this time; 0: never.
  int32_t AwaitResponseThreshold = 0;
  /// Has the tests logged.
  bool EnableDbg = false;
};

}  // namespace latency

/*
 * Gives callers of the `ClockSource` interface real time from the system.
 */
#pragma once

#include "engine/Clock.h"

/// The device's own clocks.
class SystemClock final : public ClockSource {
 public:
  int64_t SteadyMicros() override;
  int64_t LastingMicros() override;
  int64_t UtcMillis() override;
};

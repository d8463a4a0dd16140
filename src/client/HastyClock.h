#pragma once

#include <chrono>

#include "engine/SystemClock.h"

/// Lets the time between two frames pass at once, so that nobody waits for motions and countdowns. While a
/// server owes something, time passes as usual: else answers that take a moment would come too late.
class HastyClock final : public ClockSource {
 public:
  int64_t SteadyMicros() override { return _real.SteadyMicros() + _ahead; }
  int64_t LastingMicros() override { return _real.LastingMicros() + _ahead; }
  int64_t UtcMillis() override { return _real.UtcMillis() + _ahead / 1000; }
  void Sleep(int64_t micros) override;

 private:
  bool IsAnythingOwed();

  SystemClock _real;
  int64_t _ahead = 0;
  size_t _owed = 0;
  size_t _answers = 0;
  /// When one of them last changed.
  int64_t _owedSince = 0;
};

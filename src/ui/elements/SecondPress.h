#pragma once

#include "engine/Time.h"

/// Two quick presses are meant for what was there at the first one. What takes its place waits so long until
/// it takes presses itself.
class SecondPress {
 public:
  static constexpr double SECONDS = 0.4;

  /// The first one has just been answered.
  void Expect() { _until = Time::SinceStart() + SECONDS; }
  bool IsExpected() const { return Time::SinceStart() < _until; }

 private:
  double _until = 0;
};

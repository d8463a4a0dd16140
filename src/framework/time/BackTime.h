#pragma once

#include <compare>
#include <string>

#include "engine/Object.h"

/// A countdown of real time. The server reports how many seconds are left of something; a `BackTime` made
/// when the message arrives keeps counting. Whoever shares it sees when it is started anew.
class BackTime final : public Object {
 public:
  /// Calls back when a countdown has run out, see time/DelayedCall.h.
  class DelayedCall;

  explicit BackTime(float seconds) { SetBacktime(seconds); }

  /// The seconds that are left, never below 0.
  float Backtime() const;
  /// Starts it anew.
  void SetBacktime(float seconds);
  /// What it was started with.
  float OriginalValue() const { return _originalValue; }

  /// By what is left: below, equal to or above 0. Throws for anything but a countdown.
  int CompareTo(const Object* other) const;
  /// By what is left. There is no `==`: only a countdown itself is the same.
  std::partial_ordering operator<=>(const BackTime& other) const { return Backtime() <=> other.Backtime(); }

  std::string ToString() const;

 private:
  float _originalValue = 0;
  int64_t _endMicros = 0;
};

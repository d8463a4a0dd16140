/*
 * Counts down without ticking: it stores the moment of the end, and each reading subtracts the
 * clock from that. Started with 10, it reads 6.5 after 3.5 seconds, and 0 from the tenth second
 * on. Comparisons read the clock as well, so two that have run out are equal.
 */
#include "framework/time/BackTime.h"

#include <algorithm>
#include <stdexcept>

#include "engine/text/Format.h"
#include "engine/Time.h"

float BackTime::Backtime() const {
  return static_cast<float>(static_cast<double>(std::max<int64_t>(_endMicros - Time::RealMicros(), 0)) / 1e6);
}

void BackTime::SetBacktime(float seconds) {
  _originalValue = seconds;
  _endMicros = Time::RealMicros() + Time::ToMicros(seconds);
}

int BackTime::CompareTo(const Object* other) const {
  auto* countdown = dynamic_cast<const BackTime*>(other);
  // The cast gives null for a null `other` too, so that throws as well.
  if (!countdown) {
    throw std::invalid_argument("Is nit a BackTime");
  }
  const std::partial_ordering order = *this <=> *countdown;
  return (order > 0) - (order < 0);
}

std::string BackTime::ToString() const {
  return Compose("BackTime{{OriginalValue: {0}, BackTime: {1},}}", {_originalValue, Backtime()});
}

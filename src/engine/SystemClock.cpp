#include "engine/SystemClock.h"

#include <chrono>

using namespace std::chrono;

int64_t SystemClock::SteadyMicros() {
  return duration_cast<microseconds>(steady_clock::now().time_since_epoch()).count();
}

int64_t SystemClock::UtcMillis() {
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

/*
 * Answers each clock request with a fresh system reading, cut down to whole microseconds or
 * milliseconds.
 */
#include "engine/SystemClock.h"

#include <time.h>

#include <chrono>

using namespace std::chrono;

int64_t SystemClock::SteadyMicros() {
  return duration_cast<microseconds>(steady_clock::now().time_since_epoch()).count();
}

// Counts on through sleep; 1 s and 2,500 ns give 1,000,002.
int64_t SystemClock::LastingMicros() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return duration_cast<microseconds>(seconds(now.tv_sec) + nanoseconds(now.tv_nsec)).count();
}

int64_t SystemClock::UtcMillis() {
  return duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count();
}

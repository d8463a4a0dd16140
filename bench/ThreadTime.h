#pragma once

#include <ctime>

/// The processor time of this thread, in seconds: other programs and threads, such as the server, don't
/// count.
inline double ThreadTime() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

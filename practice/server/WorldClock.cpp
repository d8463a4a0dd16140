#include "practice/server/WorldClock.h"

#include <atomic>

using namespace std::chrono;

namespace practice {
namespace {

std::atomic<nanoseconds> moved = nanoseconds(0);

/// By how much the computer's dates are ahead of its steady clock, which stands still while it sleeps.
nanoseconds LeadOfDates() {
  return system_clock::now().time_since_epoch() + moved.load() - steady_clock::now().time_since_epoch();
}
std::atomic<nanoseconds>& Lead() {
  static std::atomic lead = LeadOfDates();
  return lead;
}

}  // namespace

WorldClock::time_point WorldClock::now() noexcept {
  // Less is a clock that is being corrected.
  if (const nanoseconds lead = LeadOfDates(); lead > Lead().load() + 1min) {
    Lead() = lead;
  }
  return time_point(steady_clock::now().time_since_epoch() + Lead().load());
}

int64_t WorldClock::UtcMillis() { return floor<milliseconds>(now().time_since_epoch()).count(); }
int64_t WorldClock::Today() { return floor<days>(now().time_since_epoch()).count(); }
WorldClock::time_point WorldClock::Tomorrow() { return time_point(days(Today() + 1)); }

void WorldClock::Move(duration time) {
  Lead() = Lead().load() + time;
  moved = moved.load() + time;
}

}  // namespace practice

/*
 * Keeps countdowns in a plain list and lets one `DelayedCall` wait for the one with the least
 * left. When that wait ends, `ClearExpiredTimers` drops what has run out, raises the event and
 * waits for the next.
 */
#include "framework/time/TimerTracker.h"

#include <algorithm>

#include "framework/time/DelayedCall.h"

void TimerTracker::OnMade() {
  _delayedCall = Make<BackTime::DelayedCall>(this, &TimerTracker::ClearExpiredTimers);
}

void TimerTracker::Dispose() {
  _timers.clear();
  // The call keeps this tracker as its target and the tracker keeps the call; disposing of the
  // call breaks that circle.
  _delayedCall->Dispose();
  TimerExpiredEvent.Clear();
}

Ref<BackTime> TimerTracker::TryGetValue(uint32_t id) const {
  const auto timer = std::ranges::find(_timers, id, &TimerWrapper::Id);
  return timer == _timers.end() ? nullptr : timer->Backtime;
}

void TimerTracker::UpdateOrCreate(uint32_t id, Ref<BackTime> backtime) {
  const auto timer = std::ranges::find(_timers, id, &TimerWrapper::Id);
  if (timer == _timers.end()) {
    _timers.push_back({id, std::move(backtime)});
  } else {
    // A wait already running still watches the old countdown until `TryRun` is called.
    timer->Backtime = std::move(backtime);
  }
}

bool TimerTracker::TryRun() {
  const auto soonest = std::ranges::min_element(
      _timers, {}, [](const TimerWrapper& timer) { return timer.Backtime->Backtime(); });
  if (soonest == _timers.end()) {
    return false;
  }
  _delayedCall->SetDelay(soonest->Backtime);
  return true;
}

void TimerTracker::ClearExpiredTimers() {
  // Erased before the event, so a handler that asks for such an id gets none. If the countdown was
  // started anew in the meantime, nothing goes and no event is raised.
  if (std::erase_if(_timers, [](const TimerWrapper& timer) { return timer.Backtime->Backtime() <= 0; })) {
    TimerExpiredEvent();
  }
  // Comes last, so that countdowns added by a handler are considered too. If one has run out by
  // now, this method runs again inside `TryRun`.
  TryRun();
}

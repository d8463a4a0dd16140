#pragma once

#include <vector>

#include "engine/Event.h"
#include "framework/time/BackTime.h"

/// Many countdowns by id, with one wait for the soonest of them.
class TimerTracker final : public Object {
 public:
  /// The id's countdown; none if the id isn't known, or no longer.
  Ref<BackTime> TryGetValue(uint32_t id) const;
  /// To be followed by `TryRun`.
  void UpdateOrCreate(uint32_t id, Ref<BackTime> backtime);
  /// Waits for the soonest; false if there is none.
  bool TryRun();
  void Dispose() override;

  /// Some have run out and are gone: ask again for the ids that matter to you.
  Event<> TimerExpiredEvent;

 private:
  void OnMade() override;
  void ClearExpiredTimers();

  struct TimerWrapper {
    uint32_t Id;
    Ref<BackTime> Backtime;
  };
  std::vector<TimerWrapper> _timers;
  Ref<BackTime::DelayedCall> _delayedCall;
};

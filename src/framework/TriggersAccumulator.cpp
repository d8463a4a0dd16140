/*
 * Merges incoming counters into a map and gathers the changed ones in a list, which one delayed
 * routine empties and reports.
 */
#include "framework/TriggersAccumulator.h"

#include <algorithm>

#include "protocol/Common.pb.h"

Shared<protocol::TriggerValue> TriggersAccumulator::TryGetValue(int32_t triggerId) {
  auto& trigger = _triggers[triggerId];
  if (!trigger) {
    trigger = std::make_shared<protocol::TriggerValue>();
    trigger->set_trigger_id(triggerId);
  }
  return trigger;
}

void TriggersAccumulator::Update(const Triggers& values) {
  for (const auto& value : values) {
    auto& stored = _triggers[value->trigger_id()];
    if (!stored) {
      // The map keeps the caller's object itself, and a new id counts as a change even with the
      // value 0.
      stored = value;
    } else if (stored->value() != value->value()) {
      stored->set_value(value->value());
    } else {
      continue;
    }
    // Going from 5 to 7 to 9 within one wait leaves a single entry, reported as 9.
    if (std::ranges::find(_lastChanges, stored) == _lastChanges.end()) {
      _lastChanges.push_back(stored);
    }
  }
  if (!_lastChanges.empty() && !std::exchange(_running, true)) {
    Routine::Start(ReportLater());
  }
}

void TriggersAccumulator::Dispose() {
  UpdateEvent.Clear();
  _lastChanges.clear();
  _triggers.clear();
}

Task<> TriggersAccumulator::ReportLater() {
  co_await Seconds(_timeout);
  // Cleared before the event, so that an Update from a handler starts the next wait.
  _running = false;
  const Triggers changes = std::exchange(_lastChanges, {});
  UpdateEvent(changes, *this);
}

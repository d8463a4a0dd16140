#pragma once

#include <unordered_map>
#include <vector>

#include "engine/Shared.h"
#include "engine/Task.h"

namespace protocol {
class TriggerValue;
}

/// The player's counters by trigger id. Changes are reported together, a fixed time after the first.
class TriggersAccumulator final : public Object {
 public:
  using Triggers = std::vector<Shared<protocol::TriggerValue>>;

  explicit TriggersAccumulator(float seconds) : _timeout(seconds) {}

  /// The counter itself, made with the value 0 if there is none. To change it, pass an altered copy to
  /// `Update`: a change made here is not reported.
  Shared<protocol::TriggerValue> TryGetValue(int32_t triggerId);

  /// Takes the values over and reports those that differ from what was known.
  void Update(const Triggers& values);

  void Dispose() override;

  /// The changed counters, each once with its present value, and this accumulator.
  Event<const Triggers&, TriggersAccumulator&> UpdateEvent;

 private:
  Task<> ReportLater();

  std::unordered_map<int32_t, Shared<protocol::TriggerValue>> _triggers;
  Triggers _lastChanges;
  float _timeout;
  bool _running = false;
};

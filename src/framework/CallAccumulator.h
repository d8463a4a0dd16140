#pragma once

#include "engine/Task.h"

/// Turns a burst of calls into one, a fixed time after the first. It keeps the action's target until it is
/// disposed.
class CallAccumulator final : public Object {
 public:
  CallAccumulator(Callback<void()> call, float timeoutSeconds)
      : _call(std::move(call)), _timeout(timeoutSeconds) {}

  void Call();
  /// Forgets the action; a call that is due does nothing.
  void Dispose() override { _call = nullptr; }

 private:
  Task<> CallLater();

  Callback<void()> _call;
  float _timeout;
  bool _running = false;
};

/*
 * The first call starts a wait, and further ones join it until the flag falls, just before the
 * action runs.
 */
#include "framework/CallAccumulator.h"

void CallAccumulator::Call() {
  if (!std::exchange(_running, true)) {
    Routine::Start(CallLater());
  }
}

Task<> CallAccumulator::CallLater() {
  co_await Seconds(_timeout);
  _running = false;
  _call();
}

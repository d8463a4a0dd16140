/*
 * Waits in a coroutine that looks at the countdown once a second. Each wait has its own
 * cancellation source, so ending the old one doesn't touch the new.
 */
#include "framework/time/DelayedCall.h"

void BackTime::DelayedCall::SetDelay(Ref<BackTime> backtime) {
  Cancel();
  _source = Make<CancellationSource>();
  _backtime = std::move(backtime);
  // The wait can finish within this call, so `_backtime` has to be set before it.
  Routine::Start(Wait(_source));
}

void BackTime::DelayedCall::Cancel() {
  if (const auto source = std::exchange(_source, {})) {
    source->Cancel();
  }
}

void BackTime::DelayedCall::Dispose() {
  _callback = nullptr;
  Cancel();
}

Task<> BackTime::DelayedCall::Wait(Ref<CancellationSource> source) {
  // With 2.5 seconds left it looks after 0, 1, 2 and 3 seconds, and calls back at 3.
  while (_backtime->Backtime() > 0) {
    RealSeconds step(1, source);
    if (co_await step == WaitResult::CANCELLED) {
      co_return;
    }
  }
  _callback();
}

/*
 * Drives coroutines from one suspension to the next. A wait keeps the routine and handle it was
 * given, and whatever ends it goes through `Wait::End`, which detaches the wait and then enters
 * `Routine::Resume`. There a loop runs parts and their awaiters in turn, as each hands over the
 * next handle instead of resuming it itself. Once the outermost loop runs dry with the task done
 * or stopped, `Routine::End` destroys the frames and raises `EndedEvent`.
 */
#include "engine/Task.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "engine/Time.h"

void detail::PromiseBase::Finish() {
  // The trampoline in Routine::Resume goes on with whoever awaits this part.
  routine->ResumeNext(awaiter);
}

namespace {
Routine* newest = nullptr;
}

Routine::Routine(Task<> task) : _task(std::move(task)), _before(newest) {
  if (newest) {
    newest->_after = this;
  }
  newest = this;
}

Routine::~Routine() {
  (_after ? _after->_before : newest) = _before;
  if (_before) {
    _before->_after = _after;
  }
}

void Routine::StopAll() {
  // An ending routine may end others or start new ones; each round ends at least one.
  for (Routine* routine = newest; routine;) {
    // One stopped while still running stays listed until its own loop unwinds; without passing
    // over it, this would never finish.
    if (routine->_isEnded || routine->_isStopped) {
      routine = routine->_before;
    } else {
      Ref<Routine>(routine)->Stop();
      routine = newest;
    }
  }
}

Ref<Routine> Routine::Start(Task<> task) {
  auto routine = Make<Routine>(std::move(task));
  auto handle = routine->_task->_handle;
  handle.promise().routine = routine.Get();
  routine->Resume(handle);
  return routine->_isEnded ? nullptr : routine;
}

void Routine::Resume(std::coroutine_handle<> next) {
  Ref<Routine> alive(this);
  _next = next;
  ++_depth;
  while (_next) {
    // Emptied before resuming: a coroutine that suspends in a wait leaves it empty and so ends the
    // loop, while an awaited or finished part fills it again.
    std::exchange(_next, {}).resume();
  }
  --_depth;
  // A nested call leaves the end to the outermost one, because a frame must not be destroyed while
  // it executes.
  if (_depth == 0 && !_isEnded && (_isStopped || _task->_handle.done())) {
    End();
  }
}

void Routine::Stop() {
  if (_isEnded || _isStopped) {
    return;
  }
  _isStopped = true;
  if (_depth == 0) {
    End();
  }
}

void Routine::End() {
  Ref<Routine> alive(this);
  _isEnded = true;
  if (!_isStopped) {
    // Copied out now, since the promise goes with the frame below.
    _fault = _task->_handle.promise().fault;
  }
  // Ending the frames runs their destructors, which may come back here.
  auto task = std::exchange(_task, std::nullopt);
  task.reset();
  if (_fault && _awaiters == 0) {
    Log::Exception(_fault);
  }
  // Nobody called for this end who could take a handler's fault.
  Guarded([this] { EndedEvent(); });
  EndedEvent.Clear();
}

RoutineAwaiter::~RoutineAwaiter() {
  if (isCounted) {
    --routine->_awaiters;
  }
}

void CancellationSource::Cancel() {
  // The flag is set before the event is raised, so a wait that begins inside a handler sees it in
  // `await_ready` and doesn't suspend.
  if (!std::exchange(_isCancelled, true)) {
    Ref<CancellationSource> alive(this);
    CancelledEvent();
    CancelledEvent.Clear();
  }
}

/// Stands in the source's event for a wait, which may be gone when the event reaches it.
class Wait::CancelRelay final : public Object {
 public:
  explicit CancelRelay(Wait* wait) : _wait(wait) {}
  void Forget() { _wait = nullptr; }
  void HandleCancelled() {
    if (_wait) {
      std::exchange(_wait, nullptr)->End(WaitResult::CANCELLED);
    }
  }

 private:
  Wait* _wait;
};

// Named with its class, as a virtual call from a destructor wouldn't reach an override anyway.
Wait::~Wait() { Wait::Leave(); }

void Wait::Leave() {
  if (const Ref<CancelRelay> relay = std::exchange(_relay, {})) {
    relay->Forget();
    _cancellation->CancelledEvent -= {relay, &CancelRelay::HandleCancelled};
  }
}

bool Wait::await_ready() {
  // Reset here because the same wait may be awaited several times.
  _result = WaitResult::DONE;
  _fault = nullptr;
  if (_cancellation && _cancellation->IsCancelled()) {
    _result = WaitResult::CANCELLED;
    return true;
  }
  return IsOver();
}

WaitResult Wait::await_resume() const {
  if (_fault) {
    std::rethrow_exception(_fault);
  }
  return _result;
}

void Wait::Begin() {
  if (_cancellation) {
    _relay = Make<CancelRelay>(this);
    _cancellation->CancelledEvent += {_relay, &CancelRelay::HandleCancelled};
  }
}

void Wait::End(WaitResult result) {
  Leave();
  _result = result;
  // Resuming ends this object.
  Ref<Routine> routine = _routine;
  routine->Resume(_handle);
}

Seconds::Seconds(double seconds, Ref<CancellationSource> cancellation)
    : FrameWait(std::move(cancellation)), _due(Time::GameMicros() + Time::ToMicros(seconds)) {}
bool Seconds::IsDue() { return Time::GameMicros() >= _due; }

RealSeconds::RealSeconds(double seconds, Ref<CancellationSource> cancellation)
    : FrameWait(std::move(cancellation)), _due(Time::FrameRealMicros() + Time::ToMicros(seconds)) {}
bool RealSeconds::IsDue() { return Time::FrameRealMicros() >= _due; }

class Raised::Listener final : public Object {
 public:
  explicit Listener(Raised* wait) : _wait(wait) {}
  void Forget() { _wait = nullptr; }
  void HandleRaised() {
    if (_wait) {
      // Cleared first, since `End` may destroy the wait.
      std::exchange(_wait, nullptr)->End(WaitResult::DONE);
    }
  }

 private:
  Raised* _wait;
};

Raised::Raised(Event<>& event, Ref<CancellationSource> cancellation)
    : Wait(std::move(cancellation)), _event(event) {}

Raised::~Raised() { Raised::Leave(); }

void Raised::Leave() {
  Wait::Leave();
  if (const Ref<Listener> listener = std::exchange(_listener, {})) {
    listener->Forget();
    // Otherwise the event has dropped it, and may be gone itself.
    if (listener->RefCount() > 1) {
      _event -= {listener, &Listener::HandleRaised};
    }
  }
}

void Raised::Begin() {
  Wait::Begin();
  _listener = Make<Listener>(this);
  _event += {_listener, &Listener::HandleRaised};
}

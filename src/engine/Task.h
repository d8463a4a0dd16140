#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <optional>

#include "engine/Event.h"
#include "engine/Object.h"

class Routine;
template <class T = void>
class Task;

namespace detail {

class PromiseBase {
 public:
  PromiseBase() = default;
  /// A coroutine that is a member function keeps its object alive.
  template <class Self, class... Args>
  requires std::convertible_to<std::remove_cvref_t<Self>*, const Object*>
  explicit PromiseBase(Self& self, Args&...) : _self(const_cast<std::remove_cvref_t<Self>*>(&self)) {}

  std::suspend_always initial_suspend() noexcept { return {}; }
  auto final_suspend() noexcept {
    struct Final {
      bool await_ready() noexcept { return false; }
      void await_suspend(std::coroutine_handle<>) noexcept { promise.Finish(); }
      void await_resume() noexcept {}
      PromiseBase& promise;
    };
    return Final{*this};
  }
  void unhandled_exception() { fault = std::current_exception(); }

  Routine* routine = nullptr;
  std::coroutine_handle<> awaiter;
  std::exception_ptr fault;

 private:
  void Finish();

  Ref<Object> _self;
};

template <class T>
class Promise : public PromiseBase {
 public:
  using PromiseBase::PromiseBase;
  void return_value(T value) { _value = std::move(value); }
  T Take() { return std::move(*_value); }

 private:
  std::optional<T> _value;
};

template <>
class Promise<void> : public PromiseBase {
 public:
  using PromiseBase::PromiseBase;
  void return_void() {}
  void Take() {}
};

}  // namespace detail

/// Work that runs across frames: a coroutine that does nothing until it is awaited or started as a `Routine`.
/// Its parameters are copied into it, so take no references; a member function keeps its object alive until
/// it ends. A lambda may be one only if it captures nothing.
template <class T>
class [[nodiscard]] Task {
 public:
  struct promise_type : detail::Promise<T> {
    using detail::Promise<T>::Promise;
    Task get_return_object() { return Task(Handle::from_promise(*this)); }
  };
  using Handle = std::coroutine_handle<promise_type>;

  Task(Task&& other) noexcept : _handle(std::exchange(other._handle, {})) {}
  Task& operator=(Task other) noexcept {
    std::swap(_handle, other._handle);
    return *this;
  }
  /// Whoever starts a task without asking for its result takes any.
  template <class U>
  requires(std::is_void_v<T> && !std::is_void_v<U>) Task(Task<U> task)
      : Task(WithoutResult(std::move(task))) {}
  ~Task() {
    if (_handle) {
      _handle.destroy();
    }
  }

  struct Awaiter {
    bool await_ready() const noexcept { return false; }
    template <class P>
    void await_suspend(std::coroutine_handle<P> awaiter) const noexcept {
      RunPart(awaiter.promise().routine, awaiter, task, task.promise());
    }
    T await_resume() const {
      if (task.promise().fault) {
        std::rethrow_exception(task.promise().fault);
      }
      return task.promise().Take();
    }
    Handle task;
  };
  /// Runs it as a part of the awaiting coroutine: stopped with it, its fault handed on.
  Awaiter operator co_await() const noexcept { return {_handle}; }

 private:
  friend class Routine;
  explicit Task(Handle handle) : _handle(handle) {}
  template <class U>
  static Task WithoutResult(Task<U> task) {
    co_await task;
  }
  static void RunPart(Routine* routine, std::coroutine_handle<> awaiter, std::coroutine_handle<> task,
                      detail::PromiseBase& promise);

  Handle _handle;
};

/// A coroutine under way. Dropping the reference doesn't stop it.
class Routine final : public Object {
 public:
  /// Runs the task up to its first wait. Empty if it has ended by then.
  static Ref<Routine> Start(Task<> task);
  /// Ends every routine; for the engine's own end.
  static void StopAll();

  /// Ends it at once, or at its next wait if it is just running. Twice or too late does nothing.
  void Stop();
  bool IsEnded() const { return _isEnded; }

  /// Raised once, whether the routine came to its end, failed or was stopped.
  Event<> EndedEvent;

  // For waits and tasks only.
  void Resume(std::coroutine_handle<> next);
  void ResumeNext(std::coroutine_handle<> next) { _next = next; }

 private:
  template <class T, class... Args>
  friend auto Make(Args&&... args);
  friend struct RoutineAwaiter;

  explicit Routine(Task<> task);
  ~Routine() override;
  void End();

  std::optional<Task<>> _task;
  std::coroutine_handle<> _next;
  std::exception_ptr _fault;
  int _depth = 0;
  int _awaiters = 0;
  // All routines form a list: one that waits for an event holds itself, and nobody else may know it.
  Routine* _before = nullptr;
  Routine* _after = nullptr;
  bool _isStopped = false;
  bool _isEnded = false;
};

template <class T>
void Task<T>::RunPart(Routine* routine, std::coroutine_handle<> awaiter, std::coroutine_handle<> task,
                      detail::PromiseBase& promise) {
  promise.routine = routine;
  promise.awaiter = awaiter;
  routine->ResumeNext(task);
}

/// Tells many waits at once to end. What waits resumes inside `Cancel`, with the result that it was
/// cancelled.
class CancellationSource final : public Object {
 public:
  void Cancel();
  bool IsCancelled() const { return _isCancelled; }

  Event<> CancelledEvent;

 private:
  bool _isCancelled = false;
};

enum class WaitResult { DONE, CANCELLED };

/// One place where a coroutine waits, once or several times. It lives in the coroutine's frame and forgets
/// itself when that ends.
class Wait {
 public:
  Wait(const Wait&) = delete;
  Wait& operator=(const Wait&) = delete;
  virtual ~Wait();

  bool await_ready();
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    _routine = handle.promise().routine;
    _handle = handle;
    Begin();
  }
  WaitResult await_resume() const;

 protected:
  explicit Wait(Ref<CancellationSource> cancellation) : _cancellation(std::move(cancellation)) {}

  /// True if there is nothing to wait for.
  virtual bool IsOver() { return false; }
  virtual void Begin();
  /// Nothing wakes the coroutine here any more. The destructor of who overrides it calls it too.
  virtual void Leave();
  void End(WaitResult result);

 private:
  friend class Scheduler;
  class CancelRelay;

  Ref<Routine> _routine;
  std::coroutine_handle<> _handle;
  Ref<CancellationSource> _cancellation;
  Ref<CancelRelay> _relay;
  std::exception_ptr _fault;
  WaitResult _result = WaitResult::DONE;
};

/// A wait that the loop looks at once a frame.
class FrameWait : public Wait {
 public:
  ~FrameWait() override;

 protected:
  using Wait::Wait;
  void Begin() override;
  void Leave() override;
  /// Asked once a frame, never in the frame in which the wait began.
  virtual bool IsDue() = 0;

 private:
  friend class Scheduler;
  int32_t _beganAt = 0;
  size_t _place = 0;
  bool _isListed = false;
};

/// The next frame's turn of the routines.
class NextFrame final : public FrameWait {
 public:
  explicit NextFrame(Ref<CancellationSource> cancellation = {}) : FrameWait(std::move(cancellation)) {}

 private:
  bool IsDue() override { return true; }
};

/// A span of game time, which the time scale stretches. Ends on a later frame, also for 0 or less.
class Seconds final : public FrameWait {
 public:
  explicit Seconds(double seconds, Ref<CancellationSource> cancellation = {});

 private:
  bool IsDue() override;
  int64_t _due;
};

/// A span of real time.
class RealSeconds final : public FrameWait {
 public:
  explicit RealSeconds(double seconds, Ref<CancellationSource> cancellation = {});

 private:
  bool IsDue() override;
  int64_t _due;
};

/// Until the condition holds: at once if it does already, else it is asked once a frame.
class Until final : public FrameWait {
 public:
  explicit Until(std::function<bool()> condition, Ref<CancellationSource> cancellation = {})
      : FrameWait(std::move(cancellation)), _condition(std::move(condition)) {}

 private:
  bool IsOver() override { return _condition(); }
  bool IsDue() override { return _condition(); }
  std::function<bool()> _condition;
};

/// After this frame's drawing; asked for in that phase, after the next frame's.
class EndOfFrame final : public Wait {
 public:
  explicit EndOfFrame(Ref<CancellationSource> cancellation = {}) : Wait(std::move(cancellation)) {}
  ~EndOfFrame() override;

 private:
  void Begin() override;
  void Leave() override;
};

/// Until the event is raised. The listener stands in the coroutine's frame only as long as it waits.
class Raised final : public Wait {
 public:
  explicit Raised(Event<>& event, Ref<CancellationSource> cancellation = {});
  ~Raised() override;

 private:
  class Listener;
  void Begin() override;
  void Leave() override;
  Event<>& _event;
  Ref<Listener> _listener;
};

/// Waits for a routine that was started on its own; its fault is handed on. A stopped one counts as ended.
struct RoutineAwaiter {
  explicit RoutineAwaiter(Ref<Routine> awaited) : routine(std::move(awaited)) {}
  RoutineAwaiter(const RoutineAwaiter&) = delete;
  ~RoutineAwaiter();
  bool await_ready() const { return !routine || routine->IsEnded(); }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) {
    ++routine->_awaiters;
    isCounted = true;
    wait.emplace(routine->EndedEvent);
    wait->await_suspend(handle);
  }
  void await_resume() const {
    if (routine && routine->_fault) {
      std::rethrow_exception(routine->_fault);
    }
  }

  Ref<Routine> routine;
  std::optional<Raised> wait;
  bool isCounted = false;
};
inline RoutineAwaiter operator co_await(const Ref<Routine>& routine) { return RoutineAwaiter(routine); }

/// A result that comes later, for any number of waiters, which resume inside the completing call, in order.
/// `T result = co_await source->Result();`
template <class T>
class CompletionSource final : public Object {
 public:
  /// The first outcome counts; later ones change nothing.
  void Complete(T value) {
    if (!_isOver) {
      _value = std::move(value);
      Finish();
    }
  }
  void Fail(std::exception_ptr fault) {
    if (!_isOver) {
      _fault = fault;
      Finish();
    }
  }
  /// Completes it with an empty value.
  void Cancel() {
    if (!_isOver) {
      _isCancelled = true;
      Finish();
    }
  }
  bool IsOver() const { return _isOver; }
  bool IsCancelled() const { return _isCancelled; }

  Task<T> Result() {
    if (!_isOver) {
      co_await Raised(_overEvent);
    }
    if (_fault) {
      std::rethrow_exception(_fault);
    }
    co_return _value;
  }

 private:
  void Finish() {
    Ref<CompletionSource> alive(this);
    _isOver = true;
    _overEvent();
    _overEvent.Clear();
  }

  Event<> _overEvent;
  T _value{};
  std::exception_ptr _fault;
  bool _isOver = false;
  bool _isCancelled = false;
};

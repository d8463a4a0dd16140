#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <stop_token>
#include <thread>
#include <type_traits>
#include <variant>
#include <vector>

#include "engine/Service.h"
#include "engine/Task.h"

namespace detail {

template <class F>
auto CallJob(F& work, std::stop_token stop) {
  if constexpr (std::invocable<F&, std::stop_token>) {
    return work(std::move(stop));
  } else {
    return work();
  }
}
template <class F>
using JobResult = decltype(CallJob(std::declval<F&>(), std::stop_token()));

}  // namespace detail

/// A few threads for work that would hold up a frame. Jobs touch no `Object`: capture plain values only.
class Workers final : public Service<Workers> {
 public:
  /// Without threads a job runs inside `Start`, as tests want it; its `done` is posted all the same.
  explicit Workers(int threads);
  /// Cancels what hasn't begun and waits for the rest.
  ~Workers();

  /// Runs `work` on a thread and hands on what it returns or throws:
  /// `auto unpacking = Workers::Get().Run([bytes] { return Unpack(bytes); }); auto text = co_await
  /// unpacking;` If the awaiting routine is stopped the job never starts, or its result is dropped; long work
  /// may take a `std::stop_token` and ask that.
  template <class F>
  Task<detail::JobResult<F>> Run(F work);

  /// The same with a callback, posted to the main thread. `request_stop` on the returned source cancels both.
  /// A fault in the work is logged, and `done` comes all the same.
  std::stop_source Start(std::function<void(std::stop_token)> work, std::function<void()> done);

 private:
  struct Job;
  void Work(std::stop_token stop);
  static void Do(std::shared_ptr<Job> job);

  std::mutex _mutex;
  std::condition_variable_any _changed;
  std::deque<std::shared_ptr<Job>> _jobs;
  std::vector<std::jthread> _threads;
};

/// Where a coroutine waits for a job.
class JobWait final : public Wait {
 public:
  explicit JobWait(std::function<void(std::stop_token)> work) : Wait({}), _work(std::move(work)) {}
  ~JobWait() override { _job.request_stop(); }

 private:
  void Begin() override;

  std::function<void(std::stop_token)> _work;
  std::stop_source _job{std::nostopstate};
};

template <class F>
Task<detail::JobResult<F>> Workers::Run(F work) {
  using Result = detail::JobResult<F>;
  struct Outcome {
    std::optional<std::conditional_t<std::is_void_v<Result>, std::monostate, Result>> value;
    std::exception_ptr fault;
  };
  auto outcome = std::make_shared<Outcome>();
  JobWait wait([work = std::move(work), outcome](std::stop_token stop) mutable {
    try {
      if constexpr (std::is_void_v<Result>) {
        detail::CallJob(work, std::move(stop));
      } else {
        outcome->value = detail::CallJob(work, std::move(stop));
      }
    } catch (...) {
      outcome->fault = std::current_exception();
    }
  });
  co_await wait;
  if (outcome->fault) {
    std::rethrow_exception(outcome->fault);
  }
  if constexpr (!std::is_void_v<Result>) {
    co_return std::move(*outcome->value);
  }
}

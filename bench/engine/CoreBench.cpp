/*
 * Measures the engine's basic tools: raising an event, copying references and stepping a frame
 * with many routines. Listeners and routines are set up before the loops, so their creation isn't
 * counted.
 */
#include <benchmark/benchmark.h>

#include "engine/testing/TestEngine.h"

namespace {

struct Listener : Object {
  void Handle(int value) { sum += value; }
  int64_t sum = 0;
};

void RaiseToEightHandlers(benchmark::State& state) {
  auto listener = Make<Listener>();
  Event<int> event;
  for (int i = 0; i < 8; ++i) {
    event += {listener, &Listener::Handle};
  }
  for (auto _ : state) {
    event(1);
  }
  // Keeps the sum in use, so that the handlers' work can't be dropped.
  benchmark::DoNotOptimize(listener->sum);
}
BENCHMARK(RaiseToEightHandlers);

void CopyAMillionRefs(benchmark::State& state) {
  // All the references point to one object, and the target has its full size beforehand, so no
  // pass allocates room for it.
  const std::vector<Ref<Listener>> refs(1'000'000, Make<Listener>());
  std::vector<Ref<Listener>> copies(refs.size());
  for (auto _ : state) {
    std::copy(refs.begin(), refs.end(), copies.begin());
  }
}
BENCHMARK(CopyAMillionRefs)->Unit(benchmark::kMillisecond);

/// Each frame wakes them all, and they wait for the next.
void ResumeRoutines(benchmark::State& state) {
  TestEngine test;
  for (int64_t i = 0; i < state.range(0); ++i) {
    // The lambda is gone after this statement while its routine lives on, so it must not capture
    // anything.
    Routine::Start([]() -> Task<> {
      for (;;) {
        co_await NextFrame();
      }
    }());
  }
  for (auto _ : state) {
    test.StepFrame();
  }
}
// The run with 0 routines shows the cost of the bare frame, to be subtracted from the other.
BENCHMARK(ResumeRoutines)->Arg(0)->Arg(10'000)->Unit(benchmark::kMicrosecond);

/// They are looked at each frame, but their time hasn't come.
void WaitingRoutines(benchmark::State& state) {
  TestEngine test;
  for (int64_t i = 0; i < state.range(0); ++i) {
    Routine::Start([]() -> Task<> { co_await Seconds(1e9); }());
  }
  for (auto _ : state) {
    test.StepFrame();
  }
}
BENCHMARK(WaitingRoutines)->Arg(10'000)->Unit(benchmark::kMicrosecond);

}  // namespace

/*
 * Measures the frames from submitting a feedback form until its request reaches the scripted HTTP.
 * The log of 300,000 lines is written once, before the loop. Each round submits a form, steps
 * frames until one more request has been sent, and reports its longest frame, not the sum of them.
 */
#include <benchmark/benchmark.h>

#include <algorithm>
#include <fstream>

#include "bench/ThreadTime.h"
#include "engine/testing/TestEngine.h"
#include "framework/Debug.h"
#include "liveops/feedback/FeedbackFormService.h"
#include "session/tokens/TokenProvider.h"

namespace {

/// From "Send" until the letter is on its way, with the log of a long day. "worst" is the longest frame.
void SendLongLog(benchmark::State& state) {
  TestEngine engine;
  Workers workers(1);
  Debug::Log("The logger has its file now");
  constexpr int LINES = 300'000;
  std::ofstream log(Files::Get().PathOf("log.txt"), std::ios::app);
  for (int i = 0; i < LINES; ++i) {
    log << "[2026-01-02T03:04:05.0000000+00:00][I] Cmd Index: " << i
        << " Sid: [***] Name: MainService.GetUserInfo {\"userId\":\"" << i * 7919 << "\"}\n";
  }
  log.close();
  const auto service =
      Make<FeedbackFormService>("https://support/feedback", Make<FixedTokenSource>("key"), 120);
  double worst = 0;
  for (auto _ : state) {
    const size_t sent = engine.http.sent.size();
    double begin = ThreadTime();
    const auto token = service->SubmitForm({.Theme = FEEDBACK_THEME_BUG, .Message = "The turtle sways."});
    // The call itself is the first candidate for the longest, so work that SubmitForm does at once
    // is counted too.
    double longest = ThreadTime() - begin;
    while (engine.http.sent.size() == sent) {
      begin = ThreadTime();
      engine.StepFrame();
      longest = std::max(longest, ThreadTime() - begin);
    }
    state.SetIterationTime(longest);
    worst = std::max(worst, 1000 * longest);
    // The answer comes after the time is set, so handling it is not measured.
    engine.http.Answer(ScriptedHttp::Ok("0"));
    engine.StepFrame();
  }
  state.counters["worst"] = worst;
}
BENCHMARK(SendLongLog)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(5);

}  // namespace

/*
 * Measures the small framework tools that much other code leans on: tokens with result handlers, a
 * published event, a line in the log, and the formatting of numbers and times. The handlers add to
 * a sum in Listener that is read after the loop, so their work can't be dropped. The formatting
 * benchmarks raise their number in each pass, so no text is asked for twice.
 */
#include <benchmark/benchmark.h>

#include <filesystem>

#include "engine/testing/TestEngine.h"
#include "framework/bus/GiftsScope.h"
#include "framework/log/ZukLogger.h"
#include "framework/OpToken.h"
#include "framework/text/StringUtils.h"
#include "framework/text/TimeUtils.h"

namespace {

struct Listener : Object {
  void HandleToken(OpToken<int>& token, int factor) { sum += token.Result() * factor; }
  void HandleGift(const GiftsScope::GiftsEventArgs& args, int factor) { sum += args.GiftId * factor; }
  uint64_t sum = 0;
};

void CompleteTokenWithThreeHandlers(benchmark::State& state) {
  auto listener = Make<Listener>();
  for (auto _ : state) {
    // A token is completed once, so each pass makes its own, and its creation and the adding of
    // handlers are part of the time.
    auto token = Make<OpToken<int>>(1);
    token->Run();
    for (int i = 0; i < 3; ++i) {
      // The index is handed to the handler as its factor. With the result 5 the three add 0 + 5 +
      // 10 = 15.
      token->AddResultHandler({listener, &Listener::HandleToken, i});
    }
    token->Complete(5);
  }
  benchmark::DoNotOptimize(listener->sum);
}
BENCHMARK(CompleteTokenWithThreeHandlers);

void PublishToTenSubscribers(benchmark::State& state) {
  auto scope = Make<GiftsScope>();
  auto listener = Make<Listener>();
  for (int i = 0; i < 10; ++i) {
    // The factors 0 to 9 add up to 45, so the gift 7 adds 7 * 45 = 315 to the sum when published
    // once.
    scope->GiftSendEvent += {listener, &Listener::HandleGift, i};
  }
  for (auto _ : state) {
    scope->GiftSendEvent.Publish([](auto& args) { args.GiftId = 7; });
  }
  scope->Dispose();
  benchmark::DoNotOptimize(listener->sum);
}
BENCHMARK(PublishToTenSubscribers);

void LogLineToFile(benchmark::State& state) {
  const auto folder = std::filesystem::temp_directory_path();
  // The process number keeps two runs at the same time from writing to one file.
  const auto file = folder / ("log-bench-" + std::to_string(getpid()) + ".txt");
  ZukLogger logger;
  logger.AddLogTarget(std::make_shared<FileLogTarget>(file, folder / "log-bench-old.txt"), LogTypes::All);
  for (auto _ : state) {
    // Doubled braces stand for single ones, so the message ends in {"user_id":99}].
    logger.Log(LogTypes::Info, "[>>> Request: Cmd Index: {0} Name: {1} msg: {{\"user_id\":{2}}}]", 4711,
               "GetPets", 99);
  }
  // The log grows by a line in each pass, so it isn't left behind in the temporary folder.
  std::filesystem::remove(file);
}
BENCHMARK(LogLineToFile);

void FormatBalance(benchmark::State& state) {
  double crystals = 1234567;
  for (auto _ : state) {
    benchmark::DoNotOptimize(StringUtils::GetNumberStringWithSpaces(++crystals));
  }
}
BENCHMARK(FormatBalance);

void FormatShortBalance(benchmark::State& state) {
  double crystals = 1234567;
  for (auto _ : state) {
    benchmark::DoNotOptimize(StringUtils::GetShortNumberString(++crystals));
  }
}
BENCHMARK(FormatShortBalance);

void FormatCountdown(benchmark::State& state) {
  TestEngine engine;
  // Just over a day: 90000 seconds are 25 hours, so the countdown has days as well as hours to
  // deal with.
  double seconds = 90000;
  for (auto _ : state) {
    benchmark::DoNotOptimize(TimeUtils::Format(++seconds));
  }
}
BENCHMARK(FormatCountdown);

void FormatDateInPlayersLanguage(benchmark::State& state) {
  TestEngine engine;
  int64_t seconds = 1767323045;
  for (auto _ : state) {
    benchmark::DoNotOptimize(TimeUtils::DateFormat(++seconds));
  }
}
BENCHMARK(FormatDateInPlayersLanguage);

}  // namespace

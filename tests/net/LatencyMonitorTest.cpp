/*
 * Feeds a LowResponseAbilityMonitor with commands of chosen age and records the events it raises.
 * Monitor() judges the median age of the latest commands and, if that is too high, sends a test
 * request; how long the answer takes becomes the status. Separately it reports commands that have
 * waited too long. Time moves only when a test moves it, so the limits can be checked to the
 * millisecond.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "net/latency/LowResponseAbilityMonitor.h"
#include "net/SrvCommand.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Commands = std::vector<Ref<SrvCommand>>;
using enum ResponseAbilityStatus;

class LatencyMonitorTest : public testing::Test {
 protected:
  LatencyMonitorTest() {
    monitor->ResponseAbilityChangedEvent +=
        [this](ResponseAbilityStatus status) { statuses.push_back(status); };
    monitor->ResponseTimeExceededEvent += [this](bool isExceeded) { exceeded.push_back(isExceeded); };
    monitor->TestRunEvent += [this](double latency) { tests.push_back(latency); };
    monitor->Config() = {.Capacity = 3,
                         .StartTestThreshold = 350,
                         .TestMin = 100,
                         .TestMax = 1000,
                         .AwaitResponseThreshold = 5000};
  }
  // The engine clock counts microseconds.
  void Wait(int64_t milliseconds) { test.clock.now += milliseconds * 1000; }
  /// Commands that wait for so many milliseconds, in descending order.
  Commands Waiting(const std::vector<int64_t>& ages) {
    Commands commands;
    for (size_t i = 0; i < ages.size(); ++i) {
      commands.push_back(Make<SrvCommand>(1, 1, nullptr));
      // Waits for the difference to the next age. For 900, 400, 100 the waits are 500, 300 and 100
      // ms, which add up to these ages at the end. Rising ages would turn the clock back.
      Wait(ages[i] - (i + 1 < ages.size() ? ages[i + 1] : 0));
    }
    return commands;
  }

  TestEngine test;
  Ref<LowResponseAbilityMonitor> monitor = Make<LowResponseAbilityMonitor>("https://play.example/test_app/");
  std::vector<ResponseAbilityStatus> statuses;
  std::vector<bool> exceeded;
  std::vector<double> tests;
};

TEST_F(LatencyMonitorTest, TheMedianOfSlowCommandsCallsForATest) {
  struct Case {
    int32_t capacity;
    std::vector<int64_t> ages;
    std::vector<double> tests;
  };
  // The median must exceed 350, and the window must be full: 350 itself or two commands out of
  // three start nothing. With an even number the two middle ages are averaged in whole numbers,
  // (600 + 301) / 2 = 450. Of five commands the last three count, with a median of 200. A capacity
  // of 0 turns the test off.
  for (const auto& [capacity, ages, expected] : std::vector<Case>{
           {3, {900, 400, 100}, {400}},
           {3, {900, 350, 100}, {}},
           {3, {900, 900}, {}},
           {4, {901, 600, 301, 100}, {450}},
           // The latest ones count.
           {3, {9000, 8000, 300, 200, 100}, {}},
           {0, {900, 900}, {}},
       }) {
    // A new monitor for each case, so that no test still running from the case before can hold
    // back the next.
    const auto fresh = Make<LowResponseAbilityMonitor>("https://play.example/test_app/");
    fresh->Config() = monitor->Config();
    fresh->Config().Capacity = capacity;
    tests.clear();
    fresh->TestRunEvent += [this](double latency) { tests.push_back(latency); };
    const Commands commands = Waiting(ages);
    fresh->Monitor(commands);
    // While a test runs, a second look at the same slow commands must not start another.
    fresh->Monitor(commands);
    EXPECT_EQ(tests, expected) << testing::PrintToString(ages);
    fresh->Dispose();
  }
}

TEST_F(LatencyMonitorTest, ASmallerWindowIsStillJudged) {
  monitor->Config().Capacity = 5;
  monitor->Monitor(Waiting({900, 800, 700, 600}));
  monitor->Config().Capacity = 2;
  // Four commands did not fill a window of five. With two places only 500 and 400 count, which
  // gives 450; all six together would give 650.
  monitor->Monitor(Waiting({500, 400}));
  EXPECT_THAT(tests, ElementsAre(450));
}

TEST_F(LatencyMonitorTest, WithoutSenseInItsLimitsNothingIsTested) {
  // The upper limit now lies below TestMin, which is 100.
  monitor->Config().TestMax = -1;
  EXPECT_THROW(monitor->Monitor(Waiting({900, 900, 900})), std::invalid_argument);
  // After the exception an empty call must pass quietly and give no status.
  monitor->Monitor({});
  EXPECT_THAT(statuses, IsEmpty());
}

TEST_F(LatencyMonitorTest, HowLongTheTestTakesIsTheStatus) {
  const Commands slow = Waiting({900, 900, 900});
  monitor->Monitor(slow);
  ASSERT_EQ(test.http.sent.size(), 1);
  EXPECT_EQ(test.http.sent[0].url, "https://play.example/test_app/");
  monitor->Monitor(slow);
  // The limits themselves still belong to the better status: 100 ms changes nothing and 101 is a
  // Warning, 1000 is still a Warning and 1001 is Critical.
  Wait(100);
  monitor->Monitor(slow);
  EXPECT_THAT(statuses, IsEmpty());
  Wait(1);
  monitor->Monitor(slow);
  Wait(899);
  monitor->Monitor(slow);
  EXPECT_THAT(statuses, ElementsAre(Warning));
  Wait(1);
  monitor->Monitor({});
  // A status that stays the same is not reported again.
  monitor->Monitor({});
  EXPECT_THAT(statuses, ElementsAre(Warning, Critical));

  // Too early for the next one; when it comes, any answer in time will do.
  Wait(998);
  monitor->Monitor(slow);
  EXPECT_EQ(tests.size(), 1);
  // Now 2000 ms have passed since the first test began, the least time between the two; at 1999
  // there was none.
  Wait(1);
  monitor->Monitor(slow);
  EXPECT_EQ(tests.size(), 2);
  test.http.Answer(ScriptedHttp::Ok("", 404));
  test.StepFrame(0.05);
  // The answer is already in, so the time until the next Monitor() does not count towards it. Even
  // a 404 shows that the server responds.
  Wait(5000);
  monitor->Monitor({});
  EXPECT_THAT(statuses, ElementsAre(Warning, Critical, Normal));
  monitor->Monitor(slow);
  // A failed connection is Critical at once, however short the test was.
  test.http.Answer(ScriptedHttp::Ended(HttpState::CONNECTION_TIMED_OUT));
  test.StepFrame(0.05);
  monitor->Monitor({});
  EXPECT_EQ(statuses.back(), Critical);
}

TEST_F(LatencyMonitorTest, TestsBecomeMoreSeldom) {
  monitor->Config().Capacity = 1;
  const Commands slow = Waiting({900});
  for (int i = 0; i < 120; ++i) {
    monitor->Monitor(slow);
    Wait(1000);
    test.http.Answer(ScriptedHttp::Ok(""));
    // A step of 0 leaves the clock to Wait(), so each pass takes exactly one second.
    test.StepFrame(0);
    monitor->Monitor({});
  }
  // In two minutes: four 2 s apart, then four 4 s, 6 s, 8 s and 10 s apart.
  EXPECT_EQ(tests.size(), 20);
}

TEST_F(LatencyMonitorTest, AnAnswerIsOverdueAfterTheThreshold) {
  // Without a window no latency test runs, and the check for overdue answers is seen to work by
  // itself.
  monitor->Config().Capacity = 0;
  const Commands commands = Waiting({5000});
  monitor->Monitor(commands);
  EXPECT_THAT(exceeded, IsEmpty());
  // At 5000 ms a command is still in time, at 5001 it is overdue. The event marks the change only:
  // true once for two calls, then false when nothing waits any more.
  Wait(1);
  monitor->Monitor(commands);
  monitor->Monitor(commands);
  monitor->Monitor({});
  EXPECT_THAT(exceeded, ElementsAre(true, false));
  // With a default Config the same overdue commands raise no event.
  monitor->Config() = {};
  monitor->Monitor(commands);
  EXPECT_THAT(exceeded, ElementsAre(true, false));
}

}  // namespace

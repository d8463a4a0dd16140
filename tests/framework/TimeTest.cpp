/*
 * Drives countdowns, delayed calls, the timer tracker and the command guard by stepping a test
 * engine's clock instead of waiting. The fixture's engine, counter and delayed call are made anew
 * for each test. Countdowns go on while the game's time scale is 0.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "engine/Time.h"
#include "framework/CommandsRepository.h"
#include "framework/time/DelayedCall.h"
#include "framework/time/TimerTracker.h"

namespace {

class TimeTest : public testing::Test {
 protected:
  // Declared first, so that it outlives the delayed call, which is destroyed before it.
  TestEngine engine;
  int calls = 0;
  Ref<BackTime::DelayedCall> delayed = Make<BackTime::DelayedCall>([this] { ++calls; });
};

TEST_F(TimeTest, CountsRealTimeDownToZero) {
  auto left = Make<BackTime>(10);
  Time::SetScale(0);
  engine.Advance(6.5);
  EXPECT_FLOAT_EQ(left->Backtime(), 3.5f);
  EXPECT_EQ(left->ToString(), "BackTime{OriginalValue: 10, BackTime: 3.5,}");
  auto over = Make<BackTime>(-2);
  EXPECT_EQ(over->Backtime(), 0);
  EXPECT_EQ(over->OriginalValue(), -2);
  EXPECT_LT(*over, *left);
  EXPECT_EQ(left->CompareTo(over.Get()), 1);
  EXPECT_THROW(left->CompareTo(delayed.Get()), std::invalid_argument);
  EXPECT_THROW(left->CompareTo(nullptr), std::invalid_argument);
  engine.Advance(4);
  // 3.5 - 4 is held at 0, so both are equal now.
  EXPECT_EQ(left->CompareTo(over.Get()), 0);
  left->SetBacktime(2);
  EXPECT_EQ(left->Backtime(), 2);
}

TEST_F(TimeTest, ASleepingDeviceCountsOnButPlaysNothing) {
  auto left = Make<BackTime>(3600);
  const double game = Time::Game();
  // In microseconds: 3000 s asleep leave 600 of 3600, less the one frame stepped.
  engine.clock.slept += 3000 * int64_t{1'000'000};
  engine.StepFrame();
  EXPECT_FLOAT_EQ(left->Backtime(), 600 - 1.0f / 60);
  EXPECT_LT(Time::Game() - game, 0.1);
}

TEST_F(TimeTest, DelayedCallFollowsItsCountdown) {
  delayed->SetDelay(0);
  EXPECT_EQ(calls, 1);
  auto countdown = Make<BackTime>(1.5f);
  delayed->SetDelay(1);
  // Replaces the delay of 1 s, which would otherwise fire within the next 1.2 s. Then 3 - 2.5
  // leaves 0.5 s at the first check.
  delayed->SetDelay(countdown);
  engine.Advance(1.2);
  countdown->SetBacktime(3);
  engine.Advance(2.5);
  EXPECT_EQ(calls, 1);
  engine.Advance(1.5);
  EXPECT_EQ(calls, 2);
  delayed->SetDelay(1);
  delayed->Dispose();
  engine.Advance(5);
  EXPECT_EQ(calls, 2);
}

TEST_F(TimeTest, TrackerTellsOnceForAllThatRanOut) {
  auto tracker = Make<TimerTracker>();
  EXPECT_FALSE(tracker->TryRun());
  tracker->TimerExpiredEvent += [&] {
    // Who hears of it may start the next one at once, also one that has run out by now.
    if (++calls == 1) {
      tracker->UpdateOrCreate(4, Make<BackTime>(0));
    }
  };
  const auto shared = Make<BackTime>(1);
  tracker->UpdateOrCreate(1, Make<BackTime>(100));
  tracker->UpdateOrCreate(2, shared);
  tracker->UpdateOrCreate(3, shared);
  tracker->UpdateOrCreate(1, Make<BackTime>(5));
  EXPECT_TRUE(tracker->TryRun());
  engine.Advance(1.1);
  // Keys 2 and 3 ran out together and made one call; the finished timer added in the handler made
  // the second.
  EXPECT_EQ(calls, 2);
  EXPECT_FALSE(tracker->TryGetValue(2));
  EXPECT_FALSE(tracker->TryGetValue(4));
  EXPECT_TRUE(tracker->TryGetValue(1));
  engine.Advance(5);
  EXPECT_EQ(calls, 3);
  tracker->UpdateOrCreate(1, Make<BackTime>(1));
  tracker->TryRun();
  tracker->Dispose();
  engine.Advance(5);
  EXPECT_EQ(calls, 3);
}

TEST_F(TimeTest, CommandsWaitForTheirAnswerOrTheTimeout) {
  auto commands = Make<CommandsRepository>(3);
  Time::SetScale(0);
  EXPECT_TRUE(commands->TryAdd(1));
  EXPECT_FALSE(commands->TryAdd(1));
  engine.Advance(2);
  EXPECT_TRUE(commands->TryAdd(2));
  commands->Remove(2);
  engine.Advance(2.9);
  // Command 1 is held past its own 3 s, because adding 2 at second 2 began the wait anew, up to
  // second 5.
  EXPECT_FALSE(commands->TryAdd(1));
  engine.Advance(0.2);
  EXPECT_TRUE(commands->TryAdd(1));
}

}  // namespace

/*
 * Runs the engine frame by frame on test devices and checks the order of its phases, its clock and
 * how it ends. Work reaches the main thread in three ways: as a handler of a phase, as a posted
 * function or as a routine that waits. Some tests add real threads, whose results are posted back,
 * and count references to see that nothing outlives the engine.
 */
#include <gtest/gtest.h>

#include <future>
#include <thread>

#include "engine/MainThread.h"
#include "engine/testing/TestEngine.h"
#include "engine/Time.h"

namespace {

// Outside the test, so that lambdas without captures can write to it.
std::string order;

TEST(Engine, RunsThePhasesInOrderAndSurvivesFaults) {
  TestEngine test;
  order.clear();
  const auto note = [&](Phase phase, const char* text) { test.engine.On(phase, [text] { order += text; }); };
  // Registered first for its phase: "update" is still expected, so the throw stops neither the
  // later handler nor the frame.
  test.engine.On(Phase::UPDATE, [] { throw std::runtime_error("broken"); });
  note(Phase::DRAWING, "draw ");
  note(Phase::LAYOUT, "layout ");
  note(Phase::REMOVAL, "remove ");
  note(Phase::LATE_UPDATE, "late ");
  note(Phase::TWEENS, "tweens ");
  note(Phase::UPDATE, "update ");
  note(Phase::STARTS, "start ");
  note(Phase::INPUT, "input ");
  // What a posted function posts itself waits for the next frame, so "again" shows up in the
  // second.
  MainThread::Post([] {
    order += "posted ";
    MainThread::Post([] { order += "again "; });
  });
  Routine::Start([]() -> Task<> {
    co_await NextFrame();
    order += "routine ";
    co_await EndOfFrame();
    order += "end ";
  }());
  test.StepFrame();
  // Handlers were added in a scrambled order, but they run in that of the phases. Starts come
  // three times a frame. The routine resumes after the tweens and then after drawing; with nothing
  // waiting for its end, the second frame stops at "draw".
  EXPECT_EQ(
      order,
      "input posted start update tweens routine start late remove start layout draw remove end remove ");
  order.clear();
  test.StepFrame();
  EXPECT_EQ(order, "input again start update tweens start late remove start layout draw ");
}

// A sixtieth of a second is no whole number of microseconds, yet 60 frames add up to exactly
// 1,000,000. The second call advances by just 100 microseconds.
TEST(Engine, AdvanceEndsExactlyThen) {
  TestEngine test;
  test.Advance(1.0);
  EXPECT_EQ(Time::GameMicros(), 1'000'000);
  EXPECT_EQ(Time::Frame(), 60);
  test.Advance(0.0001);
  EXPECT_EQ(Time::GameMicros(), 1'000'100);
}

TEST(Engine, EndsWithRoutinesThatStillWait) {
  const auto before = LiveObjects();
  {
    TestEngine test;
    auto source = Make<CompletionSource<int>>();
    // The source is passed as a parameter because the coroutine keeps a copy of it; a capture
    // would die with the temporary lambda.
    Routine::Start([](Ref<CompletionSource<int>> result) -> Task<> { co_await result->Result(); }(source));
    Routine::Start([]() -> Task<> { co_await Seconds(5); }());
    Routine::Start([]() -> Task<> { co_await Make<HttpRequest>("https://nowhere")->Fetch(); }());
    test.StepFrame();
  }
  EXPECT_EQ(LiveObjects(), before);
}

TEST(Engine, WhatItsThreadsPostWhileItEndsIsDropped) {
  const auto held = std::make_shared<int>();
  {
    Engine engine({.device = std::make_unique<FakeDevice>(),
                   .http = std::make_unique<ScriptedHttp>(),
                   .notifications = std::make_unique<FakeNotifications>(),
                   .sound = std::make_unique<FakeSound>(),
                   .workerThreads = 1});
    std::promise<void> begun;
    Workers::Get().Start(
        [&begun](std::stop_token ending) {
          begun.set_value();
          while (!ending.stop_requested()) {
            std::this_thread::yield();
          }
        },
        [held] {});
    // The job must be running before the engine ends. It spins until asked to stop, so its second
    // function, which holds `held`, comes up only while the engine is ending.
    begun.get_future().wait();
  }
  EXPECT_EQ(held.use_count(), 1);
}

TEST(Engine, AnswersAreHeardBetweenFrames) {
  TestEngine test;
  // Static, since a member function of a local class can't reach ordinary locals; set to 0 anew
  // for repeated runs.
  static int calls;
  calls = 0;
  struct Answer {
    static void Take() {
      if (++calls < 20) {
        MainThread::Post(Take);
      } else {
        Engine::Get().Quit();
      }
    }
  };
  MainThread::Post(Answer::Take);
  test.engine.Run();
  EXPECT_EQ(calls, 20);
  // One a frame, and at least one more in the time after it, however busy the machine is.
  EXPECT_LT(Time::Frame(), 15);
}

TEST(Engine, FastTimeEndsWithTheCondition) {
  TestEngine test;
  int answers = 0;
  std::jthread server([&] {
    for (int i = 0; i < 3; ++i) {
      // The counter changes in posted functions on the main thread, where the condition reads it
      // too, so it needs no lock.
      MainThread::Post([&] { ++answers; });
    }
  });
  EXPECT_TRUE(test.RunFastUntil([&] { return answers == 3 && Time::GameMicros() > 10'000'000; }));
  // The run ends within a tenth of a second of game time after the 10 s.
  EXPECT_LT(Time::GameMicros(), 10'100'000);
}

}  // namespace

#include <gtest/gtest.h>

#include "engine/Clock.h"
#include "engine/Event.h"
#include "engine/Scheduler.h"
#include "engine/Task.h"
#include "engine/Time.h"

namespace {

class SteppedClock final : public ClockSource {
 public:
  int64_t SteadyMicros() override { return now; }
  int64_t UtcMillis() override { return now / 1000; }
  int64_t now = 0;
};

class LoopTest : public testing::Test {
 protected:
  void Frame(double seconds = 1.0 / 60) {
    source.now += Time::ToMicros(seconds);
    clock.BeginFrame();
    scheduler.ResumeDue();
    scheduler.ResumeEndOfFrame([] {});
  }

  SteppedClock source;
  Clock clock{source};
  Scheduler scheduler;
};

struct Listener : Object {
  void Handle(int value) { heard.push_back(value); }
  void HandleBound(int value, std::string bound) { heard.push_back(value * static_cast<int>(bound.size())); }
  bool HandleNothing() {
    heard.push_back(0);
    return true;
  }
  std::vector<int> heard;
};
struct Derived : Listener {
  int more = 0;
};

TEST(Callback, ComparesTargetMethodAndBoundValue) {
  auto derived = Make<Derived>();
  Listener* base = derived.Get();
  Event<int> event;
  event += {derived.Get(), &Derived::Handle};
  event += {base, &Listener::HandleBound, std::string("ab")};
  event(1);
  event -= {base, &Listener::HandleBound, std::string("abc")};
  event -= {base, &Listener::Handle};
  event(2);
  EXPECT_EQ(derived->heard, (std::vector{1, 2, 4}));
}

TEST(Callback, MayDoWithoutArgumentsAndAnswer) {
  auto listener = Make<Listener>();
  Event<int> event;
  event += {listener, &Listener::HandleNothing};
  event += {listener, &Listener::Handle};
  event(7);
  EXPECT_EQ(listener->heard, (std::vector{0, 7}));
}

TEST(Event, RaisesOverTheHandlersOfItsBeginning) {
  struct Cast : Object {
    Event<> event;
    std::string heard;
    void One() {
      heard += "1";
      event -= {this, &Cast::One};
      event -= {this, &Cast::Two};
      event += {this, &Cast::Three};
    }
    void Two() { heard += "2"; }
    void Three() { heard += "3"; }
  };
  auto cast = Make<Cast>();
  cast->event += {cast, &Cast::One};
  cast->event += {cast, &Cast::Two};
  cast->event();
  EXPECT_EQ(cast->heard, "12");
  cast->event();
  EXPECT_EQ(cast->heard, "123");
  cast->event.Clear();
}

struct Host : Object {
  Ref<Routine> handle;
  int steps = 0;
  bool after = false;

  Task<> EndAtOnce() {
    handle = nullptr;
    co_return;
  }
  Task<> CountFrames() {
    for (;;) {
      ++steps;
      co_await Seconds(0);
    }
  }
  Task<int> Part() {
    co_await NextFrame();
    co_return 5;
  }
  Task<> StopItself() {
    co_await NextFrame();
    handle->Stop();
    after = true;
    steps = co_await Part();
    steps = -1;
  }
  Task<> Sum() { steps = co_await Part() + co_await Part(); }
  Task<> Fail() {
    co_await NextFrame();
    throw std::runtime_error("broken");
  }
  Task<> AwaitFailure() {
    try {
      co_await Routine::Start(Fail());
    } catch (const std::runtime_error&) {
      after = true;
    }
  }
};

TEST_F(LoopTest, RoutineThatEndsInsideItsStartLeavesNoHandle) {
  auto host = Make<Host>();
  host->handle = Routine::Start(host->EndAtOnce());
  EXPECT_FALSE(host->handle);
}

TEST_F(LoopTest, ZeroSecondsGiveUpTheFrame) {
  auto host = Make<Host>();
  host->handle = Routine::Start(host->CountFrames());
  EXPECT_EQ(host->steps, 1);
  Frame();
  Frame();
  EXPECT_EQ(host->steps, 3);
  host->handle->Stop();
  host->handle->Stop();
  Frame();
  EXPECT_EQ(host->steps, 3);
  host->handle = nullptr;
  EXPECT_EQ(host->RefCount(), 1);
}

TEST_F(LoopTest, RoutineStopsItselfAtItsNextWait) {
  auto host = Make<Host>();
  host->handle = Routine::Start(host->StopItself());
  Frame();
  EXPECT_TRUE(host->after);
  EXPECT_TRUE(host->handle->IsEnded());
  Frame();
  EXPECT_EQ(host->steps, 0);
}

TEST_F(LoopTest, MemberFunctionKeepsItsObjectUntilItEnds) {
  auto host = Make<Host>();
  const Weak<Host> watched = host;
  Routine::Start(host->Sum());
  host = nullptr;
  EXPECT_TRUE(watched);
  Frame();
  Frame();
  EXPECT_FALSE(watched);
}

TEST_F(LoopTest, PartsReturnValuesAndFaultsReachWhoAwaits) {
  auto host = Make<Host>();
  Routine::Start(host->Sum());
  Frame();
  Frame();
  EXPECT_EQ(host->steps, 10);
  Routine::Start(host->AwaitFailure());
  Frame();
  EXPECT_TRUE(host->after);
}

TEST_F(LoopTest, CancellingResumesInsideTheCall) {
  static std::string order;
  order.clear();
  auto source = Make<CancellationSource>();
  auto wait = [](Ref<CancellationSource> cancellation) -> Task<> {
    if (co_await Seconds(10, cancellation) == WaitResult::CANCELLED) {
      order += "A";
    }
  };
  Routine::Start(wait(source));
  Frame();
  source->Cancel();
  order += "B";
  EXPECT_EQ(order, "AB");
}

TEST_F(LoopTest, ManyWaitForOneResult) {
  static int sum;
  sum = 0;
  auto source = Make<CompletionSource<int>>();
  auto wait = [](Ref<CompletionSource<int>> result) -> Task<> { sum += co_await result->Result(); };
  Routine::Start(wait(source));
  Routine::Start(wait(source));
  source->Complete(4);
  source->Complete(5);
  EXPECT_EQ(sum, 8);
}

TEST_F(LoopTest, EndOfFrameWaitsSpanFrames) {
  static int passed;
  passed = 0;
  auto wait = []() -> Task<> {
    for (;;) {
      co_await EndOfFrame();
      ++passed;
    }
  };
  auto routine = Routine::Start(wait());
  Frame();
  EXPECT_EQ(passed, 1);
  Frame();
  EXPECT_EQ(passed, 2);
  routine->Stop();
}

}  // namespace

/*
 * Pins down when coroutines run, resume and end. A routine runs inside Start up to its first wait;
 * after that the stepped frames, a cancellation, a completed result or a raised event carry it on.
 * The small host types record their progress in plain fields, which the tests compare after each
 * step. Reference counts and weak references show whether a finished or stopped routine has let go
 * of its object.
 */
#include <gtest/gtest.h>

#include "engine/scene/Component.h"
#include "engine/testing/TestEngine.h"
#include "engine/Time.h"

namespace {

class RoutineTest : public testing::Test {
 protected:
  TestEngine test;
};

struct Host : Object {
  Ref<Routine> handle;
  int steps = 0;
  bool after = false;

  // Clears the handle while Start is still running, that is, before the caller has assigned the
  // result of Start to it.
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
  // Stop does not cut off the code that is running: "after" is still set. The wait for Part is the
  // point from which it never comes back, so steps stays 0.
  Task<> StopItself() {
    co_await NextFrame();
    handle->Stop();
    after = true;
    steps = co_await Part();
    steps = -1;
  }
  // The two parts run one after the other, a frame each, so the sum of 10 is there after two
  // frames.
  Task<> Sum() { steps = co_await Part() + co_await Part(); }
  Task<> Fail() {
    co_await NextFrame();
    throw std::runtime_error("broken");
  }
  // A failure inside a routine is thrown again in the one that awaits it, where it can be caught
  // as usual.
  Task<> AwaitFailure() {
    try {
      co_await Routine::Start(Fail());
    } catch (const std::runtime_error&) {
      after = true;
    }
  }
};

TEST_F(RoutineTest, RoutineThatEndsInsideItsStartLeavesNoHandle) {
  auto host = Make<Host>();
  // Start has to return null for a routine that is already over, or this assignment would put a
  // dead handle back in place of the null.
  host->handle = Routine::Start(host->EndAtOnce());
  EXPECT_FALSE(host->handle);
}

TEST_F(RoutineTest, ZeroSecondsGiveUpTheFrame) {
  auto host = Make<Host>();
  host->handle = Routine::Start(host->CountFrames());
  EXPECT_EQ(host->steps, 1);
  test.StepFrame();
  test.StepFrame();
  // One step comes from Start itself and one from each of the two frames.
  EXPECT_EQ(host->steps, 3);
  host->handle->Stop();
  // A second stop must do nothing.
  host->handle->Stop();
  test.StepFrame();
  EXPECT_EQ(host->steps, 3);
  host->handle = nullptr;
  // The stopped routine held a reference to its host as well; a count of 1 shows that it was
  // released.
  EXPECT_EQ(host->RefCount(), 1);
}

TEST_F(RoutineTest, RoutineStopsItselfAtItsNextWait) {
  auto host = Make<Host>();
  host->handle = Routine::Start(host->StopItself());
  test.StepFrame();
  EXPECT_TRUE(host->after);
  EXPECT_TRUE(host->handle->IsEnded());
  test.StepFrame();
  EXPECT_EQ(host->steps, 0);
}

TEST_F(RoutineTest, MemberFunctionKeepsItsObjectUntilItEnds) {
  auto host = Make<Host>();
  const Weak<Host> watched = host;
  Routine::Start(host->Sum());
  host = nullptr;
  // The routine alone keeps the host alive now. Sum ends with the second frame, and the host goes
  // with it.
  EXPECT_TRUE(watched);
  test.StepFrame();
  test.StepFrame();
  EXPECT_FALSE(watched);
}

TEST_F(RoutineTest, PartsReturnValuesAndFaultsReachWhoAwaits) {
  auto host = Make<Host>();
  Routine::Start(host->Sum());
  test.StepFrame();
  test.StepFrame();
  EXPECT_EQ(host->steps, 10);
  Routine::Start(host->AwaitFailure());
  test.StepFrame();
  EXPECT_TRUE(host->after);
}

/// Shows one after the other; to stop ends the waits of those that stand in line.
struct Queue : Object {
  Task<> Play(std::string name, Ref<CancellationSource> stop) {
    // The starting place is the number of those already in line, and each turn waits one second or
    // until the cancellation. With nobody ahead there is no wait, and the name is added within
    // Start.
    for (int32_t place = waiting++; place > 0; --place) {
      co_await Seconds(1, stop);
    }
    --waiting;
    played += name;
  }
  Ref<CancellationSource> stop = Make<CancellationSource>();
  int32_t waiting = 0;
  std::string played;
};

TEST_F(RoutineTest, CancellingResumesInsideTheCall) {
  auto queue = Make<Queue>();
  // Pretends that somebody is ahead, so that A has to wait.
  queue->waiting = 1;
  Routine::Start(queue->Play("A", queue->stop));
  test.StepFrame();
  queue->stop->Cancel();
  queue->waiting = 0;
  Routine::Start(queue->Play("B", Make<CancellationSource>()));
  // B does not wait, so A can stand before it only if it resumed inside Cancel and not in a later
  // frame.
  EXPECT_EQ(queue->played, "AB");
  Routine::Start(queue->Play("C", queue->stop));
  EXPECT_EQ(queue->played, "ABC") << "a wait on a cancelled source ends at once";
}

TEST_F(RoutineTest, ManyWaitForOneResult) {
  static int sum;
  sum = 0;
  auto source = Make<CompletionSource<int>>();
  // The source is a parameter and not a capture: parameters are kept in the coroutine's frame,
  // while captures would live in the lambda object.
  auto wait = [](Ref<CompletionSource<int>> result) -> Task<> { sum += co_await result->Result(); };
  Routine::Start(wait(source));
  Routine::Start(wait(source));
  source->Complete(4);
  source->Complete(5);
  // Both waiters got the 4. The second Complete changes nothing.
  EXPECT_EQ(sum, 8);
}

TEST_F(RoutineTest, EndOfFrameWaitsSpanFrames) {
  static int passed;
  passed = 0;
  auto wait = []() -> Task<> {
    for (;;) {
      co_await EndOfFrame();
      ++passed;
    }
  };
  auto routine = Routine::Start(wait());
  test.StepFrame();
  // The loop waits again while the frame is ending, and that new wait must last until the end of
  // the next frame.
  EXPECT_EQ(passed, 1);
  test.StepFrame();
  EXPECT_EQ(passed, 2);
  routine->Stop();
}

TEST_F(RoutineTest, EqualSpansEndTogetherInTheirOrder) {
  static std::string ended;
  const auto wait = [](double seconds, char name) -> Task<> {
    co_await Seconds(seconds);
    ended += name;
  };
  // The second round runs with a clock that is a day further on, where times are rounded more
  // coarsely.
  for (double day : {0, 86'400}) {
    test.StepFrame(day);
    ended.clear();
    Routine::Start(wait(1, 'a'));
    // As a float 0.6 is slightly more than the double below it. Ordered by the raw values, c would
    // come before b; spans this close must count as equal and end in the order of their start.
    Routine::Start(wait(0.6f, 'b'));
    Routine::Start(wait(600 / 1000.0, 'c'));
    Routine::Start(wait(1 / 3.0f + 2 / 3.0f, 'd'));
    test.Advance(0.59);
    EXPECT_EQ(ended, "");
    test.Advance(0.01);
    EXPECT_EQ(ended, "bc");
    test.Advance(0.4);
    EXPECT_EQ(ended, "bcad");
  }
}

TEST_F(RoutineTest, FaultsEndOnlyWhatTheyHit) {
  auto host = Make<Host>();
  auto failing = Routine::Start(host->Fail());
  failing->EndedEvent += [] { throw std::runtime_error("a handler"); };
  Routine::Start(
      []() -> Task<> { co_await Until([]() -> bool { throw std::runtime_error("a condition"); }); }());
  Routine::Start(host->Sum());
  // Three faults give three messages: the routine's own, the one from its handler and the one from
  // the condition. Sum, started last, still reaches its 10.
  test.Advance(0.1);
  EXPECT_EQ(host->steps, 10);
  EXPECT_EQ(test.log.size(), 3);
}

struct Traveller : Object {
  Task<bool> Ask(std::string question) {
    co_await NextFrame();
    co_return question == "open";
  }
  Task<> Enter() {
    if (co_await Ask("open")) {
      seen += "entered ";
    }
  }
  Task<> Pack(Ref<Host> bag) {
    struct Thing {
      std::string name;
      Ref<Host> in;
    };
    // Takes the thing by value, so that it lives in this coroutine's frame across the wait.
    const auto look = [](Thing thing) -> Task<std::string> {
      co_await NextFrame();
      co_return thing.name;
    };
    // At 23 characters the name is too long for the inline buffer of the common standard
    // libraries, so destroying it twice would free the same memory twice.
    seen += co_await look({.name = "a lamp and a long rope ", .in = bag});
    co_await Until([bag] { return bag->steps > 0; });
    seen += "packed ";
  }
  // Both "dawn" and "call" outlive their waits, as they are variables of the coroutine. An event
  // or a cancellation that comes after such a wait must not resume the routine at a different one.
  Task<> Rest(Ref<CancellationSource> alarm) {
    NextFrame dawn;
    co_await dawn;
    co_await Seconds(1);
    seen += "rested ";
    Raised call(called, alarm);
    co_await call;
    seen += "woken ";
    co_await Seconds(1);
    co_await call;
    seen += "called ";
  }

  Event<> called;
  std::string seen;
};

TEST_F(RoutineTest, AnAnswerIsAskedForWithinTheCondition) {
  auto traveller = Make<Traveller>();
  Routine::Start(traveller->Enter());
  test.StepFrame();
  EXPECT_EQ(traveller->seen, "entered ");
  EXPECT_EQ(traveller->RefCount(), 1);
}

TEST_F(RoutineTest, WhatIsMadeBesideAWaitEndsOnce) {
  auto traveller = Make<Traveller>();
  auto bag = Make<Host>();
  Routine::Start(traveller->Pack(bag));
  test.StepFrame();
  bag->steps = 1;
  test.StepFrame();
  EXPECT_EQ(traveller->seen, "a lamp and a long rope packed ");
  // The parameter, the thing and the condition each held the bag; all must have let go of it, once
  // each.
  EXPECT_EQ(bag->RefCount(), 1);
}

TEST_F(RoutineTest, AWaitThatIsOverWakesNobody) {
  auto traveller = Make<Traveller>();
  auto alarm = Make<CancellationSource>();
  Routine::Start(traveller->Rest(alarm));
  test.Advance(0.9);
  EXPECT_EQ(traveller->seen, "");
  test.Advance(0.2);
  EXPECT_EQ(traveller->seen, "rested ");
  traveller->called();
  // The first call wakes the routine, which goes on to wait for a second of time. Neither this
  // call nor the cancellation may shorten that second.
  traveller->called();
  alarm->Cancel();
  test.Advance(0.9);
  EXPECT_EQ(traveller->seen, "rested woken ");
  test.Advance(0.2);
  EXPECT_EQ(traveller->seen, "rested woken called ") << "the second wait was cancelled before it began";
}

struct Worker final : Component {
  Task<> Work() {
    for (;;) {
      ++steps;
      co_await NextFrame();
    }
  }
  int steps = 0;
};

TEST_F(RoutineTest, ThoseOfAComponentEndWithItsActivity) {
  auto object = SceneObject::New("object");
  auto worker = object->Add<Worker>();
  worker->StartRoutine(worker->Work());
  test.StepFrame();
  EXPECT_EQ(worker->steps, 2);
  object->SetActive(false);
  // While its object is switched off a component starts nothing: the result is null and one
  // message is logged.
  EXPECT_FALSE(worker->StartRoutine(worker->Work()));
  EXPECT_EQ(test.log.size(), 1);
  object->SetActive(true);
  test.StepFrame();
  // Switching on again does not revive the old routine; it has to be started anew.
  EXPECT_EQ(worker->steps, 2);
  worker->StartRoutine(worker->Work());
  object->Destroy();
  test.StepFrame();
  // The new start added one step at once, and Destroy ended the routine before the frame could add
  // another.
  EXPECT_EQ(worker->steps, 3);
}

}  // namespace

COMPONENT(Worker);

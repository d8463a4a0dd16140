/*
 * Checks two helpers that gather many calls and pass them on once after a delay. TestEngine
 * supplies the clock: nothing is delivered until engine.Advance has moved time past the delay, and
 * disposing drops what is still pending.
 */
#include <gmock/gmock.h>

#include "engine/testing/TestEngine.h"
#include "framework/CallAccumulator.h"
#include "framework/TriggersAccumulator.h"
#include "protocol/Common.pb.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

class AccumulatorTest : public testing::Test {
 protected:
  static TriggersAccumulator::Triggers Values(std::initializer_list<std::pair<int, int>> values) {
    TriggersAccumulator::Triggers triggers;
    for (const auto& [id, value] : values) {
      auto& trigger = triggers.emplace_back(std::make_shared<protocol::TriggerValue>());
      trigger->set_trigger_id(id);
      trigger->set_value(value);
    }
    return triggers;
  }

  TestEngine engine;
};

TEST_F(AccumulatorTest, ManyCallsRunOnceAFixedTimeAfterTheFirst) {
  int runs = 0;
  auto accumulator = Make<CallAccumulator>([&runs] { ++runs; }, 0.15f);
  accumulator->Call();
  // The second call comes at 0.1 and does not restart the delay. The run is due 0.15 after the
  // first call, not at 0.25.
  engine.Advance(0.1);
  accumulator->Call();
  EXPECT_EQ(runs, 0);
  engine.Advance(0.05);
  EXPECT_EQ(runs, 1);
  engine.Advance(1);
  EXPECT_EQ(runs, 1);
  accumulator->Call();
  accumulator->Dispose();
  engine.Advance(1);
  EXPECT_EQ(runs, 1);
}

TEST_F(AccumulatorTest, ReportsEachChangedTriggerOnceWithItsLatestValue) {
  struct Listener : Object {
    void Handle(const TriggersAccumulator::Triggers& changes, TriggersAccumulator&) {
      for (const auto& trigger : changes) {
        heard.emplace_back(trigger->trigger_id(), trigger->value());
      }
    }
    std::vector<std::pair<int, int>> heard;
  };
  auto listener = Make<Listener>();
  auto triggers = Make<TriggersAccumulator>(0.1f);
  triggers->UpdateEvent += {listener, &Listener::Handle};

  // Asking for 3 beforehand makes its 0 count as known, so the update to 0 is no change. Trigger 2
  // was never asked for, and its first 0 is reported.
  triggers->TryGetValue(3);
  triggers->Update(Values({{1, 5}, {2, 0}, {3, 0}}));
  triggers->Update(Values({{1, 6}}));
  engine.Advance(0.1);
  EXPECT_THAT(listener->heard, ElementsAre(Pair(1, 6), Pair(2, 0)));

  listener->heard.clear();
  // The value equals the one reported last, so nothing is due.
  triggers->Update(Values({{1, 6}}));
  engine.Advance(0.1);
  EXPECT_THAT(listener->heard, IsEmpty());

  triggers->Update(Values({{1, 7}}));
  triggers->Dispose();
  engine.Advance(0.1);
  EXPECT_THAT(listener->heard, IsEmpty());
}

}  // namespace

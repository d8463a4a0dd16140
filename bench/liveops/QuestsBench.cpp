/*
 * Times how the daily quests react when all their counters change at once. Quests and goals are
 * built as table rows, the user gets one entry for each counter, and the controller receives its
 * quests through scripted answers before the loop. Each round then raises every counter by one and
 * announces the whole batch through UpdateEvent.
 */
#include <benchmark/benchmark.h>

#include "data/player/UserData.h"
#include "engine/testing/TestEngine.h"
#include "liveops/quests/DailyQuestsController.h"
#include "protocol/Common.pb.h"
#include "protocol/ModDailyQuests.pb.h"
#include "protocol/ModMain.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"

namespace {

constexpr int32_t COUNTERS = 100;
constexpr int QUESTS_OF_EACH_KIND = 150;

/// A hundred counters have changed, and each of 300 quests and goals asks for two of them.
void CheckQuests(benchmark::State& state) {
  TestEngine engine;
  std::string rows;
  protocol::daily_quests::ProtoGetQuestsAns all;
  for (int id = 1; id <= QUESTS_OF_EACH_KIND; ++id) {
    // The result stays within 1 to 100, the ids that the counters get below. Quest 5 asks for
    // counters 6 and 36, and for 16 to be shown.
    const auto counter = [&](int step) { return std::to_string(1 + (id * step) % COUNTERS); };
    const std::string row =
        "{ quest_id: " + std::to_string(id) + " restrictions { trigger_id: " + counter(1) +
        " lower_bound: 1000000 } restrictions { trigger_id: " + counter(7) +
        " lower_bound: 5 } restrictions_to_show { trigger_id: " + counter(3) + " lower_bound: 1 } }";
    // The same row serves as a quest and as a goal, which makes 300 out of 150 ids.
    rows += "daily_quests " + row + "daily_goals " + row;
    auto& quest = *all.add_user_quests();
    quest.set_quest_id(static_cast<uint32_t>(id));
    quest.set_backtimer(86'400'000);
  }
  const auto dicts = Make<GivenDicts>(rows);
  const auto game = SmallGame::Run();
  game->Add<IDictProvider>(dicts);
  const auto line = Make<ScriptedConnection>();
  const ServiceFactory services(line, Make<AppScope>());
  const auto user = UserData::Create(std::make_shared<protocol::UserInfo>(), *dicts);
  TriggersAccumulator::Triggers changes;
  for (int32_t id = 1; id <= COUNTERS; ++id) {
    changes.push_back(user->Triggers()->TryGetValue(id));
    changes.back()->set_trigger_id(id);
    changes.back()->set_value(1);
  }
  const auto controller =
      Make<DailyQuestsController>(Make<DailyQuestsModel>(game, user), Make<DailyQuestEvents>());
  controller->Run();
  // The loop runs over a copy, because a handler that sends another request would change
  // line->sent under it. Each request gets its own copy of the answer.
  for (const auto& request : std::vector(line->sent)) {
    request->Execute(std::make_shared<protocol::daily_quests::ProtoGetQuestsAns>(all), 10);
  }
  for (auto _ : state) {
    for (const auto& change : changes) {
      // Counters start at 1, so the bound of 5 is reached in the fourth round, while 1000000 would
      // take 999,999 rounds.
      change->set_value(change->value() + 1);
    }
    user->Triggers()->UpdateEvent(changes, *user->Triggers());
  }
  controller->End();
  Game::SetInstance({});
}
BENCHMARK(CheckQuests)->Unit(benchmark::kMillisecond);

}  // namespace

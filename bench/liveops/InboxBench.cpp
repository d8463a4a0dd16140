/*
 * Times the inbox window with 500 letters, first as it opens and then as its list scrolls. Stage
 * fills one model with events and gives it to the window together with a controller. OpenInbox
 * hands the whole Stage to MeasureOpening, while ScrollInbox opens the window itself and moves the
 * list before each frame.
 */
#include <benchmark/benchmark.h>

#include "bench/WindowStage.h"
#include "data/player/UserData.h"
#include "liveops/inbox/GameEventsListWindow.h"
#include "protocol/ModEvents.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "ui/windows/PopupController.h"

namespace {

constexpr uint64_t LETTERS = 500;

/// An inbox that nobody has emptied for a year.
struct Stage : WindowStage {
  Stage() {
    // Event type 1 refers to tag 1, whose value "number" is the placeholder in the message.
    game->Add<IDictProvider>(Make<GivenDicts>(R"(
      event_categories { category_id: NEWS messages { content_string_id: 66 message: "News" } }
      event_tags { tag_id: 1 length: 1 tag_values: "number" }
      event_types {
        event_id: 1 event_category: 2 tag_sequence: 1
        assets { content_resource_id: 201 asset_id: "small" } assets { content_resource_id: 202 asset_id: "large" }
        messages { content_string_id: 60 message: "Number $(number)$ of many" }
      })"));
    model = Make<GameEventsModel>(game, Ref<UserData>());
    controller = Make<GameEventsController>(model, Make<GameEventsEvents>());
    for (uint64_t id = 1; id <= LETTERS; ++id) {
      const auto info = std::make_shared<GameEventData::EventInfo>();
      info->set_event_id(id);
      info->set_event_ts(id * 1'000'000);
      info->set_type_id(1);
      info->add_int_params(static_cast<double>(id));
      // Its row shows a gift.
      info->add_rewards();
      model->AddEvent(info);
    }
  }
  ~Stage() {
    // The windows close before their controller ends, and the game instance is cleared last.
    app.PopupController().CloseAllForce();
    controller->End();
    Game::SetInstance({});
  }

  Ref<GameEventsListWindow> Open() {
    const auto args = Make<GameEventsListWindowArgs>();
    args->Model = model;
    args->Controller = controller;
    return app.PopupController().Show<GameEventsListWindow>(args);
  }

  ServiceFactory services{Make<ScriptedConnection>(), Make<AppScope>()};
  Ref<SmallGame> game = SmallGame::Run();
  Ref<GameEventsModel> model;
  Ref<GameEventsController> controller;
};

void OpenInbox(benchmark::State& state) { MeasureOpening<Stage>(state); }
BENCHMARK(OpenInbox)->UseManualTime()->Unit(benchmark::kMillisecond);

void ScrollInbox(benchmark::State& state) {
  Stage stage;
  const auto window = stage.Open();
  // These frames are not timed, so what the opening costs stays out of the scrolling figures.
  for (int i = 0; i < 60; ++i) {
    stage.Frame();
  }
  const auto list = window->GetObject().AllBelow<GameEventsListAdapter>()[0];
  int64_t frame = 0;
  for (auto _ : state) {
    // A swing of the finger: 20 units in each frame.
    ++frame;
    const double begin = ThreadTime();
    // Four frames pass one row: frame 7 gives row 1 and a fraction of 0.75. At frame 1800 the row
    // is 0 again, so it stays below 450 and at least 50 of the 500 letters lie beyond it.
    list->ScrollTo(static_cast<int>(frame / 4 % 450), 0, static_cast<float>(frame % 4) / 4);
    const double moved = ThreadTime() - begin;
    state.SetIterationTime(moved + stage.Frame());
  }
}
BENCHMARK(ScrollInbox)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

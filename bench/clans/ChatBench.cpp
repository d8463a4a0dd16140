/*
 * Measures a chat room with 500 visitors and 50 lines: opening it, hearing new lines and searching
 * among the visitors. `FullRoom` fills the model and copies the window first, and `Open` then
 * joins the two with a mediator. The benchmarks share this set-up and differ in what they repeat.
 */
#include <benchmark/benchmark.h>

#include "clans/chat/ChatMiniView.h"
#include "clans/chat/ChatViewMediator.h"
#include "clans/chat/ChatWindow.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "tests/clans/GivenChat.h"
#include "tests/data/GivenDicts.h"

namespace {

// As many as `max_messages_count` in the room's row below, so the room is full from the start.
constexpr uint32_t LINES = 50;
constexpr uint64_t VISITORS = 500;

/// The chat's window over a full room.
struct FullRoom {
  static std::vector<protocol::chat::ChatUserInfo> People() {
    std::vector<protocol::chat::ChatUserInfo> people;
    for (uint64_t id = 1; id <= VISITORS; ++id) {
      // 7919 and 500 have no common factor, so each number from 0 to 499 is given once, but not in
      // the order of the ids: visitor 1 is "Mage 419", visitor 2 "Mage 338", visitor 500 "Mage 0".
      people.push_back(GivenChat::Person(id, "Mage " + std::to_string(id * 7919 % VISITORS)));
    }
    return people;
  }
  FullRoom() {
    canvas->Add<Canvas>();
    for (uint32_t id = 1; id <= LINES; ++id) {
      Say();
    }
    view = CopyOf(Templates::Get().Find<chat::ChatWindow>(chat::ChatWindow::WINDOW_ID), canvas.Get())
               ->GetBelow<chat::ChatView>();
    engine.StepFrame();
  }
  // Needs an `Open` before it, as there is no mediator until then.
  ~FullRoom() { mediator->Dispose(); }
  void Open() {
    mediator = Make<chat::ChatViewMediator>(view, given.Model(), given.Events(), given.Controller());
    engine.StepFrame();
  }
  void Say() {
    const uint32_t id = ++last;
    given.Hear(GivenChat::Line(id, 1 + id % VISITORS,
                               "Who has seen my dragon, number " + std::to_string(id) + "? :)"));
  }

  TestEngine engine;
  GivenChat given{Make<GivenDicts>(R"rows(
      chat_rooms { type: LOCATION_ROOM max_messages_count: 50 default_room: true }
      chat_smiles { id: 1 code: ":)" img_url: "😀" } aprs { apr_id: 0 })rows"),
                  People()};
  const Ref<SceneObject> canvas = SceneObject::New("Canvas");
  Ref<chat::ChatView> view;
  Ref<chat::ChatViewMediator> mediator;
  uint32_t last = 0;
};

void OpenRoom(benchmark::State& state) {
  FullRoom room;
  for (auto _ : state) {
    room.Open();
    state.PauseTiming();
    room.mediator->Dispose();
    state.ResumeTiming();
  }
}
BENCHMARK(OpenRoom)->Unit(benchmark::kMillisecond);

/// So many in one frame, which also the main screen shows.
void HearLines(benchmark::State& state) {
  FullRoom room;
  room.Open();
  room.given.Model()->CurrentMiniChatViewState = chat::MiniChatButtonStates::EXPAND;
  const auto lines = Make<chat::ChatMiniViewMediator>(
      CopyOf(Templates::Get().Parse("<ChatLines/>"), room.canvas.Get())->GetBelow<chat::ChatMiniView>(),
      room.given.Model(), room.given.Events(), room.given.Controller());
  for (auto _ : state) {
    // All lines of a pass are heard before the one frame. With 2000 that is forty times what the
    // room holds.
    for (int64_t i = 0; i < state.range(0); ++i) {
      room.Say();
    }
    room.engine.StepFrame();
  }
  lines->Dispose();
}
BENCHMARK(HearLines)->Arg(1)->Arg(2000)->Unit(benchmark::kMillisecond);

void SearchVisitors(benchmark::State& state) {
  FullRoom room;
  room.Open();
  const auto search = room.view->GetBelow<SearchInput>()->GetBelow<TextField>();
  bool isLonger = false;
  for (auto _ : state) {
    // The text changes in each pass, "mage 1" first and then "mage", so that none sets what is
    // already there.
    search->SetText((isLonger = !isLonger) ? "mage 1" : "mage");
  }
}
BENCHMARK(SearchVisitors)->Unit(benchmark::kMicrosecond);

}  // namespace

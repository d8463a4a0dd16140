#include <benchmark/benchmark.h>
#include <GLES2/gl2.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>

#include "bench/Allocations.h"
#include "clans/bosses/IsleBossView.h"
#include "engine/draw/Surface.h"
#include "engine/draw/WorldGraphic.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvases.h"
#include "tests/clans/GivenBoss.h"
#include "tests/gallery/PracticeGame.h"
#include "tests/world/OwnIsles.h"
#include "world/isles/BaseIsleView.h"
#include "world/sky/WorldView.h"

namespace {

/// The sky on a screen, with the graphics driver's share of the time.
struct Sky {
  Sky() {
    view = Templates::Get()
               .FindObject("Scenes/WorldScene")
               ->Copy(&World::Get().MainScene())
               ->Get<world::WorldView>();
    Frames(10);
    view->MoveToLevel(world::WorldLevel::USER, true);
    // The first flight begins behind the loading screen.
    Fly(0);
    Frames(20);
  }
  void Fly(size_t to) {
    view->MoveToIsle(world::WorldLevel::USER, {isles[to], isles[(to + 1) % 3], isles[(to + 2) % 3], to == 0});
  }
  void Draw() {
    surface.Draw([](Painter& painter) {
      PaintWorld(painter);
      Canvases::Get().Paint(painter);
    });
    calls = std::max(calls, surface.LastFrame().drawCalls);
  }
  /// Gives the longest of so many frames, in milliseconds.
  double Frames(int count) {
    using Clock = std::chrono::steady_clock;
    double worst = 0;
    for (int i = 0; i < count; ++i) {
      const auto begin = Clock::now();
      engine.StepFrame();
      Draw();
      glFinish();
      worst = std::max(worst, std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
    }
    return worst;
  }

  /// A window that no display shows: what is only kept for a screenshot would never be drawn.
  static Surface::Kind HiddenWindow() {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    return Surface::Kind::WINDOW;
  }

  TestEngine engine;
  Surface surface{HiddenWindow(), 1280, 720};
  /// The most that a frame has taken.
  int calls = 0;
  Ref<world::WorldView> view;
  std::vector<Ref<world::IIsle>> isles{Make<OwnIsle>(1), Make<OwnIsle>(2), Make<OwnIsle>(3)};
};

/// From isle to isle, and a second on each.
void Flights(benchmark::State& state) {
  Sky sky;
  sky.Frames(180);
  double worst = 0;
  size_t isle = 0;
  sky.calls = 0;
  for (auto _ : state) {
    isle = (isle + 1) % 3;
    sky.Fly(isle);
    worst = std::max(worst, sky.Frames(150));
  }
  state.counters["worst_ms"] = worst;
  state.counters["calls"] = sky.calls;
}
BENCHMARK(Flights)->Iterations(2)->Unit(benchmark::kMillisecond);

void FirstFlight(benchmark::State& state) {
  for (auto _ : state) {
    Sky sky;
    state.counters["worst_ms"] = sky.Frames(200);
  }
}
BENCHMARK(FirstFlight)->Iterations(1)->Unit(benchmark::kMillisecond);

/// Up to the clans' isles, and down again.
void FlightsToAnotherLevel(benchmark::State& state) {
  Sky sky;
  sky.Frames(180);
  double worst = 0;
  auto level = world::WorldLevel::USER;
  for (auto _ : state) {
    const auto previous = level;
    level = level == world::WorldLevel::USER ? world::WorldLevel::CLAN : world::WorldLevel::USER;
    sky.view->MoveToLevel(level, false);
    while (sky.view->CurrentWorldLevel() != level) {
      worst = std::max(worst, sky.Frames(1));
    }
    sky.view->Clear(previous);
    sky.view->MoveToIsle(level, {sky.isles[0], sky.isles[1], {}, true});
    worst = std::max(worst, sky.Frames(150));
  }
  state.counters["worst_ms"] = worst;
}
BENCHMARK(FlightsToAnotherLevel)->Iterations(2)->Unit(benchmark::kMillisecond);

/// A boss sits down in the first place that an isle in sight has for one.
Ref<boss::IsleBossView> SeatBoss(const Sky& sky, const GivenBoss& given) {
  const auto place = sky.view->GetObject().GetBelow<boss::IsleBossContainer>();
  for (auto* field = place->AuthoredFields(); field; field = field->Next()) {
    if (field->IsNamed("_bossTemplate")) {
      const auto boss = field->Objects().at(0)->Copy(&place->GetObject())->Get<boss::IsleBossView>();
      boss->Init(given.instance);
      return boss;
    }
  }
  return {};
}

/// A frame at rest on an isle with all that can be built there, and a boss: 0 is a player's, 1 a clan's.
void IsleAtRest(benchmark::State& state) {
  const bool isClans = state.range(0) == 1;
  Sky sky;
  samples::PracticeGame game;
  const GivenBoss given(game.game);
  const auto level = isClans ? world::WorldLevel::CLAN : world::WorldLevel::USER;
  sky.view->MoveToLevel(level, true);
  sky.view->MoveToIsle(level, {sky.isles[0], sky.isles[1], {}, true});
  sky.Frames(300);
  std::vector<std::string> pictures =
      isClans ? std::vector<std::string>{"buildings/tower-3", "buildings/ziggurat-3", "clans/golem",
                                         "clans/bubble"}
              : std::vector<std::string>{"buildings/school-3", "buildings/cave-3", "sky/tree-bloom",
                                         "buildings/shop-3", "buildings/arena-3"};
  for (const auto& isle : sky.view->GetObject().AllBelow<world::BaseIsleView>()) {
    size_t next = 0;
    for (const auto& view : isle->GetObject().AllBelow<GameAssetViewSpriteRenderer>(true)) {
      if (next < pictures.size()) {
        view->GetObject().SetActive(true);
        view->SetAssetId("pictures/" + pictures[next++]);
      }
    }
  }
  const auto boss = SeatBoss(sky, given);
  sky.Frames(100);
  sky.calls = 0;
  const int64_t before = allocations;
  for (auto _ : state) {
    sky.engine.StepFrame();
    sky.Draw();
  }
  state.counters["calls"] = sky.calls;
  state.counters["allocations"] =
      static_cast<double>(allocations - before) / static_cast<double>(state.iterations());
  boss->GetObject().Destroy();
  sky.engine.StepFrame();
}
BENCHMARK(IsleAtRest)->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace

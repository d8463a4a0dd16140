#include <benchmark/benchmark.h>
#include <GLES2/gl2.h>

#include <algorithm>
#include <chrono>

#include "engine/draw/Surface.h"
#include "engine/draw/WorldGraphic.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvases.h"
#include "tests/world/OwnIsles.h"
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
  /// Gives the longest of so many frames, in milliseconds.
  double Frames(int count) {
    using Clock = std::chrono::steady_clock;
    double worst = 0;
    for (int i = 0; i < count; ++i) {
      const auto begin = Clock::now();
      engine.StepFrame();
      surface.Draw([](Painter& painter) {
        PaintWorld(painter);
        Canvases::Get().Paint(painter);
      });
      glFinish();
      worst = std::max(worst, std::chrono::duration<double, std::milli>(Clock::now() - begin).count());
    }
    return worst;
  }

  TestEngine engine;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  Ref<world::WorldView> view;
  std::vector<Ref<world::IIsle>> isles{Make<OwnIsle>(1), Make<OwnIsle>(2), Make<OwnIsle>(3)};
};

/// From isle to isle, and a second on each.
void Flights(benchmark::State& state) {
  Sky sky;
  sky.Frames(180);
  double worst = 0;
  size_t isle = 0;
  for (auto _ : state) {
    isle = (isle + 1) % 3;
    sky.Fly(isle);
    worst = std::max(worst, sky.Frames(150));
  }
  state.counters["worst_ms"] = worst;
}
BENCHMARK(Flights)->Iterations(6)->Unit(benchmark::kMillisecond);

void FirstFlight(benchmark::State& state) {
  for (auto _ : state) {
    Sky sky;
    state.counters["worst_ms"] = sky.Frames(200);
  }
}
BENCHMARK(FirstFlight)->Iterations(1)->Unit(benchmark::kMillisecond);

}  // namespace

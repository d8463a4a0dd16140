/*
 * Measures the fight's field of 36 stones, once in its busiest moments and once at rest.
 * `SeenField` builds the field and a camera, and its `Frame` times the engine's step together with
 * the gathering of the picture. `Rush` starts the animations, which the following frames carry on.
 * The results to look at are the counters, since the benchmark's own time covers whole passes.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "bench/Allocations.h"
#include "bench/ThreadTime.h"
#include "combat/field/GameFieldComponent.h"
#include "data/player/UserSettings.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Surface.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"
#include "protocol/ModCombat.pb.h"

namespace {

constexpr int SIZE = 6;

/// A field on a screen; times are without the graphics driver's share.
struct SeenField {
  SeenField() {
    SceneObject::New("Camera")->Add<Camera>()->GetObject().SetLocalPosition({220, 220, -1000});
    field = CopyOf(Templates::Get().Find<GameFieldComponent>("Templates/Fights/Field"),
                   &World::Get().MainScene());
    field->InitField({}, Make<TutorialUserSettings>(), 0.15f);
    for (int i = 0; i < SIZE * SIZE; ++i) {
      auto& cell = *cells.Add();
      cell.mutable_coordinate()->set_x(i % SIZE);
      cell.mutable_coordinate()->set_y(i / SIZE);
      // Comes to 1 + (x + y) % 6, so each row is shifted by one and no two neighbours are alike:
      // the first row is 1 2 3 4 5 6, the second 2 3 4 5 6 1.
      cell.set_stone_id(static_cast<protocol::combat::StonesTypes>(1 + (i + i / SIZE) % SIZE));
    }
    // A cover hides the first second of a fight.
    Frames(60);
  }
  /// 36 stones fall while four others burst.
  void Rush() {
    // Comes before the lookup below, so that the first rush too finds stones in the cells.
    field->ShowAddStones(cells, 0.4f);
    std::vector<Ref<StoneComponent>> four;
    for (int column = 0; column < 4; ++column) {
      four.push_back(field->TryGetStoneComponentByCoords(column, 2));
    }
    Routine::Start(field->ShowDestroyStones(std::move(four), 0.3f, 0.3f));
  }
  /// Gives its milliseconds.
  double Frame() {
    const double begin = ThreadTime();
    double end = begin;
    engine.StepFrame();
    surface.Draw([&end](Painter& painter) {
      PaintWorld(painter);
      // Read inside the callback, while what `Draw` does afterwards, the driver's part, is left
      // out.
      end = ThreadTime();
    });
    drawCalls = std::max(drawCalls, surface.LastFrame().drawCalls);
    return 1e3 * (end - begin);
  }
  /// What three quarters of so many frames stay below.
  double Frames(size_t count) {
    std::vector<double> millis(count);
    std::ranges::generate(millis, [this] { return Frame(); });
    // For 40 frames this is index 30: thirty frames took no longer, and nine took at least as
    // long. A few frames disturbed from outside thus don't matter. `count` must not be 0, or there
    // would be nothing to point at.
    const auto most = millis.begin() + static_cast<std::ptrdiff_t>(count * 3 / 4);
    std::ranges::nth_element(millis, most);
    return *most;
  }

  TestEngine engine;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  Ref<GameFieldComponent> field;
  GameFieldComponent::Cells cells;
  int drawCalls = 0;
};

/// The busiest half second of a fight.
void StonesFallAndBurst(benchmark::State& state) {
  SeenField seen;
  double longest = 0;
  for (auto _ : state) {
    seen.Rush();
    // The worst of the rushes, each judged by its own 40 frames.
    longest = std::max(longest, seen.Frames(40));
  }
  state.counters["frame_ms"] = longest;
  state.counters["draw_calls"] = seen.drawCalls;
}
BENCHMARK(StonesFallAndBurst)->Iterations(20)->Unit(benchmark::kMillisecond);

/// While a player thinks, nothing may be allocated.
void FieldAtRest(benchmark::State& state) {
  SeenField seen;
  // Taken after the set-up with its 60 frames, whose allocations don't count.
  const int64_t before = allocations;
  for (auto _ : state) {
    seen.Frame();
  }
  // The sum over all 600 frames, not a mean.
  state.counters["allocations"] = static_cast<double>(allocations - before);
}
BENCHMARK(FieldAtRest)->Iterations(600)->Unit(benchmark::kMillisecond);

}  // namespace

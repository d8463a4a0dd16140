/*
 * Measures things that move: tweens, particles and animated figures. The first three benchmarks
 * step the test engine with its objects in place. The two for figures draw poses directly, and
 * both keep the preparation out of the time, one by pausing the clock and the other by reporting
 * its own.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/draw/Painter.h"
#include "engine/draw/Surface.h"
#include "engine/motion/Figures.h"
#include "engine/motion/Tween.h"
#include "engine/motion/VectorFigure.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"

namespace {

/// A busy screen has a few hundred tweens; their step must not be felt.
void StepTweens(benchmark::State& state) {
  TestEngine test;
  for (int64_t i = 0; i < state.range(0); ++i) {
    auto object = SceneObject::New("object");
    // Endless, so the number of running tweens stays the same however many frames are measured.
    Tween::LocalMove(object, {100, 100}, 1).Loops(Tween::ENDLESS, LoopKind::BACK_AND_FORTH);
  }
  for (auto _ : state) {
    test.StepFrame();
  }
  state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(StepTweens)->Arg(250)->Arg(2500);

void StartTween(benchmark::State& state) {
  TestEngine test;
  auto object = SceneObject::New("object");
  for (auto _ : state) {
    // Killed at once, so that tweens don't pile up from pass to pass and slow the frame.
    Tween::Scale(object, 2, 0.3f).Ease(Ease::OUT_BACK).Kill();
    test.StepFrame();
  }
}
BENCHMARK(StartTween);

/// A heavy snowfall of some 2000 flakes.
void StepSnow(benchmark::State& state) {
  TestEngine test;
  // A rate of 100 and a life of 20 give 100 * 20 = 2000 flakes, which is just the most allowed.
  // Change them together.
  Templates::Get()
      .Parse("<ParticleRenderer rate='100' most='2000' life='20' warm='20'/>")
      ->Copy(&World::Get().Root());
  for (auto _ : state) {
    test.StepFrame();
  }
}
BENCHMARK(StepSnow)->Unit(benchmark::kMicrosecond);

/// Every pose of a figure, drawn for the first time. What is seen in several places is drawn once.
void DrawPoses(benchmark::State& state) {
  TestEngine test;
  const std::string bytes = *Assets::Get().Read("animations/spirit.json");
  for (auto _ : state) {
    state.PauseTiming();
    // The figure is read anew in each pass, with the clock stopped, because one that was already
    // drawn could give back its finished pictures.
    const auto spirit = As<VectorFigure>(Figure::Read(bytes, "spirit"));
    const auto& idle = *spirit->Find("idle");
    state.ResumeTiming();
    // Thirty poses a second. The step is rounded up on purpose of the count: for 2'000'000 micros
    // the last pose is at 59 * 33'334 = 1'966'706, which makes the 60 reported below, while 33'333
    // would add a 61st.
    for (int64_t at = 0; at < idle.micros; at += 33'334) {
      benchmark::DoNotOptimize(spirit->PictureAt(idle, at)->Pixel(150, 150));
    }
  }
  state.SetItemsProcessed(state.iterations() * 60);
}
BENCHMARK(DrawPoses)->Unit(benchmark::kMillisecond);

/// A frame of a fighter whose parts all move; without the graphics driver.
void PaintFigure(benchmark::State& state) {
  TestEngine test;
  Surface surface(Surface::Kind::OFFSCREEN, 400, 400);
  const auto dragon = Figures::Get().Find("isle-dragon");
  const Figure::Animation& strike = *dragon->Find("strike");
  constexpr int FRAMES = 20;
  for (auto _ : state) {
    surface.Draw([&](Painter& painter) {
      // The clock runs inside the callback, so what Draw does before and after it isn't counted.
      const auto begin = std::chrono::steady_clock::now();
      for (int64_t i = 0; i < FRAMES; ++i) {
        // Multiplied before dividing, to lose nothing to rounding. A strike of 1'000'000 micros is
        // painted at 0, 50'000 and so on up to 950'000; its very end is left out.
        const int64_t at = strike.micros * i / FRAMES;
        dragon->Paint(painter, {0, 0, 400, 400}, {.animation = &strike, .at = at, .next = at});
      }
      const std::chrono::duration<double> passed = std::chrono::steady_clock::now() - begin;
      // The pass reports the mean of its 20 paintings, so the result is the time of one.
      state.SetIterationTime(passed.count() / FRAMES);
    });
  }
}
BENCHMARK(PaintFigure)->Unit(benchmark::kMicrosecond)->UseManualTime();

}  // namespace

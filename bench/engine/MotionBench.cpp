#include <benchmark/benchmark.h>

#include "engine/motion/Figures.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/TestEngine.h"

namespace {

/// A busy screen has a few hundred tweens; their step must not be felt.
void StepTweens(benchmark::State& state) {
  TestEngine test;
  for (int64_t i = 0; i < state.range(0); ++i) {
    auto object = SceneObject::New("object");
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
    Tween::Scale(object, 2, 0.3f).Ease(Ease::OUT_BACK).Kill();
    test.StepFrame();
  }
}
BENCHMARK(StartTween);

/// A heavy snowfall of some 2000 flakes.
void StepSnow(benchmark::State& state) {
  TestEngine test;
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
    auto spirit = Figure::Read(bytes, "spirit");
    const auto& idle = *spirit->Find("idle");
    state.ResumeTiming();
    for (int64_t at = 0; at < idle.micros; at += 33'334) {
      benchmark::DoNotOptimize(spirit->PoseAt(idle, at)->Pixel(150, 150));
    }
  }
  state.SetItemsProcessed(state.iterations() * 60);
}
BENCHMARK(DrawPoses)->Unit(benchmark::kMillisecond);

}  // namespace

#include <benchmark/benchmark.h>

#include "clans/bosses/BossCaptainView.h"
#include "clans/bosses/BossWindow.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "tests/clans/GivenBoss.h"
#include "tests/gallery/PracticeGame.h"

namespace {

/// The captain's page, from the second time on.
void OpenCaptainPage(benchmark::State& state) {
  TestEngine engine;
  const samples::PracticeGame practice;
  const GivenBoss given(practice.game);
  const auto canvas = SceneObject::New("Canvas");
  canvas->Add<Canvas>();
  const auto window =
      CopyOf(Templates::Get().Find<boss::BossWindow>(boss::BossWindow::WINDOW_ID), canvas.Get());
  window->GetBelow<boss::BossWindowStateController>()->SetCurrentState(boss::BossWindowState::CAPTAIN_STATE);
  const auto view = window->GetBelow<boss::BossCaptainView>();
  for (auto _ : state) {
    const auto mediator = given.Bind<boss::BossCaptainViewMediator>(*view);
    given.TellPlace();
    engine.StepFrame();
    state.PauseTiming();
    mediator->Dispose();
    state.ResumeTiming();
  }
  canvas->Destroy();
}
BENCHMARK(OpenCaptainPage)->Unit(benchmark::kMillisecond);

}  // namespace

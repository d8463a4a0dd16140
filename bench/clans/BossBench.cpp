/*
 * Times how long pages of the boss window take to get ready, from binding a mediator to the end of
 * the next frame. `OpenPage` does the work for all four benchmarks, which differ in view,
 * mediator, window state and the answer given. Window and view are made once before the loop, so
 * each pass costs a new mediator on the same view. The engine is made first and so ends last,
 * after all that lives in its world.
 */
#include <benchmark/benchmark.h>

#include "clans/bosses/BossWindow.h"
#include "clans/bosses/rewards/BossRatingView.h"
#include "clans/bosses/rewards/BossRewardsView.h"
#include "clans/bosses/teams/BossCaptainView.h"
#include "clans/bosses/teams/BossRolesView.h"
#include "engine/scene/Templates.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvas.h"
#include "tests/clans/GivenBoss.h"
#include "tests/gallery/PracticeGame.h"

namespace {

/// A page, from the second time on. `answer` tells what it has asked for.
template <class Mediator, class View>
void OpenPage(benchmark::State& state, boss::BossWindowState page, void (*answer)(const GivenBoss&)) {
  TestEngine engine;
  const samples::PracticeGame practice;
  const GivenBoss given(practice.game);
  const auto canvas = SceneObject::New("Canvas");
  canvas->Add<Canvas>();
  const auto window =
      CopyOf(Templates::Get().Find<boss::BossWindow>(boss::BossWindow::WINDOW_ID), canvas.Get());
  // The state is set before the view is looked up, and stays the same for the whole run.
  window->GetBelow<boss::BossWindowStateController>()->SetCurrentState(page);
  const auto view = window->GetBelow<View>();
  for (auto _ : state) {
    const auto mediator = given.Bind<Mediator>(*view);
    answer(given);
    engine.StepFrame();
    // Letting go of the mediator isn't part of opening, so the clock stands still. It has to be
    // done before the next pass binds another one to the same view.
    state.PauseTiming();
    mediator->Dispose();
    state.ResumeTiming();
  }
  canvas->Destroy();
}
void TellRating(const GivenBoss& given) {
  given.line->Answer<protocol::boss::GetRatingAns>([&](auto& answer) {
    // People are counted from 0 but places from 1: person 0 gets place 1, the last one place
    // `PEOPLE`.
    for (uint32_t i = 0; i < GivenBoss::PEOPLE; ++i) {
      auto& row = *answer.add_captains_rating();
      row.set_captain_id(given.Person(i).user_id());
      row.set_place(i + 1);
    }
  });
}

void OpenCaptainPage(benchmark::State& state) {
  OpenPage<boss::BossCaptainViewMediator, boss::BossCaptainView>(
      state, boss::BossWindowState::CAPTAIN_STATE, [](const auto& given) { given.TellPlace(); });
}
void OpenRating(benchmark::State& state) {
  OpenPage<boss::BossRatingViewMediator, boss::BossRatingView>(state, boss::BossWindowState::RATING_STATE,
                                                               TellRating);
}
void OpenRewards(benchmark::State& state) {
  OpenPage<boss::BossRewardsViewMediator, boss::BossRewardsView>(state, boss::BossWindowState::REWARDS_STATE,
                                                                 [](const auto&) {});
}
void OpenRoles(benchmark::State& state) {
  OpenPage<boss::BossRolesViewMediator, boss::BossRolesView>(state, boss::BossWindowState::ROLES_STATE,
                                                             [](const auto&) {});
}
BENCHMARK(OpenCaptainPage)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenRating)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenRewards)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenRoles)->Unit(benchmark::kMillisecond);

}  // namespace

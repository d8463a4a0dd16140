/*
 * Times whole frames, stepped and painted, while the wheels of the diamond machine turn to a
 * winning result. The result is put into the model by hand, and raising WheelResultReceivedEvent
 * on the controller starts a spin, so no server takes part. One window stays open for the whole
 * run, and the same result is used for each spin.
 */
#include <benchmark/benchmark.h>

#include <algorithm>

#include "bench/ThreadTime.h"
#include "data/player/UserData.h"
#include "engine/draw/Surface.h"
#include "engine/testing/TestEngine.h"
#include "engine/ui/Canvases.h"
#include "liveops/smallgames/SmallGamesWindow.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ModSmallGames.pb.h"
#include "session/managers/AudioManager.h"
#include "session/user/UserManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/ui/InterfaceApp.h"
#include "ui/windows/PopupController.h"

using protocol::small_games::DIAMOND_MACHINE;

namespace {

/// From the press to the lights of a jackpot, whole frames with their drawing. "worst" is the longest of
/// them.
void TurnWheels(benchmark::State& state) {
  TestEngine engine;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  const InterfaceApp app;
  const ServiceFactory services{Make<ScriptedConnection>(), Make<AppScope>()};
  const auto game = SmallGame::Run();
  game->Add<IDictProvider>(
      Make<GivenDicts>("slot_machine { step_ranges { lower_bound: 1 upper_bound: 10 } }"));
  game->Add<AudioManager>(Make<AudioManager>(nullptr));
  game->Add<UserManager>(Make<UserManager>(nullptr));
  const auto model = Make<SmallGamesModel>(game, Ref<UserData>());
  const auto controller = Make<SmallGamesController>(model, Make<SmallGamesEvents>());
  app.PopupController().Show<SmallGamesWindow>(Make<SmallGamesWindowArgs>(controller));
  const auto spin = std::make_shared<SmallGamesModel::Spin>();
  // Three equal symbols make the jackpot.
  for (int i = 0; i < 3; ++i) {
    spin->add_slot_ids(protocol::small_games::CLOVER_SYMBOL);
  }
  spin->add_rewards()->set_reward_id(protocol::consts::DIAMONDS_REWARD);
  // The event carries only the machine and a flag, so the result has to be in the model before the
  // first one is raised.
  model->WheelResult = spin;
  const auto draw = [&] {
    engine.StepFrame();
    surface.Draw([](Painter& painter) { Canvases::Get().Paint(painter); });
  };
  // The window opens and settles in these frames, outside the measurement.
  for (int i = 0; i < 60; ++i) {
    draw();
  }
  constexpr int FRAMES_OF_A_SPIN = 480;
  double worst = 0;
  int frame = 0;
  for (auto _ : state) {
    // The event is raised in frames 0, 480, 960 and 1440, so the 1920 iterations hold four spins
    // of equal length. It comes before the clock starts: what its handlers do at once is not part
    // of the frame's time.
    if (frame++ % FRAMES_OF_A_SPIN == 0) {
      controller->Events()->WheelResultReceivedEvent(DIAMOND_MACHINE, true);
    }
    const double begin = ThreadTime();
    draw();
    const double seconds = ThreadTime() - begin;
    state.SetIterationTime(seconds);
    worst = std::max(worst, 1000 * seconds);
  }
  state.counters["worst"] = worst;
  // The window closes before its controller ends, and the game instance is cleared last.
  app.PopupController().CloseAllForce();
  controller->End();
  Game::SetInstance({});
}
BENCHMARK(TurnWheels)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1920);

}  // namespace

/*
 * Measures the frames of a vortex fight between fourteen mages. `LargeFight` answers requests for
 * bundles with ones it makes itself, starts the game, begins the fight on the server and then
 * shows it. Once all fighters are seen, 300 frames pass before measuring begins. Each pass of the
 * benchmark is one frame, with the world and the canvases gathered but without the driver's share.
 */
#include <benchmark/benchmark.h>

#include "bench/ThreadTime.h"
#include "competition/vortex/VortexCombat.h"
#include "competition/vortex/VortexCombatPlayerView.h"
#include "engine/draw/Surface.h"
#include "engine/draw/WorldGraphic.h"
#include "engine/ui/Canvases.h"
#include "framework/time/BackTime.h"
#include "practice/combat/Fights.h"
#include "protocol/ConstsServices.pb.h"
#include "session/combat/CombatManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

namespace {

/// A fight of seven against seven, with its real pictures and figures. The player soon falls, and the others
/// go on without a pause.
struct LargeFight final : WholeGame {
  static constexpr size_t MAGES = 14;

  LargeFight() {
    // The script that was there is copied into `others` before the new one takes its place, and
    // still answers whatever isn't a bundle.
    test.http.script = [others = test.http.script](const HttpMessage& message) -> std::optional<HttpAnswer> {
      constexpr std::string_view FOLDER = "/bundles/";
      const size_t name = message.url.find(FOLDER);
      if (name == message.url.npos) {
        return others(message);
      }
      const std::string path = message.url.substr(name + FOLDER.size());
      // Drops what follows the last `@`: "a/b@3" becomes "a/b". Without an `@` the path stays
      // whole, as `substr` then takes everything.
      const auto bundle = practice::MakeBundle(path.substr(0, path.rfind('@')), "assets");
      return bundle ? ScriptedHttp::Ok(*bundle) : ScriptedHttp::Ended(HttpState::FAILED);
    };
    Start();
    GetsIntoGame();
    server.Do([&] { Begin(); });
    const auto game = ::Game::Instance();
    const auto user = game->Get<UserManager>()->User();
    RunOrLeave(Make<VortexCombat>(game, user, user, Make<BackTime>(0.0f)));
    // The views come over several frames, so the fight counts as shown when all fourteen are
    // there.
    test.RunUntil([] { return World::Get().Root().AllBelow<VortexCombatPlayerView>().size() == MAGES; });
    Frames(300);
  }
  void TestBody() override {}

  void Begin() {
    // A reference to what the server keeps, so the changes hold for the fight begun below.
    auto& rules = server.Remembered<practice::FightRules>(practice::GameServer::EVERYBODY);
    rules.turn = std::chrono::milliseconds(1);
    rules.thought = {};
    rules.pace = 0.2f;
    practice::FightMode mode;
    mode.service = protocol::consts::PARTY_COMBAT;
    mode.state = protocol::main::PARTY_COMBAT;
    mode.type = protocol::combat::PARTY_COMBAT;
    mode.health = 100'000;
    mode.prepare = [](practice::Referee::Fighter& fighter) {
      fighter.info.set_stone_type(protocol::combat::YELLOW);
    };
    mode.rival = practice::FighterOf(server, 100);
    // Gives mates 101 to 106 and rivals 111 to 116. With the player and rival 100 that makes seven
    // on each side.
    for (uint64_t id = 101; id < 107; ++id) {
      mode.mates.push_back(practice::FighterOf(server, id));
      mode.rivals.push_back(practice::FighterOf(server, id + 10));
    }
    server.Remembered<practice::Fights>().Begin(std::move(mode), {}, {});
  }

  /// Gives its milliseconds.
  double Frame() {
    const double begin = ThreadTime();
    double end = begin;
    test.StepFrame();
    surface.Draw([&end](Painter& painter) {
      PaintWorld(painter);
      Canvases::Get().Paint(painter);
      end = ThreadTime();
    });
    drawCalls = std::max(drawCalls, surface.LastFrame().drawCalls);
    return 1e3 * (end - begin);
  }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) {
      Frame();
    }
    // Forgets the peak of the frames so far, so that the counter tells of the measured ones.
    drawCalls = 0;
  }

  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  int drawCalls = 0;
};

void FourteenMages(benchmark::State& state) {
  LargeFight fight;
  for (auto _ : state) {
    // `Frame` gives milliseconds, but the benchmark wants seconds.
    state.SetIterationTime(fight.Frame() / 1e3);
  }
  state.counters["draw_calls"] = fight.drawCalls;
  // If this variable is set, the last picture is saved under the path it holds, to see what was
  // measured.
  if (std::getenv("PICTURE")) {
    fight.surface.Screenshot().SavePng(std::getenv("PICTURE"));
  }
}
BENCHMARK(FourteenMages)->Iterations(1200)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

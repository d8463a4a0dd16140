/*
 * Measures how long the window of a blitz tournament takes to show another round. `Cup` starts a
 * whole game, scripts the server's answer about the tournament and opens the window. The benchmark
 * then gives that same window two rounds in turn, and times `Init` with the gathering of the
 * picture.
 */
#include <benchmark/benchmark.h>

#include "bench/DrawCanvases.h"
#include "competition/tournaments/BlitzTournamentProgressWindow.h"
#include "engine/draw/Surface.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModBlitzTournament.pb.h"
#include "session/managers/BlitzTournamentManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::blitz_tournaments;

namespace {

struct Cup final : WholeGame {
  Cup() {
    Start();
    GetsIntoGame();
    // Set before the window is opened, so that a request from it finds this answer.
    server.On(
        protocol::consts::BLITZ_TOURNAMENT, GET_TOURNAMENT_INFO,
        "tournament_info { user_state: IN_TOURNAMENT type_id: 1 current_state: BATTLE current_round: 4 }");
    ::Game::Instance()->Get<BlitzTournamentManager>()->ShowBlitzTournamentWindow(
        BlitzTournamentManager::WindowState::Default);
    // The window may come some frames after the call; the half second then lets it settle.
    test.RunUntil([] { return bool(Window()); });
    test.Advance(0.5);
  }
  void TestBody() override {}
  using WholeGame::test;

  static Ref<BlitzTournamentProgressWindow> Window() {
    return IApp::Instance().PopupController().GetLastWindow<BlitzTournamentProgressWindow>();
  }
  /// Sixteen fighters, others each time.
  static Shared<BlitzTournamentModel::Info> Round(uint64_t first) {
    const auto info = std::make_shared<BlitzTournamentModel::Info>();
    for (uint64_t id = first; id < first + 16; ++id) {
      auto& fighter =
          *(id % 2 == first % 2 ? info->add_battles() : info->mutable_battles(info->battles_size() - 1))
               ->add_fighters();
      fighter.mutable_user_info()->set_user_id(id);
      fighter.mutable_user_info()->set_nick("Mage " + std::to_string(id));
      fighter.mutable_user_info()->set_cult_id(1 + id % 6);
      fighter.mutable_user_info()->set_apr_id(1 + id % 12);
      fighter.set_total_health(60);
      // Stays below the total of 60, and may be 0: fighter 100 has 40 left, fighter 120 none.
      fighter.set_current_health(static_cast<uint32_t>(id % 60));
    }
    return Shared<BlitzTournamentModel::Info>(info);
  }
};

/// The call, and the frame in which it is laid out; without the driver.
void RebuildBracket(benchmark::State& state) {
  Cup cup;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  // The first pass moves on to 116 to 131, the next goes back to 100 to 115, so successive rounds
  // share no fighter.
  uint64_t first = 100;
  for (auto _ : state) {
    // They are known: whose record is new costs as much everywhere.
    const auto round = Cup::Round(first = first == 100 ? 116 : 100);
    // The round's data are made before this and don't count.
    const double begin = ThreadTime();
    Cup::Window()->Init(round);
    const double end = DrawCanvases(surface);
    state.SetIterationTime(end - begin);
    cup.test.StepFrame();
  }
}
BENCHMARK(RebuildBracket)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

/*
 * Measures the clan window for a clan of 100 members: opening it on the members' tab, and sorting
 * the members. `LargeClan` starts a whole game and fills the clan on the server before the manager
 * is asked for any window. Both benchmarks hand over their own times, which leave out waiting for
 * the rows and closing the window.
 */
#include <benchmark/benchmark.h>

#include "bench/DrawCanvases.h"
#include "clans/info/ClanMembersView.h"
#include "engine/draw/Surface.h"
#include "practice/clans/Clan.h"
#include "session/managers/ClansManager.h"
#include "tests/session/WholeGame.h"

namespace {

/// A whole game, whose player is head of a clan with 100 members.
struct LargeClan final : WholeGame {
  LargeClan() {
    Start();
    GetsIntoGame();
    server.Do([&] {
      practice::Clan& clan = *practice::OwnClan(server);
      // Adds ids from 2000 upwards until there are 100 members in all, whoever was there before: a
      // clan that had one gets 2000 to 2098.
      for (uint64_t id = 2000; clan.members.size() < 100; ++id) {
        clan.members.push_back(id);
      }
      clan.CountMembers();
    });
    clans = ::Game::Instance()->Get<ClansManager>();
  }
  // Lets the test fixture be made as a plain object; the benchmarks drive the game themselves.
  void TestBody() override {}
  using WholeGame::test;

  static Ref<ClanMembersView> View() { return World::Get().Root().GetBelow<ClanMembersView>(); }
  static int Rows() {
    const auto list = World::Get().Root().GetBelow<ClanMembersScrollView>();
    // No list counts as no rows, so it can be asked before the window is there.
    return list ? list->Data().Count() : 0;
  }

  Ref<ClansManager> clans;
};

/// The call, and the frame in which it is laid out; without the driver.
void OpenClan(benchmark::State& state) {
  LargeClan clan;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  const auto open = [&] {
    const double begin = ThreadTime();
    clan.clans->ShowClanInfoWindow(clan.clans->OwnClanId(), ClansManager::Tab::MEMBERS);
    const double end = DrawCanvases(surface);
    // The clock has been read by now; waiting for the rows and closing the window don't count.
    clan.test.RunUntil([] { return LargeClan::Rows() > 90; });
    IApp::Instance().PopupController().CloseAllForce();
    clan.test.Advance(0.1);
    return end - begin;
  };
  // Once without measuring, so that what is loaded at the first opening doesn't count.
  open();
  for (auto _ : state) {
    state.SetIterationTime(open());
  }
}
BENCHMARK(OpenClan)->UseManualTime()->Unit(benchmark::kMillisecond);

void SortMembers(benchmark::State& state) {
  LargeClan clan;
  clan.clans->ShowClanInfoWindow(clan.clans->OwnClanId(), ClansManager::Tab::MEMBERS);
  clan.test.RunUntil([] { return LargeClan::Rows() > 90; });
  clan.test.Advance(1);
  int period = 0;
  for (auto _ : state) {
    const double begin = ThreadTime();
    // Goes through 1, 2, 0, 1 and so on, so the choice differs from that of the pass before.
    LargeClan::View()->FilterView().SelectByIndex(++period % 3);
    state.SetIterationTime(ThreadTime() - begin);
    clan.test.StepFrame();
  }
}
BENCHMARK(SortMembers)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

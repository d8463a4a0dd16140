/*
 * Measures the ranking window with a thousand players: opening it, and switching between kinds of
 * points. `LongRankings` has the server answer each request for a ranking with the same long list.
 * As the wait for that answer must not count, `OpenRatings` adds up two separately timed parts,
 * the opening and the filling of a model with an equal answer. `SortRatings` times just the choice
 * in the list.
 */
#include <benchmark/benchmark.h>

#include "bench/DrawCanvases.h"
#include "competition/ratings/RatingWindow.h"
#include "engine/draw/Surface.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

namespace {

Shared<protocol::rating::ProtoGetUsersRatingAns> LongAnswer() {
  const auto answer = std::make_shared<protocol::rating::ProtoGetUsersRatingAns>();
  for (uint64_t place = 1; place <= 1000; ++place) {
    auto& user = *answer->add_users();
    // From 99,999 for place 1 down to 99,000 for place 1000, so the list is in order.
    user.set_rating_value(static_cast<double>(100'000 - place));
    user.mutable_user_info()->set_user_id(5000 + place);
    user.mutable_user_info()->set_nick("Mage " + std::to_string(place));
    user.mutable_user_info()->set_level(12);
    user.mutable_user_info()->set_apr_id(1 + place % 12);
    user.mutable_user_info()->set_cult_id(1 + place % 6);
  }
  // Right behind the thousand, so the player isn't among the rows.
  answer->set_owner_place(1001);
  return answer;
}

/// A whole game in which a thousand players stand in each ranking.
struct LongRankings final : WholeGame {
  LongRankings() {
    using namespace protocol::rating;
    // The answer is built once and kept by the handler, which copies it into each reply. It is set
    // before the game starts, so no request can come too early.
    server.On(
        protocol::consts::RATING, GET_USERS_RATING,
        [answer = LongAnswer()](practice::GameServer&, ProtoGetUsersRatingAns& told) { told = *answer; });
    Start();
    GetsIntoGame();
  }
  void TestBody() override {}
  using WholeGame::test;

  static void Open() { ::Game::Instance()->Get<GameFeatureRouterManager>()->ShowRatingWindow(); }
  void AwaitRows() {
    test.RunUntil([] {
      const auto list = World::Get().Root().GetBelow<ClanResumesScrollView>();
      // The list may not be there yet, and has its rows when the answer has come.
      return list && list->Data().Count() == 1000;
    });
  }
};

/// The call, the frame in which it is laid out, and the rows of the answer; without the driver and the line.
void OpenRatings(benchmark::State& state) {
  LongRankings game;
  Surface surface{Surface::Kind::OFFSCREEN, 1280, 720};
  const auto open = [&] {
    const double begin = ThreadTime();
    LongRankings::Open();
    const double end = DrawCanvases(surface);
    game.AwaitRows();
    // The real answer came during the wait above, at a moment that can't be timed. An equal one is
    // therefore made here, before the clock is read, and given to a model of its own.
    const auto answer = LongAnswer();
    const auto model = Make<RatingModel>(::Game::Instance()->Get<UserManager>()->User());
    const double arrival = ThreadTime();
    model->PopulateUsers(answer, protocol::rating::USER_WINS, protocol::rating::TODAY);
    const double shown = ThreadTime();
    IApp::Instance().PopupController().CloseAllForce();
    game.test.Advance(0.1);
    return end - begin + shown - arrival;
  };
  // The first opening isn't measured, as it also loads what later ones find ready.
  open();
  for (auto _ : state) {
    state.SetIterationTime(open());
  }
}
BENCHMARK(OpenRatings)->UseManualTime()->Unit(benchmark::kMillisecond);

/// By another kind of points, which has been looked at before.
void SortRatings(benchmark::State& state) {
  LongRankings game;
  LongRankings::Open();
  game.AwaitRows();
  const auto ratings = World::Get().Root().GetBelow<SubRatingsList>();
  int chosen = 0;
  const auto choose = [&] {
    // Changes between 1 and 0. The call before the loop takes 1, so the first measured one goes
    // back to 0.
    chosen = (chosen + 1) % 2;
    const double begin = ThreadTime();
    ratings->SelectByIndex(chosen);
    return ThreadTime() - begin;
  };
  choose();
  game.test.Advance(1);
  for (auto _ : state) {
    state.SetIterationTime(choose());
    game.test.StepFrame();
  }
}
BENCHMARK(SortRatings)->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace

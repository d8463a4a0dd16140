/*
 * Checks the battle history, the reading of colossus ratings, the filters for season rewards and
 * the pages of the season window. A base fixture logs in and fetches the user and the
 * dictionaries; the history fixture builds on it with a running controller whose first battles
 * have arrived. The history tests hold back or lose answers to see which request counts in the
 * end. The rating and reward tests pass made-up messages and tables straight to the code, and the
 * last test changes the schedule while the window is open.
 */
#include "competition/season/BattleHistory.h"
#include "competition/season/ColossusRating.h"
#include "competition/season/SeasonRewardsView.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "data/tables/IDictProvider.h"
#include "engine/testing/Finger.h"
#include "practice/server/Console.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"
#include "session/managers/WorldAxisManager.h"
#include "session/season/WorldAxisController.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::colossus;
using protocol::consts::COLOSSUS;

namespace {

/// Lumi, whose clan is "Order of Dawn".
struct SeasonOffice : WholeGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    user = ::Game::Instance()->Get<UserManager>()->User();
    dicts = ::Game::Instance()->Get<IDictProvider>()->D();
  }

  Ref<UserData> user;
  Dicts dicts;
};

struct BattleHistory : SeasonOffice {
  void SetUp() override {
    SeasonOffice::SetUp();
    controller = Make<HistoryController>(Make<HistoryModel>(user), Make<HistoryEvents>());
    controller->Run();
    ASSERT_TRUE(test.RunUntil([&] { return !Battles().empty(); }));
  }
  void TearDown() override {
    // GoogleTest calls TearDown even after a SetUp that failed, and the controller may not exist
    // then.
    if (controller) {
      controller->End();
    }
  }
  // Returns the model's own list, so a condition that calls this while time runs sees the battles
  // as they arrive.
  const HistoryModel::Battles& Battles() const { return controller->Model()->AllBattles(); }

  Ref<HistoryController> controller;
};

TEST_F(BattleHistory, ShowsTheListThatWasChosenLast) {
  // Makes a check for battles of one colossus, to be used on the whole list.
  const auto isOf = [](uint32_t colossus) {
    return [colossus](const auto& battle) { return battle->ColossusDic->colossus_id() == colossus; };
  };
  // The server keeps its answers back, so the requests for the old list and for colossus 2 and 3
  // are all open at the same time.
  server.SetFaults({.isHolding = true});
  controller->GetHistory();
  controller->GetFirstHistory(2, false);
  controller->GetFirstHistory(3, false);
  // The old list glides on to its end.
  controller->GetHistory();
  // The answers are let go only when the fourth request for battles has been received; the count
  // includes what SetUp caused.
  ASSERT_TRUE(test.RunUntil([&] { return Count(COLOSSUS, GET_COLOSSUS_BATTLES) == 4; }));
  server.Release();
  ASSERT_TRUE(test.RunUntil([&] { return std::ranges::all_of(Battles(), isOf(3)); }));
  // An answer that comes late, for colossus 2 or the old list, gets the time to do harm here.
  test.Advance(0.5);
  EXPECT_TRUE(std::ranges::all_of(Battles(), isOf(3)));
}

TEST_F(BattleHistory, ABattleOpensNoMoreOnceItWasLeft) {
  int opened = 0;
  controller->Events()->BattleInfoRequestedEvent += [&] { ++opened; };
  controller->GetBattleInfo(Battles()[0]);
  // Called before the answer can arrive. The request is still sent, but what comes back must not
  // raise the event.
  controller->ForgetBattle();
  ASSERT_TRUE(test.RunUntil([&] { return Count(COLOSSUS, GET_COLOSSUS_BATTLE_INFO) == 1; }));
  test.Advance(0.5);
  EXPECT_EQ(opened, 0);
}

TEST_F(BattleHistory, ComesThoughTheAnswersAreLost) {
  const size_t page = Battles().size();
  server.LoseAnswer(COLOSSUS, GET_COLOSSUS_BATTLES);
  controller->GetHistory();
  ASSERT_TRUE(test.RunFastUntil([&] { return Battles().size() > page; }));
  // Losing an answer may cost time but neither skips nor doubles battles: exactly one page is
  // added.
  EXPECT_EQ(Battles().size(), 2 * page);

  server.LoseAnswer(COLOSSUS, GET_COLOSSUS_BATTLE_INFO);
  controller->GetBattleInfo(Battles().front());
  // This reference is taken before the answer is there, and the model fills in what it refers to.
  const auto& opened = controller->Model()->CurrentBattleInfo();
  ASSERT_TRUE(test.RunFastUntil([&] { return opened.Battle == Battles().front(); }));
  EXPECT_FALSE(opened.WinSquad.empty());
  EXPECT_FALSE(opened.LoseSquad.empty());
}

TEST_F(SeasonOffice, TheOwnClanStandsBelowTheRatingWhereverItIs) {
  // Builds an answer from pairs of clan id and scores, in the order given, and reads it for this
  // user.
  const auto read = [&](std::initializer_list<std::pair<uint64_t, std::vector<int64_t>>> clans) {
    ProtoGetColossusRatingAns answer;
    for (const auto& [id, scores] : clans) {
      auto& clan = *answer.add_rating();
      clan.mutable_clan_info()->set_clan_id(id);
      clan.mutable_scores()->Add(scores.begin(), scores.end());
    }
    return ReadColossusRating(answer, *user, dicts);
  };
  // Sorted by score, 30 comes first. The two clans with 20 keep the order of the answer, so the
  // own one stays before 9. Clan 7 has no scores and counts as 0, which puts it before clan 8 with
  // -5.
  const auto rating = read({{7, {}}, {8, {-5}}, {user->ClanId(), {20}}, {9, {20}}, {10, {30}}});
  std::vector<uint64_t> order;
  for (const auto& row : rating.Rows) {
    order.push_back(row->ClanId());
  }
  EXPECT_EQ(order, (std::vector<uint64_t>{10, user->ClanId(), 9, 7, 8}));
  // The own entry is the same object as the row in the list, not a second one with equal values.
  EXPECT_EQ(rating.Own, rating.Rows[1]);

  // A clan that is missing from the answer still gets an own entry, outside the rows.
  const auto without = read({{7, {3}}});
  EXPECT_EQ(without.Own->ClanId(), user->ClanId()) << "it has no place yet";
  // Without a clan there is nothing to show as the own one.
  user->ClanData = {};
  EXPECT_FALSE(read({{7, {3}}}).Own);
}

TEST_F(SeasonOffice, PeriodsFollowTheirFirstPrizes) {
  const auto tables = std::make_shared<protocol::dic::Dictionaries>();
  // Type 7 occurs twice but makes one filter. It stands before type 3, whose best prize is for
  // place 2, while 7 has the one for place 1.
  for (const auto& [type, place] : {std::pair{7u, 4u}, {3u, 2u}, {7u, 1u}}) {
    auto& prize = *tables->add_user_rating_prizes();
    prize.set_kind_id(11);
    prize.set_type_id(type);
    prize.set_place_lower_bound(place);
  }
  const SeasonRewardsModel rewards(user, tables);
  ASSERT_EQ(rewards.FilterDatas().size(), 2u);
  // The filter carries the type as uint32_t, and any_cast throws if it is stored as anything else.
  EXPECT_EQ(std::any_cast<uint32_t>(rewards.FilterDatas()[0].Data), 7u);
  EXPECT_EQ(rewards.FilterDatas()[1].Title, "Whole season") << "nobody has named it";
}

TEST_F(SeasonOffice, ItsPagesStayWhenTheSeasonBegins) {
  const auto isShown = [](const char* text) { return static_cast<bool>(Finger::FindText(text)); };
  const auto season = ::Game::Instance()->Get<WorldAxisManager>();
  // Replaces the server's schedule with a season that is still to start, so the window opens on
  // the countdown to its beginning.
  practice::Obey(server, "answer COLOSSUS GET_SCHEDULE season { start_time: 600000 duration: 600000 }");
  season->ShowWorldAxisWindow();
  ASSERT_TRUE(test.RunUntil([&] { return isShown("Season begins in"); }));
  EXPECT_TRUE(isShown("History"));
  EXPECT_FALSE(isShown("Battles"));
  EXPECT_FALSE(isShown("To the colossi"));

  // Takes the replaced answer back. The open window learns of it only through the new request for
  // the schedule.
  practice::Obey(server, "heal");
  season->Controller()->GetSchedule();
  ASSERT_TRUE(test.RunUntil([&] { return isShown("Season ends in"); }));
  EXPECT_TRUE(isShown("To the colossi"));
  // Only the content changes with the season: a page that was absent when the window opened isn't
  // added to it later.
  EXPECT_FALSE(isShown("Battles"));
}

}  // namespace

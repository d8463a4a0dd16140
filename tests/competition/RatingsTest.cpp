/*
 * Checks the rating model and the rating window inside a started game. The fixture logs in first;
 * its helpers then build answers from protobuf text, open the window and read the latest request
 * out of everything the server has received. The first two tests call the model directly, while
 * the others work the window's filters and compare the rows in the list with the requests that
 * were counted. Rows are compared by reference, so an equal row means that the very same list came
 * back.
 */
#include <google/protobuf/text_format.h>

#include "competition/ratings/RatingWindow.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::rating;
using protocol::consts::RATING;

namespace {

struct RatingsTest : WholeGame {
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }

  static Ref<UserData> Lumi() { return ::Game::Instance()->Get<UserManager>()->User(); }
  // A text that can't be parsed only marks the test as failed; the answer is still returned, with
  // whatever was read before the error.
  static Shared<ProtoGetUsersRatingAns> Answer(const std::string& text) {
    const auto answer = std::make_shared<ProtoGetUsersRatingAns>();
    EXPECT_TRUE(google::protobuf::TextFormat::ParseFromString(text, answer.get()));
    return answer;
  }

  Ref<RatingWindow> Open(uint32_t kind = 0) {
    ::Game::Instance()->Get<GameFeatureRouterManager>()->ShowRatingWindow(Make<RatingWindowArgs>(kind));
    return IApp::Instance().PopupController().GetLastWindow<RatingWindow>();
  }
  /// What the server has been asked for last: rating and period.
  std::pair<uint32_t, int> LastAsked(int command = GET_USERS_RATING) {
    // ParseFromString clears the message before it reads, so each match replaces the one before
    // and the newest request wins. Without a match the fields keep their protobuf defaults.
    ProtoGetRatingCmd request;
    for (const auto& received : server.Received()) {
      if (received.module == RATING && received.id == command) {
        request.ParseFromString(received.payload);
      }
    }
    return {request.rating_type(), request.rating_period()};
  }
  // Lets the game run until the list has a row, and gives false if that doesn't happen in the time
  // allowed.
  bool HasRows(const SceneObject& window) {
    const auto list = window.GetBelow<ClanResumesScrollView>();
    return test.RunFastUntil([&] { return list->Data().Count() > 0; });
  }
};

TEST_F(RatingsTest, WhoHasNothingHasNoPlace) {
  const auto model = Make<RatingModel>(Lumi());
  model->PopulateUsers(Answer("users { user_info { user_id: 20 } rating_value: 50.9 } "
                              "users { user_info { user_id: 21 } } "
                              "users { user_info { user_id: 22 } rating_value: -3 } "
                              "users { user_info { user_id: 1 nick: 'Lumi' level: 12 } rating_value: 30 } "
                              "owner_rating: 30 owner_place: 2"),
                       USER_WINS, TODAY);
  const auto& list = *model->Users().Find(USER_WINS, TODAY);
  // User 21 has no rating and user 22 has -3, so neither gets a row.
  ASSERT_EQ(list.Rows.size(), 2);
  // The fraction is cut off: 50.9 becomes 50, not 51.
  EXPECT_EQ(list.Rows[0]->Rating, 50);
  EXPECT_FALSE(list.Rows[0]->MyPlayer);
  EXPECT_EQ(list.Rows[1]->Place, 2);
  EXPECT_TRUE(list.Rows[1]->MyPlayer);
  EXPECT_EQ(list.Own->Place, 2);
  // Lists are kept by rating and period, so filling TODAY must leave YESTERDAY without a list.
  EXPECT_FALSE(model->Users().Find(USER_WINS, YESTERDAY));

  // A negative owner rating still stores a list, here without users, but gives it no own row.
  model->PopulateUsers(Answer("owner_rating: -1"), HUNTER, TODAY);
  EXPECT_FALSE(model->Users().Find(HUNTER, TODAY)->Own);
}

TEST_F(RatingsTest, PlacesOfPrizesAreToldAsRanges) {
  // Equal bounds shrink to a single place, and an upper bound of 0 means that the range has no
  // end.
  for (const auto& [lower, upper, words] :
       {std::tuple(1U, 1U, "For place 1"), {2U, 3U, "For place 2-3"}, {101U, 0U, "For place 101+"}}) {
    EXPECT_EQ(RatingModel::GetPlacesText(lower, upper), words);
  }
}

TEST_F(RatingsTest, OpensOnTheRankingThatWasAskedFor) {
  const auto window = Open(MARSHAL);
  ASSERT_TRUE(HasRows(window->GetObject()));
  EXPECT_EQ(LastAsked(), std::pair(uint32_t{MARSHAL}, int{TODAY}));
  window->Close(WindowCloseReason::close);

  // A kind that isn't shown gives way to the first one.
  Open(RT_LIKES);
  // The last request was for MARSHAL, so this waits for a new one. Its result isn't checked here
  // because the next line would report the same failure with both values.
  test.RunFastUntil([&] { return LastAsked().first == USER_WINS; });
  EXPECT_EQ(LastAsked(), std::pair(uint32_t{USER_WINS}, int{TODAY}));
}

TEST_F(RatingsTest, AListIsAskedForOnceAndALateOneIsOnlyKept) {
  const auto window = Open();
  ASSERT_TRUE(HasRows(window->GetObject()));
  const auto page = window->GetBelow<RatingView>();
  const auto list = window->GetBelow<ClanResumesScrollView>();
  // Taken after the first list has arrived, so that only later requests add to it.
  const int asked = Count(RATING, GET_USERS_RATING);
  const auto today = list->Data()[0];

  // Index 1 is left again before any time is given to its answer, so two requests are under way
  // and only the answer for index 2 may fill the list.
  page->PeriodFilter().SelectByIndex(1);
  page->PeriodFilter().SelectByIndex(2);
  ASSERT_TRUE(test.RunFastUntil([&] { return list->Data().Count() && list->Data()[0] != today; }));
  const auto thisWeek = list->Data()[0];
  // The kept list has to appear at once, as no time is allowed to pass before the check.
  page->PeriodFilter().SelectByIndex(1);
  EXPECT_NE(list->Data()[0], thisWeek) << "yesterday's list came too late to be shown";
  page->PeriodFilter().SelectByIndex(0);
  EXPECT_EQ(list->Data()[0], today);
  // Four selections cost two requests: one each for index 1 and index 2. The second visit to index
  // 1 and the return to index 0 use lists that are already there.
  EXPECT_EQ(Count(RATING, GET_USERS_RATING), asked + 2);
}

TEST_F(RatingsTest, OneCultKeepsItsPlacesAndTheBestThreeStay) {
  const auto window = Open();
  ASSERT_TRUE(HasRows(window->GetObject()));
  const auto page = window->GetBelow<RatingView>();
  const auto list = window->GetBelow<ClanResumesScrollView>();
  const auto first = list->Data()[0];
  // Gives the next cult and wraps around at the end: 2 leads to 3, and 6 leads to 1. For cults 1
  // to 6 it never gives the leader's own.
  const uint32_t other = first->UserData->CultId() % 6 + 1;

  // The filter's elements count from 0 and cults from 1, so cult 3 is at index 2.
  page->ExtraFilter().SelectByIndex(static_cast<int>(other) - 1);
  ASSERT_GT(list->Data().Count(), 0);
  // Filtering doesn't number the rows anew: the best of this cult keeps a place behind the leader.
  EXPECT_GT(list->Data()[0]->Place, 1);
  for (const auto& row : list->Data()) {
    EXPECT_EQ(row->UserData->CultId(), other);
  }
  EXPECT_TRUE(Finger::FindText(first->UserData->Nick())) << "still on his step";
  // Clicking the element that is already chosen lifts the filter, and the full list begins with
  // the same row again.
  page->ExtraFilter()
      .GetElementByIndex(static_cast<int>(other) - 1)
      .ClickedEvent(page->ExtraFilter().GetElementByIndex(static_cast<int>(other) - 1));
  EXPECT_EQ(list->Data()[0], first);
}

}  // namespace

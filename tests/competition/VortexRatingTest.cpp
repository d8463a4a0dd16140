/*
 * Plays the great rating through a whole practice game: the fixture logs in, runs a controller
 * over its model and waits until the model has its top list. The tests vote through the
 * controller, steer the practice server with console commands or pushed news, and read the outcome
 * from the model. Answers take time, so the checks come after RunUntil or RunFastUntil.
 */
#include "competition/vortex/VortexRatingController.h"
#include "engine/testing/Finger.h"
#include "practice/server/Console.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::rating;
using protocol::consts::RATING;

namespace {

/// The great ones, as the practice game tells them.
class VortexRating : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    model = Make<VortexRatingModel>(::Game::Instance()->Get<UserManager>()->User());
    controller = Make<VortexRatingController>(model, Make<VortexRatingEvents>());
    controller->Run();
    ASSERT_TRUE(test.RunUntil([&] { return bool(model->GreatTop()); }));
  }
  void TearDown() override {
    // TearDown also runs when SetUp fails, and then the controller may not have been made.
    if (controller) {
      controller->End();
    }
  }
  uint32_t Likes(size_t place) const { return model->GreatUsers().at(place)->UserTopInfo->rating_value(); }
  uint64_t Id(size_t place) const { return model->GreatUsers().at(place)->UserId(); }

  Ref<VortexRatingModel> model;
  Ref<VortexRatingController> controller;
};

TEST_F(VortexRating, AQuickSecondPressIsNoSecondVote) {
  const uint32_t before = Likes(0);
  controller->VoteGreatRating(Id(0));
  controller->VoteGreatRating(Id(0));
  // One more than there are votes for.
  for (const size_t place : {1, 2, 3}) {
    // Places 1 and 2 use up the three votes, so the press for place 3 sends no request and Count
    // stays at 3.
    controller->VoteGreatRating(Id(place));
  }
  ASSERT_TRUE(test.RunUntil([&] { return model->VotesLeft() == 0; }));
  EXPECT_EQ(Count(RATING, VOTE_GREAT_RATING), 3);
  EXPECT_EQ(Likes(0), before + 1);
  EXPECT_TRUE(model->GreatUsers()[0]->Voted);
}

TEST_F(VortexRating, ARefusedVoteChangesNothingAndAnUnheardOneIsKnownAfterwards) {
  practice::Obey(server, "answer RATING VOTE_GREAT_RATING error_code: -2");
  controller->VoteGreatRating(Id(0));
  ASSERT_TRUE(test.RunUntil([] { return bool(Finger::FindText("Error code: -2")); }));
  EXPECT_EQ(model->VotesLeft(), 3u);
  practice::Obey(server, "heal");

  practice::Obey(server, "unheard RATING VOTE_GREAT_RATING");
  // Read before the vote, so the check finds the same player even if the list changes places
  // meanwhile.
  const uint64_t id = Id(1);
  controller->VoteGreatRating(id);
  ASSERT_TRUE(test.RunFastUntil([&] { return model->VotesLeft() == 2; }));
  EXPECT_TRUE(model->TryGetGreatUser(id)->Voted);
}

TEST_F(VortexRating, NewsKeepForWhomThePlayerHasVoted) {
  model->AddVote(Id(1));
  const uint64_t liked = Id(1);
  // Told twice, the later one counts; and a gift that nobody knows is none.
  ProtoGreatRatingTopChangedEvt news;
  // Both entries name one player, with 5 and then 9 points; a single row with 9 is left, and it
  // replaces the whole earlier list.
  for (const uint32_t points : {5, 9}) {
    auto& user = *news.add_users();
    user.mutable_user_info()->set_user_id(liked);
    user.set_victory_points(points);
    user.set_great_set_id(77);
  }
  server.Push(RATING, GREAT_RATING_TOP_CHANGED, news);
  ASSERT_TRUE(test.RunUntil([&] { return model->GreatUsers().size() == 1; }));
  const auto& user = *model->GreatUsers()[0];
  EXPECT_TRUE(user.Voted);
  EXPECT_EQ(user.UserTopInfo->victory_points(), 9u);
  EXPECT_TRUE(user.Rewards.empty());
}

}  // namespace

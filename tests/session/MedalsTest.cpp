/*
 * Runs a whole game against the practice server and checks how medals are bought, gained and taken
 * off, and how a collection rises. Begin enters the game, fetches the manager and the user and
 * starts recording added medals, so nothing can be bought or pushed before it. Buy runs as a
 * routine beside the test and leaves its outcome in results; a test therefore runs the clock until
 * enough results are there. Count tells how many requests really reached the server.
 */
#include "data/medals/MedalData.h"
#include "data/player/UserData.h"
#include "framework/app/Game.h"
#include "framework/Completed.h"
#include "practice/items/Medals.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCollections.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/managers/CollectionsManager.h"
#include "session/managers/MedalsManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using namespace protocol::consts;
using protocol::services::BUY_MEDAL;
using testing::ElementsAre;

namespace {

/// The three ranks of one medal, of which the player has the first; and one that is for sale.
constexpr uint32_t FIRST_RANK = 1;
constexpr uint32_t SECOND_RANK = 2;
constexpr uint32_t THIRD_RANK = 3;
constexpr uint32_t FOR_SALE = 23;
constexpr uint32_t UNKNOWN = 9999;

class MedalsTest : public WholeGame {
 protected:
  void Begin() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    manager = ::Game::Instance()->Get<MedalsManager>();
    user = ::Game::Instance()->Get<UserManager>()->User();
    manager->Events()->MedalAddedEvent += [this](const auto& medal) { added.push_back(medal->medal_id()); };
  }
  void Buy() { Routine::Start(Buy(*this)); }
  // It gets the test as a parameter because it goes on after the call that started it has
  // returned. A false outcome is recorded as well; the step notes BuyProcessCount as the buyer
  // finds it when he goes on.
  static Task<> Buy(MedalsTest& test) {
    const auto model = test.manager->Model();
    const bool isBought = co_await test.manager->Controller()->BuyMedal(model->GetMedalData(FOR_SALE));
    test.results.push_back(isBought);
    if (isBought) {
      test.steps.push_back("answer " + std::to_string(model->BuyProcessCount));
    }
  }
  void PushNew(std::initializer_list<uint32_t> ids) {
    protocol::main::ProtoNewMedalsEvt news;
    for (const uint32_t id : ids) {
      news.add_medals()->set_medal_id(id);
    }
    server.Push(MAIN, protocol::main::NEW_MEDALS, news);
  }
  double Diamonds() const { return user->Money()->money_real(); }

  Ref<MedalsManager> manager;
  Ref<UserData> user;
  std::vector<uint32_t> added;
  std::vector<bool> results;
  std::vector<std::string> steps;
};

TEST_F(MedalsTest, TwoPressesPayOnce) {
  Begin();
  const double before = Diamonds();
  manager->Events()->MedalAddedEvent += [this](const auto&) { steps.push_back("added"); };
  manager->Events()->MedalBuyEvent += [this](const auto&) { steps.push_back("bought"); };
  Buy();
  // Pressed while the first purchase is under way, so it ends with false and sends no request.
  // That is why false stands before true in results.
  Buy();
  ASSERT_TRUE(test.RunFastUntil([this] { return results.size() == 2; }));
  EXPECT_THAT(results, ElementsAre(false, true));
  EXPECT_EQ(Count(SERVICE, BUY_MEDAL), 1);
  EXPECT_THAT(added, ElementsAre(FOR_SALE));
  // The medal is added and the count is back at 0 before the buyer goes on; the bought event comes
  // last.
  EXPECT_THAT(steps, ElementsAre("added", "answer 0", "bought"));
  EXPECT_EQ(manager->Model()->BuyProcessCount, 0);
  EXPECT_TRUE(test.RunFastUntil([&] { return Diamonds() == before - 45; }));
  // No clock runs after this press, so the refusal has to be there when Buy returns.
  Buy();
  EXPECT_THAT(results, ElementsAre(false, true, false)) << "there is no higher rank";
  EXPECT_EQ(Count(SERVICE, BUY_MEDAL), 1);
}

TEST_F(MedalsTest, ARefusedOneLeavesAllAsItWas) {
  server.On(SERVICE, BUY_MEDAL, "error_code: -10");
  Begin();
  Buy();
  EXPECT_TRUE(test.RunUntil([] { return IsShown("ERRORS/BUY_MEDAL/NO_PREVIOUS_MEDAL_TOAST"); }));
  ASSERT_TRUE(test.RunFastUntil([this] { return results.size() == 1; }));
  EXPECT_THAT(results, ElementsAre(false));
  EXPECT_FALSE(manager->Model()->HasMedal(FOR_SALE));
  // A refusal has to give the count back as well, or a purchase would seem to be under way for
  // good.
  EXPECT_EQ(manager->Model()->BuyProcessCount, 0);
}

TEST_F(MedalsTest, WhatWasPaidInALostLineIsThereAfterwards) {
  Begin();
  // Gives the medal on the server, then throws in place of answering. The purchase ends with false
  // for the buyer, and the medal has to reach him later by another way than the answer.
  server.On(SERVICE, BUY_MEDAL, [](practice::GameServer& game, protocol::services::ProtoBuyMedalAns&) {
    game.Remembered<practice::Medals>().GiveBought(FOR_SALE);
    throw std::runtime_error("the line is lost before the answer leaves");
  });
  Buy();
  // Counted as soon as the routine has started, before there is an answer.
  EXPECT_EQ(manager->Model()->BuyProcessCount, 1);
  ASSERT_TRUE(test.RunFastUntil([this] { return results.size() == 1; }));
  EXPECT_THAT(results, ElementsAre(false));
  EXPECT_EQ(manager->Model()->BuyProcessCount, 0);
  ASSERT_TRUE(test.RunFastUntil([this] { return manager->Model()->HasMedal(FOR_SALE); }));
  EXPECT_EQ(manager->Model()->GetMedalData(FOR_SALE)->CurrentRank(), 1u);
  EXPECT_THAT(added, ElementsAre(FOR_SALE));
}

TEST_F(MedalsTest, TheHighestRankCountsAndWhatIsKnownIsNoNews) {
  Begin();
  const auto medal = manager->Model()->GetMedalData(FIRST_RANK);
  // The unknown id comes first to show that it doesn't stop those after it. The first rank is
  // owned already, so two of the four are told as added. The rank stays 3 although 2 arrives after
  // it.
  PushNew({UNKNOWN, THIRD_RANK, SECOND_RANK, FIRST_RANK});
  ASSERT_TRUE(test.RunFastUntil([this] { return added.size() == 2; }));
  EXPECT_THAT(added, ElementsAre(THIRD_RANK, SECOND_RANK));
  EXPECT_EQ(medal->CurrentRank(), 3u);
  protocol::main::ProtoTakeOffMedalsEvt taken;
  taken.add_medals()->set_medal_id(THIRD_RANK);
  server.Push(MAIN, protocol::main::TAKE_OFF_MEDALS, taken);
  // The second rank was kept beneath the third, so the medal falls back to 2 and not to 1.
  ASSERT_TRUE(test.RunFastUntil([&] { return medal->CurrentRank() == 2; }));
  EXPECT_FALSE(manager->Model()->HasMedal(THIRD_RANK));
}

TEST_F(MedalsTest, ACollectionRisesOnlyIfTheServerSaysSo) {
  using protocol::collections::IMPROVE_USER_COLLECTION;
  Begin();
  const auto collections = ::Game::Instance()->Get<CollectionsManager>();
  const auto collection = collections->Model()->GetCollection(1);
  ASSERT_EQ(collection->CurrentRank(), 1u);
  std::vector<uint32_t> risenTo;
  // Reads the rank at the moment of the event, which therefore has to come after the rank is
  // raised.
  collections->Events()->UserCollectionImprovedEvent += [&] { risenTo.push_back(collection->CurrentRank()); };
  // However often he presses meanwhile: the rank after it takes other things.
  const auto improve = [&](const char* answer) {
    server.On(COLLECTIONS, IMPROVE_USER_COLLECTION, answer);
    // Taken before the two presses: improve succeeds if exactly one request went out and the
    // improving has ended.
    const int count = Count(COLLECTIONS, IMPROVE_USER_COLLECTION);
    collections->Controller()->ImproveUserCollection(collection);
    collections->Controller()->ImproveUserCollection(collection);
    const bool isOver = test.RunFastUntil([&] { return !collections->Controller()->IsImproving(); });
    return isOver && Count(COLLECTIONS, IMPROVE_USER_COLLECTION) == count + 1;
  };
  ASSERT_TRUE(improve("error_code: -1"));
  ASSERT_TRUE(improve(""));
  ASSERT_TRUE(test.RunFastUntil([&] { return !risenTo.empty(); }));
  // Had the refused attempt raised the event too, there would be a second entry.
  EXPECT_THAT(risenTo, ElementsAre(2u));
}

}  // namespace

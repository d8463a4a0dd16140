/*
 * Covers medals that are sold: which of them a player gets to see, and what becomes of a question
 * about a rank when that rank reaches him in another way. The first part needs only tables and the
 * filter. The second runs a whole game in which the server pushes the new medal while the question
 * is open.
 */
#include <gtest/gtest.h>

#include "items/medals/ConfirmBuyMedalWindow.h"
#include "items/medals/MedalInfoWindow.h"
#include "items/medals/MedalsWindow.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/MedalsManager.h"
#include "tests/data/GivenDicts.h"
#include "tests/session/WholeGame.h"

namespace {

/// Three medals that are sold one after the other, the first in two ranks; and one of another category.
constexpr const char* ROWS = R"(
  medal_categories { category_id: 1 visible: true } medal_categories { category_id: 2 visible: true }
  medals { medal_id: 1 category_id: 1 chain_id: 1 rank_id: 1 sort_order: 1 }
  medals { medal_id: 2 category_id: 1 chain_id: 1 rank_id: 2 sort_order: 1 }
  medals { medal_id: 3 category_id: 1 rank_id: 1 sort_order: 2 }
  medals { medal_id: 4 category_id: 1 rank_id: 1 sort_order: 3 }
  medals { medal_id: 5 category_id: 2 rank_id: 1 sort_order: 9 }
)";

TEST(PaidMedals, AreSeenUpToTheNextOneToBuy) {
  // Medals 1 and 2 are two ranks of one chain and are seen as 1. Holding {1} changes nothing, as
  // rank 2 is still to be bought; {1, 2} completes the chain and brings 3. Who holds a later one
  // sees all before it as well: {4} shows 1 and 3 too.
  struct {
    std::vector<uint32_t> held;
    std::vector<uint32_t> seen;
  } const CASES[] = {
      {{}, {1, 5}},        {{1}, {1, 5}},       {{1, 2}, {1, 3, 5}}, {{1, 2, 3}, {1, 3, 4, 5}},
      {{3}, {1, 3, 4, 5}}, {{4}, {1, 3, 4, 5}},
  };
  const auto dicts = Make<GivenDicts>(ROWS);
  const MedalDicGroupStorage groups(*dicts);
  for (const auto& [held, seen] : CASES) {
    SCOPED_TRACE(testing::PrintToString(held));
    MedalsModel::Medals sold;
    std::vector<std::pair<uint32_t, Ref<MedalData>>> all;
    // Not in their sort order, so the filter has to find the order by itself.
    for (const uint32_t id : {4, 3, 1, 5}) {
      const auto medal = MedalData::Create(groups.GetGroup(id));
      for (const uint32_t own : held) {
        // A rank belongs to the medal of its whole group: 2 is added to the medal made for 1.
        if (groups.GetGroup(own) == groups.GetGroup(id)) {
          const auto info = std::make_shared<protocol::main::MedalInfo>();
          info->set_medal_id(own);
          medal->AddMedalInfo(info);
        }
      }
      all.emplace_back(id, medal);
      // Medal 5 isn't among those sold, and the filter lets it pass in each case.
      if (id != 5) {
        sold.push_back(medal);
      }
    }
    const PaymentCategoryFilter filter(sold);
    for (const auto& [id, medal] : all) {
      EXPECT_EQ(filter.Filter(*medal), std::ranges::count(seen, id) == 1) << id;
    }
  }
}

/// A medal of three ranks, of which the player has the first.
struct MedalQuestionTest : WholeGame {
  static constexpr uint32_t SECOND_RANK = 2;

  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    manager = ::Game::Instance()->Get<MedalsManager>();
    medal = manager->Model()->GetMedalData(SECOND_RANK);
  }
  void GetSecondRank() {
    protocol::main::ProtoNewMedalsEvt news;
    news.add_medals()->set_medal_id(SECOND_RANK);
    server.Push(protocol::consts::MAIN, protocol::main::NEW_MEDALS, news);
    // Until the news has been taken in: with rank 2 held, the next one to buy is 3.
    ASSERT_TRUE(test.RunFastUntil([this] { return medal->NextRank() == 3; }));
  }

  Ref<MedalsManager> manager;
  Ref<MedalData> medal;
};

TEST_F(MedalQuestionTest, BuysNoOtherRankThanItShowed) {
  int bought = 0;
  const auto question = ConfirmBuyMedalWindow::Show(medal, [&](const Ref<MedalData>&) { ++bought; });
  // The callback is kept and called by hand, so it can be pressed once more after the news. The
  // question showed rank 2 and a press would by then buy rank 3, so the second one must do
  // nothing.
  const auto press = question->WindowArgs()->Buttons[0].ButtonCallback;
  press(*question);
  EXPECT_EQ(bought, 1);
  GetSecondRank();
  press(*question);
  EXPECT_EQ(bought, 1);
}

TEST_F(MedalQuestionTest, ClosesWhenTheRankHasComeMeanwhile) {
  const auto args = Make<MedalInfoWindowArgs>();
  args->Controller = manager->Controller();
  args->MedalData = medal;
  auto& windows = IApp::Instance().PopupController();
  // Calls the button's event directly, so the question is open by the next line without the game
  // running on.
  windows.Show<MedalInfoWindow>(args)->BuyButton().ClickedEvent();
  EXPECT_TRUE(windows.HasOpenWindow<ConfirmBuyMedalWindow>());
  GetSecondRank();
  EXPECT_FALSE(windows.HasOpenWindow<ConfirmBuyMedalWindow>());
}

}  // namespace

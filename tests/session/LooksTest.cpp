/*
 * Builds the model of looks from a few dictionary rows and checks how medals, gender, cult and
 * level decide which look is current, whether it can be bought and whether it is cheaper. A look
 * is found through the medals that are its ranks, and gets or loses them by AddMedalInfo and
 * RemoveMedalById. After a change of cult or gender the tests call ValidateState before they look
 * again, while the discount follows the level without it.
 */
#include <gmock/gmock.h>

#include "data/player/UserData.h"
#include "engine/testing/TestEngine.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/looks/AprsModel.h"
#include "tests/data/GivenDicts.h"

using namespace aprs;
using testing::ElementsAre;

namespace {

constexpr uint32_t WOMAN = 1;
constexpr uint32_t MAN = 2;

/// Two looks: one for everybody in three ranks, one that differs for men and women. And a hidden one.
constexpr const char* ROWS = R"(
    aprs { apr_id: 1 } aprs { apr_id: 2 } aprs { apr_id: 3 }
    aprs { apr_id: 4 gender: MALE cult_id: 1 } aprs { apr_id: 5 gender: MALE cult_id: 2 }
    aprs { apr_id: 6 owner_id: 77 }
    medal_categories { category_id: 1 visible: true sort_order: 5 }
    medal_categories { category_id: 2 visible: true sort_order: 2 }
    medal_categories { category_id: 3 }
    quest_medals_sale_markers { marker_id: 1 lower_coef: 0.5 upper_coef: 0.7 }
    quest_medals_sale_markers { marker_id: 2 lower_coef: 0.7 upper_coef: 0.9 }
    medals { medal_id: 11 category_id: 1 collection_id: 9 collection_rank: 1 price_coeff: 0.7 price { money_real: 5 }
             rewards { reward_id: 104 params: 1 } rewards { reward_id: 104 params: 2 } }
    medals { medal_id: 12 category_id: 2 price_coeff: 1 price { money_real: 5 } rewards { reward_id: 104 params: [4, 5] } }
    medals { medal_id: 13 category_id: 1 collection_id: 9 collection_rank: 2 price_coeff: 1 rewards { reward_id: 104 params: 2 } }
    medals { medal_id: 14 category_id: 1 collection_id: 9 collection_rank: 3 price_coeff: 1 rewards { reward_id: 104 params: 3 } }
    medals { medal_id: 15 category_id: 1 collection_id: 9 collection_rank: 3 price_coeff: 1 rewards { reward_id: 104 params: 3 } }
    medals { medal_id: 16 category_id: 3 price_coeff: 0.5 price { money_real: 5 } rewards { reward_id: 104 params: 6 } }
    medals { medal_id: 17 category_id: 1 price_coeff: 0.5 })";

AprData::MedalInfo Medal(uint32_t id) {
  const auto medal = std::make_shared<protocol::main::MedalInfo>();
  medal->set_medal_id(id);
  return medal;
}

struct LooksTest : testing::Test {
  LooksTest() {
    // At level 4 a discount is shown and at 3 it isn't, which AreCheaperForAWhile relies on.
    user->SetLevel(4);
    user->SetGender(MAN);
    model->SetMedals({});
  }
  // Looked up with at, which throws for a medal without a look, such as 15; use contains for
  // those.
  const Ref<AprData>& Of(uint32_t medalId) const { return model->AprDataByMedalId().at(medalId); }

  // The order matters: members are made from top to bottom, and the model is built from the
  // dictionaries and the user above it.
  TestEngine test;
  const Ref<GivenDicts> dicts = Make<GivenDicts>(ROWS);
  const Ref<UserData> user = Make<UserData>(std::make_shared<protocol::UserInfo>());
  const Ref<AprsModel> model =
      Make<AprsModel>(user, user, Ref<IGame>(), dicts, Make<AprDicGroupStorage>(*dicts));
};

TEST_F(LooksTest, StandByTheirCategories) {
  ASSERT_EQ(model->VisibleCategories().size(), 2u);
  // Category 2 has sort_order 2 and category 1 has 5, so medal 12 stands before 11. Category 3
  // isn't marked visible, which keeps 16 out.
  EXPECT_THAT(model->AllVisibleAprs(), ElementsAre(Of(12), Of(11)));
  EXPECT_EQ(Of(14), Of(11)) << "ranks of one look";
  EXPECT_FALSE(model->AprDataByMedalId().contains(15)) << "a second medal of the same rank";
  // Three rows have a price_coeff below 1, namely 11, 16 and 17, and two of them count; 17 has
  // neither price nor rewards.
  EXPECT_EQ(model->AprDicGroupStorage()->MedalsWhitDiscount().size(), 2u);
}

TEST_F(LooksTest, FollowTheHighestMedal) {
  const auto& look = Of(11);
  std::vector<std::pair<uint32_t, uint32_t>> changes;
  look->CurrentMedalChangedEvent +=
      [&](const auto& from, const auto& to) { changes.emplace_back(from->Id(), to->Id()); };
  EXPECT_FALSE(look->IsAprAchieved());
  look->AddMedalInfo(Medal(14), *dicts);
  // 13 is a lower rank than 14, so it is kept without a change event. It becomes current when 14
  // is taken away, and with no medal left the look falls back to its first one, 11, unachieved.
  look->AddMedalInfo(Medal(13), *dicts);
  EXPECT_EQ(look->CurrentApr()->Id(), 3u);
  look->RemoveMedalById(14, *dicts);
  EXPECT_EQ(look->CurrentApr()->Id(), 2u);
  look->RemoveMedalById(13, *dicts);
  EXPECT_FALSE(look->IsAprAchieved());
  EXPECT_THAT(changes, ElementsAre(std::pair(11u, 14u), std::pair(14u, 13u), std::pair(13u, 11u)));
}

TEST_F(LooksTest, SuitWhoWearsThem) {
  EXPECT_FALSE(Of(12)->CurrentApr()) << "he has no cult";
  EXPECT_FALSE(Of(12)->IsAvailToBuy({}));
  const auto cult = std::make_shared<protocol::dic::CultDic>();
  cult->set_cult_id(2);
  user->SetCult(cult);
  Of(12)->ValidateState(*dicts);
  // Medal 12 offers 4 for cult 1 and 5 for cult 2, both for men, so cult 2 gives 5.
  EXPECT_EQ(Of(12)->CurrentApr()->Id(), 5u);
  EXPECT_TRUE(Of(12)->IsAvailToBuy({}));
  user->SetGender(WOMAN);
  Of(12)->ValidateState(*dicts);
  EXPECT_FALSE(Of(12)->CurrentApr());
  // Medal 11 has two rewards, 1 and 2; the first one is taken.
  EXPECT_EQ(Of(11)->CurrentApr()->Id(), 1u) << "a single one is for everybody";
  EXPECT_FALSE(Of(16)->IsAvailToBuy({})) << "it belongs to somebody";
}

TEST_F(LooksTest, AreCheaperForAWhile) {
  const auto& look = Of(11);
  EXPECT_TRUE(look->HasDiscount());
  // 0.7 is the upper end of marker 1 and the lower end of marker 2.
  EXPECT_EQ(look->SaleMarkersDic()->marker_id(), 1u) << "the upper end counts, the lower one doesn't";
  user->SetLevel(3);
  EXPECT_FALSE(look->HasDiscount());
  user->SetLevel(4);
  look->AddMedalInfo(Medal(11), *dicts);
  EXPECT_FALSE(look->HasDiscount()) << "it is bought";
}

}  // namespace

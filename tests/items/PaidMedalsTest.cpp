#include <gtest/gtest.h>

#include "items/medals/MedalsWindow.h"
#include "protocol/ModMain.pb.h"
#include "tests/data/GivenDicts.h"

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
    for (const uint32_t id : {4, 3, 1, 5}) {
      const auto medal = MedalData::Create(groups.GetGroup(id));
      for (const uint32_t own : held) {
        if (groups.GetGroup(own) == groups.GetGroup(id)) {
          const auto info = std::make_shared<protocol::main::MedalInfo>();
          info->set_medal_id(own);
          medal->AddMedalInfo(info);
        }
      }
      all.emplace_back(id, medal);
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

}  // namespace

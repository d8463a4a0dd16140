/*
 * Checks the order in which CraftModel lists the craft slots and the player's recipes, over small
 * static data given as text. Recipes come as records, all at once or one by one, and the quality
 * of the item that a scheme rewards decides its place.
 */
#include <gtest/gtest.h>

#include "protocol/DicItems.pb.h"
#include "protocol/ModCraft.pb.h"
#include "session/craft/CraftModel.h"
#include "tests/data/GivenDicts.h"

namespace {

using protocol::craft::UserCraftSlotInfo;
using protocol::craft::UserScheme;

Shared<UserScheme> Scheme(uint32_t id, uint32_t quantity) {
  const auto scheme = std::make_shared<UserScheme>();
  scheme->set_scheme_id(id);
  scheme->set_quantity(quantity);
  return scheme;
}

std::vector<uint32_t> Ids(const CraftModel& model) {
  std::vector<uint32_t> ids;
  for (const auto& scheme : model.CraftSchemes()) {
    ids.push_back(scheme->SchemeId());
  }
  return ids;
}

TEST(CraftModelTest, TheAccountsPlaceComesFirstThenTheFreeOnes) {
  const CraftModel model({}, Make<GivenDicts>(R"(
    craft_slots { slot_id: 1 } craft_slots { slot_id: 2 requirement_id: 5 }
    craft_slots { slot_id: 3 } craft_slots { slot_id: 9 requirement_id: 7 })"));
  std::vector<uint32_t> ids;
  for (const auto& row : model.AllCraftSlots()) {
    ids.push_back(row->slot_id());
  }
  // Slot 9 leads despite its requirement; 1 and 3 have none and come before 2, which has one.
  EXPECT_EQ(ids, (std::vector<uint32_t>{9, 1, 3, 2}));
}

TEST(CraftModelTest, RecipesComeAndGoWithTheirRecords) {
  CraftModel model({}, Make<GivenDicts>(R"(
    artikuls { artikul_id: 1 quality_id: 1 } artikuls { artikul_id: 2 quality_id: 3 }
    craft_schemes { scheme_id: 1 rewards { reward_id: 3 params: 1 } }
    craft_schemes { scheme_id: 2 rewards { reward_id: 3 params: 2 } }
    craft_schemes { scheme_id: 3 rewards { reward_id: 3 params: 1 } })"));
  // The best first; one that the static data lacks isn't shown.
  model.PopulateSchemes({Scheme(3, 1), Scheme(1, 1), Scheme(2, 1), Scheme(77, 1)});
  // Scheme 2 yields quality 3. Schemes 3 and 1 share quality 1 and keep the order they came in.
  EXPECT_EQ(Ids(model), (std::vector<uint32_t>{2, 3, 1}));
  model.ChangeScheme(Scheme(3, 0));
  // Quantity 0 removes the recipe, and removing it again must do no harm.
  model.ChangeScheme(Scheme(3, 0));
  EXPECT_EQ(Ids(model), (std::vector<uint32_t>{2, 1}));
  model.ChangeScheme(Scheme(3, 4));
  // A recipe that returns goes behind its equals, not back to its old place.
  EXPECT_EQ(Ids(model), (std::vector<uint32_t>{2, 1, 3}));
}

}  // namespace

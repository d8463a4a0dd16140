/*
 * Checks how items are weighed by their skills, which of them are marked as the most powerful, and
 * how two items are compared. The tests change the inventory model and then raise an event, upon
 * which the running controller writes the results into the items themselves. Skill switches and
 * the hero's own skills message have the items weighed without that event.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/testing/TestEngine.h"
#include "framework/app/Game.h"
#include "items/comparer/ArtifactComparerController.h"
#include "protocol/ModMain.pb.h"
#include "protocol/SkillBonus.h"
#include "tests/items/GivenInventory.h"
#include "ui/dev/DevMenuCalls.h"

using testing::ElementsAre;

namespace {

// A relative bonus is packed into the same kind of number as a plain one, so both can stand in one
// skills list.
uint32_t Percent(int32_t value) { return protocol::PackSkillBonus({.amount = value, .relative = true}); }

struct ComparerTest : testing::Test {
  ComparerTest() { controller->Run(); }
  // The controller is ended while the model, the events and the inventory it was made with still
  // exist, as members are destroyed only after this body.
  ~ComparerTest() override { controller->End(); }

  void Weigh() { inventory.Events()->NewEquipEvent(); }

  TestEngine engine;
  // Skill 3 has no coefficient. Type 2 fits slots 1 and 2, type 4 fits none, and type 5 fits slot
  // 11, whose number begins with the digit of slot 1.
  GivenInventory inventory{R"(
    user_skills { skill_id: 1 item_cmp_coeff: 1.5 } user_skills { skill_id: 2 item_cmp_coeff: 1 }
    user_skills { skill_id: 3 }
    artikuls { artikul_id: 1 type_id: 1 } artikuls { artikul_id: 2 type_id: 2 } artikuls { artikul_id: 3 type_id: 3 }
    artikuls { artikul_id: 4 type_id: 4 } artikuls { artikul_id: 5 type_id: 5 }
    artikul_types { type_id: 1 possible_slots: 1 } artikul_types { type_id: 2 possible_slots: [ 1, 2 ] }
    artikul_types { type_id: 3 possible_slots: 4 } artikul_types { type_id: 4 }
    artikul_types { type_id: 5 possible_slots: 11 })"};
  Ref<ArtifactComparerModel> model = Make<ArtifactComparerModel>(inventory.user, inventory.model);
  Ref<ArtifactComparerEvents> events = Make<ArtifactComparerEvents>();
  Ref<ArtifactComparerController> controller =
      Make<ArtifactComparerController>(model, events, inventory.Events());
};

TEST_F(ComparerTest, OnlySkillsWithAWeightCount) {
  const auto sword = inventory.Put(67, 1, {33, 10, 1000});
  Weigh();
  // Skill 1 gives 33 * 1.5 = 49.5, of which 49 counts, and skill 2 gives 10 * 1. The 1000 of skill
  // 3 adds nothing.
  EXPECT_EQ(sword->PowerNormalizedTotal, 49 + 10);
  controller->SetSkillEnable(1, false);
  EXPECT_EQ(sword->PowerNormalizedTotal, 10);
  controller->SetSkillEnable(1, true);
  EXPECT_EQ(sword->PowerNormalizedTotal, 49 + 10);
}

TEST_F(ComparerTest, PercentagesAreWorthWhatTheyAddToThisHero) {
  protocol::main::ProtoSkillsChangedEvt skills;
  for (auto* part : {skills.mutable_character(), skills.mutable_items(), skills.mutable_medals()}) {
    for (int i = 0; i < 3; ++i) {
      // The entries must exist before set_absolute may write to them by index. Index 1 belongs to
      // skill 2, as the lists are in the order of the skills' ids.
      part->add_absolute(0);
    }
  }
  skills.mutable_character()->set_absolute(1, 899);
  skills.mutable_items()->set_absolute(1, 200);
  inventory.Put(4, 3, {0, 100, 0});
  const auto ring = inventory.Put(67, 3, {0, Percent(3), 0});
  // The hero's message is what has it weighed.
  inventory.user->SetRawUserSkills(skills);
  // The hero has 899 + 200 = 1099 in skill 2, and the item worn in slot 4 accounts for 100 of it.
  // 3 % of 999 is 29.97, cut to 29.
  EXPECT_EQ(ring->PowerNormalizedTotal, 29) << "3 % of 999, without what he wears in its place";
  inventory.Put(4, 0);
  Weigh();
  // With slot 4 empty nothing is taken off: 3 % of 1099 is 32.97, cut to 32.
  EXPECT_EQ(ring->PowerNormalizedTotal, 32) << "3 % of 1099";
}

TEST_F(ComparerTest, TheStrongestForEachPlaceIsCrowned) {
  const auto dagger = inventory.Put(67, 1, {0, 5});
  const auto sword = inventory.Put(68, 1, {0, 9});
  const auto twin = inventory.Put(69, 1, {0, 9});
  const auto ring = inventory.Put(70, 3, {0, 1});
  const auto potion = inventory.Put(71, 4, {0, 99});
  const auto crowns = [&] {
    std::vector<int> slots;
    for (const auto& item : inventory.model->Artifacts()) {
      if (item->IsMostPowerful()) {
        slots.push_back(item->SlotId());
      }
    }
    return slots;
  };
  Weigh();
  // The potion has the highest number but fits no slot, so it gets no crown.
  EXPECT_THAT(crowns(), ElementsAre(68, 70)) << "of equals the first one";
  // For either hand, and better than all that fits only one.
  inventory.Put(72, 2, {0, 10});
  Weigh();
  EXPECT_THAT(crowns(), ElementsAre(70, 72));
  // Slot 11 has nothing to do with slot 1.
  inventory.Put(72, 0);
  inventory.Put(73, 5, {0, 50});
  Weigh();
  EXPECT_THAT(crowns(), ElementsAre(68, 70, 73));
}

TEST_F(ComparerTest, TwoItemsAreComparedSkillBySkill) {
  using enum ComparedSkillData::ComparisonResult;
  const auto results = [](const std::vector<ComparedSkillData>& skills) {
    std::vector<std::pair<int, ComparedSkillData::ComparisonResult>> list;
    for (const auto& skill : skills) {
      list.emplace_back(skill.Id, skill.CompareResult);
    }
    return list;
  };
  const auto sword = inventory.Put(67, 1, {5, 0, 0});
  const auto dagger = inventory.Put(68, 1, {3, 7, 0});
  controller->SetTargetArtifact(sword);
  // Without a candidate only the skills that the target has are listed, here skill 1 with its 5.
  EXPECT_THAT(results(controller->Compare().Target), ElementsAre(std::pair(1, NotCompared)));
  EXPECT_TRUE(controller->Compare().Candidate.empty());

  model->ComparableArtifact = dagger;
  auto comparison = controller->Compare();
  // With two items a skill is listed if either has it, so the sword gets a row for skill 2 with
  // the value 0. Skill 3 is 0 in both and is left out.
  EXPECT_THAT(results(comparison.Target), ElementsAre(std::pair(1, Greater), std::pair(2, Less)));
  EXPECT_THAT(results(comparison.Candidate), ElementsAre(std::pair(1, Less), std::pair(2, Greater)));
  EXPECT_EQ(comparison.Target[1].AbsoluteValue, 0);

  controller->SetSkillEnable(2, false);
  comparison = controller->Compare();
  // A disabled skill keeps its row but no longer decides anything: 7 against 0 counts as equal.
  EXPECT_THAT(results(comparison.Candidate), ElementsAre(std::pair(1, Less), std::pair(2, Equals)));
  EXPECT_FALSE(comparison.Candidate[1].SkillEnabled);
}

TEST(ComparerDebugModeTest, CanBeSwitchedBeforeAGameBegins) {
  // This test has no fixture and relies on earlier ones having cleared the global game, as the
  // destructor of GivenInventory does.
  ASSERT_EQ(Game::Instance(), nullptr);
  EXPECT_NO_THROW(DevMenuCalls::Get().SetArtifactComparerDebugMode(true));
}

}  // namespace

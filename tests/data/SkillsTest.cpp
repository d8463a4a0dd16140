/*
 * Checks skills packed into 32-bit numbers, both as plain lists matched by position and as
 * collections matched by id. The tests unpack values, add and subtract them, apply percentages and
 * write them as texts. An id is the position in the list plus one.
 */
#include <gmock/gmock.h>

#include "data/skills/Skills.h"

namespace {

// The high bit marks a percentage, and the other 31 bits hold a signed number. So PERCENT - 5,
// which is 0x7FFFFFFB, reads as -5, and 0xFFFFFFFB as -5 percent.
constexpr uint32_t PERCENT = 0x80000000;

using List = std::vector<uint32_t>;

TEST(Skills, CountPositionsFromZeroAndCollectionsFromOne) {
  const List packed = {10, PERCENT + 20, PERCENT - 5, 0xFFFFFFFB};
  const Skills skills = Skills::ParseSkills(packed);
  EXPECT_EQ(skills.Count(), 4);
  EXPECT_TRUE(skills.Find(1)->IsProcent());
  const SkillCollection collection(packed);
  EXPECT_FALSE(collection.Find(0));
  EXPECT_EQ(*collection.Find(1), (SkillData{1, 10, 0}));
  EXPECT_EQ(*collection.Find(2), (SkillData{2, 0, 20}));
  EXPECT_EQ(*collection.Find(3), (SkillData{3, -5, 0}));
  EXPECT_EQ(*collection.Find(4), (SkillData{4, 0, -5}));
  // The same from lists whose values have a sign.
  EXPECT_EQ(SkillCollection(std::vector<int32_t>(packed.begin(), packed.end())), collection);
}

TEST(Skills, AddWhatBothHave) {
  const Skills sums =
      Skills::AddMods(Skills::ParseSkills(List{10, PERCENT + 1, 7}), Skills::ParseSkills(List{5, 2}));
  // The shorter list sets the length, so the 7 is dropped: 10 + 5 = 15 and 1 + 2 = 3 percent.
  EXPECT_EQ(sums, Skills::ParseSkills(List{15, PERCENT + 3}));
  // A sum that is too large wraps.
  EXPECT_EQ((Skill{0, 0x3FFFFFFF} + Skill{0, 1}).Bonus().amount, -0x40000000);
}

TEST(Skills, ReadAsTexts) {
  const std::tuple<int64_t, int64_t, const char*> cases[] = {
      {12345, 0, "12\u00A0345"}, {0, 15, "+15%"}, {100, -5, "100  -5%"}, {0, 0, "0"}};
  for (const auto& [absolute, relative, text] : cases) {
    EXPECT_EQ((SkillData{1, absolute, relative}).ToFormattedString(), text);
  }
  EXPECT_EQ(Skill::FormatUserSkillValue(PERCENT + 5, true), "+5%");
  EXPECT_EQ(Skill::FormatUserSkillValue(5, false), "5");
  EXPECT_EQ(Skill::FormatUserSkillValue(0x7FFFFFFF, true), "-1");
}

TEST(SkillCollection, AddsAllIdsAndSubtractsItsOwn) {
  const SkillCollection a(List{10, 20});
  const SkillCollection b(List{1, PERCENT + 2, 3});
  EXPECT_EQ(*(a + b).Find(2), (SkillData{2, 20, 2}));
  EXPECT_EQ(*(a + b).Find(3), (SkillData{3, 3, 0}));
  // The difference keeps the ids of the left side, so skill 3 of the right one is ignored, while
  // the sum has it.
  EXPECT_EQ((a - b).Count(), 2);
  EXPECT_EQ(*(a - b).Find(1), (SkillData{1, 9, 0}));
}

TEST(SkillCollection, TakesPercentages) {
  SkillCollection skills(List{150, PERCENT - 31});
  const SkillCollection percent(List{PERCENT + 10, PERCENT + 10, PERCENT + 1});
  // Multiplies by the bare 10, and the factor 0.01 then makes it a percentage: 150 * 10 * 0.01 =
  // 15, and -31 gives -3.1, cut to -3.
  skills.MultiplyThisAbsoluteByRelative(percent).MultiplyByFloat(0.01f);
  EXPECT_EQ(skills.Find(1)->AbsoluteValue, 15);
  EXPECT_EQ(skills.Find(2)->AbsoluteValue, -3);
  EXPECT_EQ(skills.GetAbsoluteTotal(), 12);
  SkillCollection more = percent;
  // Each id on the left needs a partner on the right. Skill 3 has none here, so this throws, while
  // a surplus on the right did no harm above.
  EXPECT_THROW(more.MultiplyThisAbsoluteByRelative(skills), std::out_of_range);
  EXPECT_TRUE(percent.HasAnyRelative());
  EXPECT_FALSE(percent.GetAbsolute().HasAnyRelative());
}

}  // namespace

/*
 * Feeds small dictionaries and records, both written as protobuf text, to the data classes and
 * checks the values, texts and order they derive. The fixtures hold the dictionary rows their
 * tests share, and a test adds the record it is about. Rows are linked by id alone, so several
 * tests name ids that have no row, such as 99 or 404, to pin down what is then left out or
 * answered empty.
 */
#include <gmock/gmock.h>

#include "data/info/InformationProvider.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/MedalAprs.h"
#include "data/rows/PortalStages.h"
#include "data/tables/DictExt.h"
#include "engine/testing/TestEngine.h"
#include "framework/time/BackTime.h"
#include "tests/data/GivenDicts.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Each call makes a message of its own, so a test can hand it to an item without sharing it.
template <class T>
Shared<T> Record(const std::string& text) {
  const auto record = std::make_shared<T>();
  practice::ReadText(text, "the test's record", *record);
  return record;
}

/// "id:first skill" of each.
std::vector<std::string> Summary(const std::vector<ModifierData>& modifiers) {
  std::vector<std::string> texts;
  for (const ModifierData& modifier : modifiers) {
    texts.push_back(std::to_string(modifier.ModifierDic->modifier_id()) + ":" +
                    Skill::FormatUserSkillValue(modifier.UserSkills.ValueOf(0), true));
  }
  return texts;
}

class Modifiers : public testing::Test {
 protected:
  // Splits at ";" and reads each piece as one record. Blanks after a ";" do no harm, as the text
  // form skips them.
  std::vector<std::string> Parse(const std::string& records) {
    protocol::ArtifactInfo info;
    google::protobuf::RepeatedPtrField<protocol::SpellModifierInfo> list;
    for (size_t at = 0; at < records.size();) {
      // The last piece has no ";" after it: find answers npos, min turns that into the size, and
      // `at` then lies past the end, which stops the loop.
      const size_t end = std::min(records.find(';', at), records.size());
      *list.Add() = *Record<protocol::SpellModifierInfo>(records.substr(at, end - at));
      at = end + 1;
    }
    return Summary(ModifierData::ParseModifiers(_dicts->D(), list));
  }

  TestEngine _test;
  // 2147483653 is 5%.
  Ref<GivenDicts> _dicts = Make<GivenDicts>(R"(
      modifiers { modifier_id: 1 user_skills: 10 }
      modifiers { modifier_id: 2 user_skills: 5 }
      modifiers { modifier_id: 3 user_skills: 2147483653 }
      modifiers { modifier_id: 4 user_skills: 1 spell_id: 7 })");
};

// Modifiers 1 and 2 have the same source and no spell, so 10 + 5 becomes one entry under id 1,
// whose record came first. The 5% of modifier 3 has that source too but stays apart from the plain
// values. Both records of modifier 4 are bound to spell 7 and sum to 2.
TEST_F(Modifiers, AreSummedForEachSourceAndSpell) {
  EXPECT_THAT(
      Parse("modifier_id: 1 artikul_id: 12; modifier_id: 4 artikul_id: 12;"
            "modifier_id: 3 artikul_id: 12; modifier_id: 2 artikul_id: 12; modifier_id: 4 artikul_id: 12"),
      ElementsAre("1:+15", "3:+5%", "4:+2"));
}

// Five records give four entries. The record that names item 12 is third in the list yet leads the
// result, and the two entries of modifier 1 at the end stay at 10 each instead of becoming 20.
TEST_F(Modifiers, OfItemsComeBeforeThoseOfMedalsAndLeagues) {
  EXPECT_THAT(Parse("modifier_id: 1; modifier_id: 1 medal_id: 3; modifier_id: 2 artikul_id: 12;"
                    "modifier_id: 3; modifier_id: 1 clan_league_id: 2"),
              ElementsAre("2:+5", "3:+5%", "1:+10", "1:+10"));
}

// The record of modifier 99 is passed over, and the next one of the same medal still counts.
TEST_F(Modifiers, WithoutARowAreLeftOut) {
  EXPECT_THAT(Parse("modifier_id: 99 medal_id: 3; modifier_id: 2 medal_id: 3"), ElementsAre("2:+5"));
}

// Spell 3 has a level row, an effect with a row and, with 99, one without. Spell 4 has nothing but
// its own row.
class Spells : public testing::Test {
 protected:
  // Message 31 of a spell is the one its description is read from.
  static std::string Text(const std::string& text) {
    return "messages { content_string_id: 31 message: \"" + text + "\" }";
  }

  TestEngine _test;
  // The effect takes 20% health at once and heals its caster by 50; 2147483628 is -20%.
  Ref<GivenDicts> _dicts = Make<GivenDicts>(
      R"(
      spells { spell_id: 3 sort_order: 9 effects: 12 effects: 99 )" +
      Text("$(coolDownTimeSEC)$ s, $(nothing)$, "
           "$(12_CURRENT_HEALTH_SKILL)$, $(12_DAMAGE_SKILL)$, $(12_caster_skills_scaler_DAMAGE_SKILL)$") +
      R"( }
      spells { spell_id: 4 sort_order: 1 cult_id: 2 }
      spell_levels { spell_id: 3 level: 2 spell_skills: [7, 500, 0, 0, 1, 0, 0, 0, 2500, 0] }
      effects { effect_id: 12 flags: 21 }
      effect_levels { effect_id: 12 level: 2 user_skills: [0, 0, 0, 50, 0, 4294967276]
                      effect_skills: [1, 3000, 4] caster_skills_scaler: [0, 0, 0, 0, 0, 0.125] })");
};

// The row for level 2 supplies the numbers: 2500 milliseconds show as 2 whole seconds, and the
// scaler 0.125 shows as 12, without the half percent. A placeholder that names nothing known stays
// in the text as it is.
TEST_F(Spells, FillTheirTexts) {
  const SpellData spell(_dicts->D(), 3, 2);
  EXPECT_EQ(spell.Description(), "2 s, $(nothing)$, 50, 20%, 12");
  // Effect 99 has no row, so effect 12 stands alone. The test must stop here if the list is empty,
  // since the next line indexes it.
  ASSERT_EQ(spell.Effects.size(), 1);
  EXPECT_EQ(spell.Effects[0]->Duration(), 3000);
  EXPECT_EQ(spell.ManaPriceOfUse(), 7);
  // The level row counts money in hundredths: its 500 is a price of 5.
  EXPECT_EQ(spell.PriceOfUse().money_game(), 5);

  // The caster's healing of 30 is added to the effect's 50, while the damage stays at 20. This
  // text leaves out the percent sign that Description puts after the damage.
  Skills caster;
  caster.AddSkill({static_cast<int32_t>(UserSkillsIndexes::HEALING_SKILL), 30});
  EXPECT_EQ(
      SpellTexts::CombatSpellDescription("$(12_CURRENT_HEALTH_SKILL)$, $(12_DAMAGE_SKILL)$", spell, caster),
      "80, 20");
}

// Spell 4 has the smaller sort_order, 1 against 9, and still comes after spell 3 because it
// belongs to a cult.
TEST_F(Spells, AreSortedWithThoseOfCultsLast) {
  const SpellData common(_dicts->D(), 3, 2);
  const SpellData ofCult(_dicts->D(), 4, 1);
  EXPECT_LT(SpellData::SortSpells(common, ofCult), 0);
  EXPECT_EQ(SpellData::SortSpells(ofCult, ofCult), 0);
  EXPECT_THAT(ofCult.Effects, IsEmpty());
}

class Items : public testing::Test {
 protected:
  Ref<ArtifactData> Create(const std::string& record) {
    return ArtifactData::Create(Record<protocol::ArtifactInfo>(record), {}, *_dicts);
  }

  TestEngine _test;
  Ref<GivenDicts> _dicts = Make<GivenDicts>(R"(
      artikul_types { type_id: 2 possible_slots: 1 possible_slots: 2 flags: 2 }
      item_qualities { quality_id: 1 assets { content_resource_id: 35 asset_id: "green" } }
      artikuls { artikul_id: 5 type_id: 2 quality_id: 1 art_skills: [3, 3] regenable: true flags: 2 spell_id: 77
                 messages { content_string_id: 1 message: "Меч" } }
      artikuls { artikul_id: 6 type_id: 2 quality_id: 1 art_skills: [0, 0, 0, 0, 0, 600] }
      modifiers { modifier_id: 1 user_skills: [2147483658, 0] }
      modifiers { modifier_id: 2 user_skills: [7, 0] spell_id: 9 }
      parameters { name: "critical_durab" value: "5" }
      parameters { name: "temp_item_critical_ttl" value: "100000" })");
};

// The record gives just the id and the skills; name, slots and background come from the rows of
// the kind, its type and its quality. Spell 77 has no row, so Spell() is empty although the kind
// names one.
TEST_F(Items, ReadTheirKind) {
  const auto item =
      Create("art_id: 900 artikul_id: 5 skills { art_skills: [4, 0, 0, 0, 0, 0, 0, 0, 0, 86400] }");
  EXPECT_EQ(item->ToString(), "ArtifactData[id: 900, Name: Меч, SlotId: 0, SlotType: Unknown]");
  EXPECT_EQ(item->TitleToLower(), "меч");
  EXPECT_EQ(item->PossibleSlotsString(), "1,2");
  EXPECT_EQ(item->BigBgSubstrateAssetId(), "green");
  EXPECT_FALSE(item->IsSellable());
  EXPECT_TRUE(item->IsDismantable());
  EXPECT_FALSE(item->Spell());
  // Of the item, not of its kind.
  EXPECT_EQ(item->MaxDurability(), 4);
  EXPECT_EQ(item->MinDurability(), 4);
  // Asked directly, the kind answers with its own 3.
  EXPECT_EQ(ArtikulData::Create(5, *_dicts)->MinDurability(), 3);
  EXPECT_TRUE(item->IsRestorable());
  EXPECT_FALSE(item->IsForgeable());
}

// 2147483658 is 2147483648 + 10, which means 10%; it lands in the third field of SkillData, beside
// the plain 10. Skill ids start at 1, so the first number of a list belongs to id 1. Modifier 2 is
// bound to spell 9: its 7 is listed with those of spells and doesn't raise the skill.
TEST_F(Items, AddThePercentagesOfTheirModifiers) {
  const auto item = Create("artikul_id: 5 modifiers: [1, 2, 404] skills { user_skills: [10, 20] }");
  EXPECT_EQ(*item->UserSkills.Find(1), (SkillData{1, 10, 10}));
  EXPECT_EQ(*item->UserSkills.Find(2), (SkillData{2, 20, 0}));
  EXPECT_THAT(Summary(item->SpellsModifierData()), ElementsAre("2:+7"));
  EXPECT_THAT(Summary(item->CommonModifierData()), ElementsAre("1:+10%"));
}

TEST_F(Items, CountDownTheirLife) {
  const auto secondsLeft = [](int seconds) {
    return Record<protocol::ArtifactInfo>("artikul_id: 6 skills { art_skills: [0, 0, 0, 0, 0, " +
                                          std::to_string(seconds) + "] }");
  };
  // After 200 of the 300 seconds, 100 are left. That equals the limit of 100000 milliseconds, and
  // only less than the limit is critical.
  const auto item = ArtifactData::Create(secondsLeft(300), {}, *_dicts);
  _test.Advance(200);
  EXPECT_FALSE(item->IsTempWithCriticalLifetime());
  // The same 300 again must not restart the clock: a second later 99 are left, where a restart
  // would leave 299.
  item->SetArtifactInfo(secondsLeft(300));
  _test.Advance(1);
  EXPECT_TRUE(item->IsTempWithCriticalLifetime());
  // A number that differs from the last one does restart the clock.
  item->SetArtifactInfo(secondsLeft(250));
  EXPECT_EQ(item->LifeDurationTime()->Backtime(), 250);
  _test.Advance(250);
  EXPECT_TRUE(item->IsTempWithExpiredLifetime());
  EXPECT_FALSE(Create("artikul_id: 5")->IsTempWithExpiredLifetime());
}

// A new item is no favourite, so the first call changes nothing, the second raises the event and
// the third repeats what is already set.
TEST_F(Items, TellOfChangesOnly) {
  const auto item = ArtifactData::CreateEmpty();
  int changes = 0;
  item->IsFavoriteChangedEvent += [&] { ++changes; };
  item->SetIsFavorite(false);
  item->SetIsFavorite(true);
  item->SetIsFavorite(true);
  EXPECT_EQ(changes, 1);
  EXPECT_EQ(item->ArtifactId(), 0);
}

// Without a row for the kind, the item answers false or an empty text instead of throwing.
TEST_F(Items, OfUnknownKindsCanBeShown) {
  const auto item = Create("artikul_id: 404");
  EXPECT_FALSE(item->IsEquipment());
  EXPECT_EQ(item->BigBgSubstrateAssetId(), "");
  EXPECT_EQ(item->Description(), "");
}

// The rows are given as 7, 5, 6, so their order in the text can't produce the answers. By id,
// portal 1 has 5, 6, 7: 6 comes before 7, nothing before 5, and 6 has index 1, counted from 0.
// Stage 4 belongs to portal 2 and isn't found in portal 1.
TEST(PortalStages, StandInTheOrderOfTheirIds) {
  const GivenDicts dicts(R"(
      portal_stages { stage_id: 7 portal_id: 1 } portal_stages { stage_id: 5 portal_id: 1 }
      portal_stages { stage_id: 6 portal_id: 1 } portal_stages { stage_id: 4 portal_id: 2 })");
  EXPECT_EQ(PortalDicExt::GetPrevPortalStageDic(dicts.D(), 7, 1)->stage_id(), 6);
  EXPECT_FALSE(PortalDicExt::GetPrevPortalStageDic(dicts.D(), 5, 1));
  EXPECT_FALSE(PortalDicExt::GetPrevPortalStageDic(dicts.D(), 4, 1));
  EXPECT_EQ(PortalDicExt::GetPortalStageIndex(dicts.D(), 6, 1), 1);
}

// The params of the reward list the aprs. Cult 3 gets apr 1, which names it. No apr names cult 2,
// so apr 2 answers, for gender 1 as well as gender 2, though its row names a single gender.
TEST(MedalAprs, SuitThePlayer) {
  const auto dicts = Make<GivenDicts>("aprs { apr_id: 1 cult_id: 3 } aprs { apr_id: 2 gender: FEMALE }");
  const auto medal = Record<protocol::dic::MedalDic>("rewards { reward_id: 104 params: [1, 2] }");
  const std::tuple<uint32_t, uint32_t, uint32_t> cases[] = {{3, 2, 1}, {2, 1, 2}, {2, 2, 2}};
  for (const auto& [cult, gender, aprId] : cases) {
    EXPECT_EQ(MedalDicExt::TryGetApr(*medal, *dicts, cult, gender)->Id(), aprId) << cult << " " << gender;
  }
  // A medal without rewards has no apr to offer.
  EXPECT_FALSE(MedalDicExt::TryGetApr({}, *dicts, 3, 1));
}

// The name of the spell serves as title when the spell comes alone; an artikul given with it takes
// precedence.
TEST(InformationRows, NameTheSourceOfAModifier) {
  TestEngine test;
  const auto dicts = Make<GivenDicts>(R"(
      modifiers { modifier_id: 1 }
      spells { spell_id: 3 messages { content_string_id: 30 message: "Fire" } }
      artikuls { artikul_id: 5 messages { content_string_id: 1 message: "Sword" } })");
  const ModifierData modifier(DictExt::GetModifier(dicts->D(), 1), nullptr);
  const auto spell = DictExt::GetSpell(dicts->D(), 3);
  EXPECT_EQ(ModifierRow::Create(modifier, spell)->Title, "Fire");
  EXPECT_EQ(ModifierRow::Create(modifier, spell, ArtikulData::Create(5, *dicts))->Title, "Sword");
}

}  // namespace

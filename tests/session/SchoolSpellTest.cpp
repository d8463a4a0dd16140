/*
 * Checks what a spell's data object works out from the server's short info and the dictionary: its
 * current and next level, the price of learning and the time left. Spell builds a new object for
 * each call from id, level, timer in milliseconds and price coefficient, and ROWS supplies the
 * level chain in which spell 1 passes into spell 2.
 */
#include <gtest/gtest.h>

#include "engine/testing/TestEngine.h"
#include "session/requirements/RequirementsManager.h"
#include "session/school/SchoolSpellData.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"

namespace {

constexpr const char* ROWS = R"(
    parameters { name: "user_spells_learn_price_coef" value: "2" }
    spells { spell_id: 1 effects: [ 7 ] }
    spells { spell_id: 2 }
    spell_levels { spell_id: 1 level: 1 next_spell_id: 1 next_level: 2 requirement_id: 9 }
    spell_levels { spell_id: 1 level: 2 next_spell_id: 2 next_level: 1 spell_skills: [ 12 ] requirement_id: 9 }
    spell_levels { spell_id: 2 level: 1 spell_skills: [ 30 ] requirement_id: 404 }
    effects { effect_id: 7 }
    effect_levels { effect_id: 7 level: 1 }
    requirements { requirement_id: 9 price { money_game: 101 money_real: 7 } }
)";

struct SchoolSpellTest : testing::Test {
  SchoolSpellTest() {
    game->Add<IDictProvider>(dicts);
    game->Add<RequirementsManager>(Make<RequirementsManager>(game));
  }
  ~SchoolSpellTest() override { Game::SetInstance({}); }

  Ref<SchoolSpellData> Spell(uint32_t id, uint32_t level, uint32_t learning = 0, double coefficient = 0) {
    const auto info = std::make_shared<protocol::ShortSpellInfo>();
    info->set_i_spell_id(id);
    info->set_i_level(level);
    info->set_i_learn_backtimer(learning);
    info->set_i_learn_price_coeff(coefficient);
    return Make<SchoolSpellData>(info, dicts->D());
  }

  TestEngine test;
  const Ref<SmallGame> game = SmallGame::Run();
  const Ref<GivenDicts> dicts = Make<GivenDicts>(ROWS);
};

TEST_F(SchoolSpellTest, TheNextLevelMayBeAnotherSpell) {
  const auto fresh = Spell(1, 0);
  // Level 0 is a spell not yet learnt: it has no row for its own level, but the next one, level 1,
  // is known.
  ASSERT_TRUE(fresh->SpellNextLevelDic);
  EXPECT_FALSE(fresh->SpellLevelDic);
  EXPECT_EQ(fresh->SpellNextLevelDic->level(), 1u);

  const auto top = Spell(1, 2);
  EXPECT_EQ(top->SpellNextLevelDic->spell_id(), 2u);
  EXPECT_EQ(top->ManaPriceOfUse(), 12);
  EXPECT_EQ(top->ManaPriceOfUseNext(), 30);
  EXPECT_EQ(top->EffectsNextLevel.size(), 1u) << "the effects stay those of the spell itself";
  EXPECT_TRUE(Spell(2, 1)->IsMaxLevel());
  EXPECT_TRUE(Spell(404, 0)->IsMaxLevel()) << "the server may know more spells";
}

TEST_F(SchoolSpellTest, WhatIsLearntCostsWhatItDidWhenItWasBegun) {
  // The parameter doubles the table's 101 and 7 to 202 and 14. The spell's own coefficient takes
  // the place of that factor when the level is above 0, the timer runs and the coefficient is not
  // 0. Then 101 * 0.5 = 50.5 and 7 * 0.5 = 3.5 are cut to 50 and 3.
  struct {
    uint32_t level, learning;
    double coefficient, crystals, diamonds;
  } constexpr CASES[] = {
      {0, 0, 0.5, 202, 14},  {0, 1500, 0.5, 202, 14}, {1, 0, 0.5, 202, 14},
      {1, 1500, 0.5, 50, 3}, {1, 1500, 0, 202, 14},
  };
  for (const auto& [level, learning, coefficient, crystals, diamonds] : CASES) {
    const auto price = Spell(1, level, learning, coefficient)->LearnPrice();
    EXPECT_EQ(price.money_game(), crystals);
    EXPECT_EQ(price.money_real(), diamonds);
  }
  EXPECT_EQ(Spell(1, 2)->LearnPrice().money_game(), 0) << "a requirement that the tables lack";
}

TEST_F(SchoolSpellTest, ASecondThatHasBegunCounts) {
  const auto spell = Spell(1, 1, 1500);
  // 1.5 s is rounded up to 2, and the 0.9 s left after the next step to 1; 1.6 s after the start
  // the timer has run out.
  EXPECT_EQ(spell->BackTime(), 2u);
  test.Advance(0.6);
  EXPECT_EQ(spell->BackTime(), 1u);
  test.Advance(1);
  EXPECT_FALSE(spell->IsLearning());
}

}  // namespace

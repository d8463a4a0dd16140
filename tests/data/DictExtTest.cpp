/*
 * Checks the lookups that read rows and parameters from the static tables. The tests build small
 * tables from text and ask for ids that are present, absent or odd; depending on the table, they
 * get a row, a placeholder, a fallback row or null. Some lookups add their placeholder to the
 * shared table, so the order of calls can matter. Wrappers, in turn, follow a row through
 * ChangedEvent when newer tables arrive.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/tables/DictExt.h"
#include "engine/testing/TestEngine.h"
#include "tests/data/GivenDicts.h"

namespace {

using testing::ElementsAre;

struct DictExtTest : testing::Test {
  size_t Warnings() const {
    return static_cast<size_t>(std::ranges::count(test.log, Log::Kind::WARNING, &Log::Entry::kind));
  }
  TestEngine test;
};

TEST_F(DictExtTest, PlaceholdersTakeTheirPlaceInTheTable) {
  const Dicts dicts =
      GivenDicts::Read("artikuls { artikul_id: 3 } artikuls { artikul_id: 5 } artikuls { artikul_id: 9 }");
  const auto five = DictExt::GetArtikul(dicts, 5);
  // The ids fall into the middle, the front, the end and the middle again of 3, 5, 9. Each
  // placeholder is stored, so the second ask gives the same row and no second warning.
  for (const uint32_t missing : {7u, 1u, 4294967295u, 4u}) {
    const auto row = DictExt::GetArtikul(dicts, missing);
    EXPECT_EQ(row->title(), "NotFoundArtikulDic(" + std::to_string(missing) + ")");
    EXPECT_EQ(DictExt::GetArtikul(dicts, missing), row);
  }
  EXPECT_EQ(Warnings(), 4u) << "one for each id";
  // Placeholders now stand before and behind 5, yet its row is still the same object, and the
  // search still finds 3 and 9.
  EXPECT_EQ(DictExt::GetArtikul(dicts, 5), five);
  for (const uint32_t known : {3u, 9u}) {
    EXPECT_EQ(DictExt::GetArtikul(dicts, known)->artikul_id(), known);
    EXPECT_EQ(DictExt::GetArtikul(dicts, known)->title(), "");
  }
  // Id 0 gives null, with no placeholder and no warning.
  EXPECT_FALSE(DictExt::GetArtikul(dicts, 0));
  EXPECT_EQ(Warnings(), 4u);
}

TEST_F(DictExtTest, UnknownIdsAnswerWhatViewsCanShow) {
  const Dicts dicts = GivenDicts::Read(R"(
      user_skills { skill_id: 1 }
      experiences { exp_id: 1 } experiences { exp_id: 2 }
      combat_gem_sets { combat_type: 4 set_id: 40 } combat_gem_default_animations { set_id: 99 }
      game_field_gems { set_id: 40 } game_field_gems { set_id: 41 is_default: true }
      game_field_gems { set_id: 42 is_default: true })");
  // Here the placeholder is made anew for each call, unlike those of GetArtikul and
  // GetUserSkillDic.
  EXPECT_NE(DictExt::GetApr(dicts, 7), DictExt::GetApr(dicts, 7));
  EXPECT_EQ(DictExt::GetItemQuality(dicts, 8)->title(), "NotFoundQualityDic(8)");
  EXPECT_FALSE(DictExt::GetItemQuality(dicts, 0));
  EXPECT_EQ(DictExt::GetCollectionsDic(dicts, 6)->collection_id(), 6u);
  EXPECT_EQ(DictExt::GetExperienceDic(dicts, 77)->exp_id(), 2u);

  EXPECT_EQ(DictExt::GetUserSkillDic(dicts, 5), DictExt::GetUserSkillDic(dicts, 5));
  EXPECT_EQ(DictExt::GetUserSkillDic(dicts, -1), DictExt::GetUserSkillDic(dicts, -1));
  // One given row and the placeholder for 5. The one for -1 is remembered too, but elsewhere.
  EXPECT_EQ(dicts->user_skills_size(), 2) << "a negative id joins no table";

  // Types 3 and 8 both have no row. 3 gets set 40, which belongs to type 4, while 8 falls back to
  // 99 from the default animations.
  const auto arena = DictExt::GetGemsSetByCombatType(dicts, 3);
  EXPECT_EQ(arena->set_id(), 40u);
  EXPECT_EQ(DictExt::GetGemsSetByCombatType(dicts, 8)->set_id(), 99u);
  EXPECT_EQ(DictExt::GetGameFiledGems(dicts, arena)->set_id(), 40u);
  // Without a set the default counts, and of the two defaults the later one, 42.
  EXPECT_EQ(DictExt::GetGameFiledGems(dicts, nullptr)->set_id(), 42u);
  EXPECT_FALSE(DictExt::GetShopLevelDic(dicts, 1));
  EXPECT_EQ(DictExt::GetUIResourceAssetId({}, "ICON"), "");
}

TEST_F(DictExtTest, ListsAreSortedAndLeaveTheTableAsItIs) {
  const Dicts dicts = GivenDicts::Read(R"(
      season_rewards { season_id: 1 league_id: 2 place_lower_bound: 5 }
      season_rewards { season_id: 1 league_id: 3 place_lower_bound: 1 }
      season_rewards { season_id: 2 league_id: 2 place_lower_bound: 1 }
      season_rewards { season_id: 3 league_id: 2 place_lower_bound: 5 })");
  std::vector<uint32_t> seasons;
  // Sorted by place_lower_bound: season 2 with 1 comes first, and 1 and 3, both with 5, keep their
  // order in the table.
  for (const auto& row : DictExt::GetSeasonLeagueRewardsSorted(dicts, 2)) {
    seasons.push_back(row->season_id());
  }
  EXPECT_THAT(seasons, ElementsAre(2, 1, 3));
  EXPECT_EQ(dicts->season_rewards(0).place_lower_bound(), 5u);
}

TEST_F(DictExtTest, TablesOutOfOrderAreNamed) {
  // Ids must strictly rise: spells go 2, 1 and effects repeat 1, so both are named, and medals are
  // not.
  EXPECT_THAT(
      DictExt::FindUnsorted(*GivenDicts::Read(
          "spells { spell_id: 2 } spells { spell_id: 1 } effects { effect_id: 1 } effects { effect_id: 1 }"
          "medals { medal_id: 1 } medals { medal_id: 2 }")),
      testing::UnorderedElementsAre("spells", "effects"));
}

TEST_F(DictExtTest, ParametersReadAsTheTypeThatIsAskedFor) {
  struct Case {
    std::string text;
    int32_t asInt;
    int64_t asLong;
    double asDouble;
    bool asBool = false;
  };
  // The int reader takes a sign, digits and outer spaces. The long reader also takes thousands
  // separators, brackets or a trailing minus for negatives, a currency sign and exponents, as long
  // as the value is whole: 2.00 gives 2 and 1500e-2 gives 15, but 2.5 gives 0. What doesn't fit
  // the type gives 0 too, such as 2147483648 as an int. For a bool "1" is not true.
  const Case cases[] = {
      {"12", 12, 12, 12},
      {" +7 ", 7, 7, 7},
      {"-3", -3, -3, -3},
      {"2.5", 0, 0, 2.5},
      {"2.00", 0, 2, 2},
      {"1,234", 0, 1234, 1234},
      {"(5)", 0, -5, -5},
      {"5-", 0, -5, -5},
      {"\u00A4 2e3", 0, 2000, 2000},
      {"1500e-2", 0, 15, 15},
      {"9223372036854775807", 0, 9223372036854775807, 9223372036854775807.0},
      {"9223372036854775808", 0, 0, 9223372036854775808.0},
      {"2147483648", 0, 2147483648, 2147483648},
      {"+-3", 0, 0, 0},
      {"(5", 0, 0, 0},
      {"1e999999", 0, 0, 0},
      {".", 0, 0, 0},
      {"12 apples", 0, 0, 0},
      {" True ", 0, 0, 0, true},
      {"1", 1, 1, 1, false},
      {"", 0, 0, 0},
  };
  for (const Case& each : cases) {
    protocol::dic::Dictionaries tables;
    auto& parameter = *tables.add_parameters();
    parameter.set_name("p");
    parameter.set_value(each.text);
    const Dicts dicts = std::make_shared<protocol::dic::Dictionaries>(tables);
    EXPECT_EQ(DictExt::GetIntParameter(dicts, "p"), each.asInt) << each.text;
    EXPECT_EQ(DictExt::GetLongParameter(dicts, "p"), each.asLong) << each.text;
    EXPECT_EQ(DictExt::GetDoubleParameter(dicts, "p"), each.asDouble) << each.text;
    EXPECT_EQ(DictExt::GetBoolParameter(dicts, "p"), each.asBool) << each.text;
  }
}

TEST_F(DictExtTest, ListsInParameters) {
  const Dicts dicts = GivenDicts::Read(R"(
      parameters { name: "price" value: "[10,x, 2.5]" } parameters { name: "price" value: "[7]" }
      parameters { name: "levels" value: "[3, 4]" } parameters { name: "empty" })");
  // Of two rows with one name the first counts. Its parts go by position to money_game, money_real
  // and energy, so the unreadable x leaves money_real at 0 and 2.5 still reaches energy.
  const protocol::ResourceSet price = DictExt::GetResourceSetParameter(dicts, "price");
  EXPECT_EQ(price.money_game(), 10);
  EXPECT_EQ(price.money_real(), 0) << "what can't be read shifts nothing";
  EXPECT_EQ(price.energy(), 2.5);
  EXPECT_THAT(DictExt::GetArrayParameter(dicts, "levels"), ElementsAre(3, 4));
  EXPECT_THROW(DictExt::GetResourceSetParameter(dicts, "Price"), std::runtime_error);
  EXPECT_THROW(DictExt::GetResourceSetParameter(dicts, "empty"), std::runtime_error);
  // The array reader is stricter: the text that gave a price above throws here.
  EXPECT_THROW(DictExt::GetArrayParameter(dicts, "price"), std::runtime_error);
  EXPECT_THROW(DictExt::GetArrayParameter(dicts, "none"), std::runtime_error);
}

struct Listener : Object {
  void Handle() { ++calls; }
  int calls = 0;
};

TEST_F(DictExtTest, WrappersFollowNewerFiles) {
  const auto dicts = Make<GivenDicts>("artikuls { artikul_id: 5 title: \"Old\" }");
  const auto& storage = dicts->WrappersStorage()->ArtikulDicStorage;
  const auto listener = Make<Listener>();
  auto sword = storage->GetWrapper(5);
  sword->DataChangedEvent += {listener, &Listener::Handle};
  EXPECT_EQ(storage->GetWrapper(5), sword);

  // Raised without new tables, so the wrapper finds the row it already has and stays quiet.
  dicts->ChangedEvent();
  EXPECT_EQ(listener->calls, 0) << "the same row";
  const auto old = sword->Data();
  dicts->Change("artikuls { artikul_id: 5 title: \"New\" }");
  EXPECT_EQ(listener->calls, 1);
  EXPECT_EQ(sword->Data()->title(), "New");
  EXPECT_EQ(old->title(), "Old") << "who holds a row keeps it";

  // sword is the last strong reference; the storage can find a living wrapper again but does not
  // keep it alive.
  const Weak<ArtikulDicWrapper> weak = sword;
  sword = nullptr;
  EXPECT_FALSE(weak) << "the storage holds none";
  sword = storage->GetWrapper(5);
  // After Dispose the storage no longer passes changes on, so the wrapper stays at "New".
  dicts->WrappersStorage()->Dispose();
  dicts->Change("artikuls { artikul_id: 5 title: \"Newest\" }");
  EXPECT_EQ(sword->Data()->title(), "New");
}

TEST_F(DictExtTest, LevelsAreFoundWhateverTheirOrder) {
  const Dicts dicts = GivenDicts::Read(R"(
    spell_levels { spell_id: 7 level: 2 learn_time: 72 }
    spell_levels { spell_id: 3 level: 1 learn_time: 31 }
    spell_levels { spell_id: 3 level: 2 learn_time: 32 }
    spell_levels { spell_id: 7 level: 1 learn_time: 71 })");
  // learn_time encodes the key as 10 * spell + level, so spell 7 at level 2 must give 72. Neither
  // spells nor levels are sorted in the table.
  for (const uint32_t spell : {3u, 7u}) {
    for (const uint32_t level : {1u, 2u}) {
      EXPECT_EQ(DictExt::GetSpellLevelDic(dicts, spell, level)->learn_time(), 10 * spell + level);
    }
  }
  EXPECT_FALSE(DictExt::GetSpellLevelDic(dicts, 3, 3));
}

TEST_F(DictExtTest, RowsAreFoundByTheirId) {
  // Not by what else begins them.
  const Dicts dicts = GivenDicts::Read(R"(
    monster_hordes { main_monster_id: 7 monster_id: 3 } monster_hordes { main_monster_id: 3 monster_id: 7 position: 1 }
    user_menu_actions { action_id: 3 } user_menu_actions { action_id: 7 }
    service_options { base_option { option_id: 7 } service_id: 3 }
    service_options { base_option { option_id: 3 } service_id: 7 }
    market_options { base_option { option_id: 3 } } market_options { base_option { option_id: 7 } }
    dolls_info { user_info { user_id: 3 } } dolls_info { user_info { user_id: 4000000007 } })");
  // 3 and 7 stand crosswise in two fields, so a lookup by the wrong one would return the other
  // row: 7 is the monster_id of the row whose main_monster_id is 3.
  EXPECT_EQ(DictExt::GetHordeMonsterDic(dicts, 7)->main_monster_id(), 3u);
  EXPECT_EQ(DictExt::GetUserMenuActionDic(dicts, 7)->action_id(), 7u);
  EXPECT_EQ(DictExt::GetServiceOptionDic(dicts, 7)->base_option().option_id(), 3u);
  EXPECT_EQ(DictExt::TryGetMarketOptionsDic(dicts, 7)->base_option().option_id(), 7u);
  EXPECT_EQ(DictExt::GetDollInfoDic(dicts, 4000000007)->user_info().user_id(), 4000000007u);
  EXPECT_FALSE(DictExt::GetBossTypeDic(dicts, -1));
}

TEST_F(DictExtTest, NewTablesReachAllWhoListen) {
  const auto dicts = Make<GivenDicts>("");
  int calls = 0;
  // The throw must neither keep the second listener from its call nor leave ChangedEvent.
  dicts->ChangedEvent += [] { throw std::runtime_error("first listener"); };
  dicts->ChangedEvent += [&] { ++calls; };
  dicts->ChangedEvent();
  EXPECT_EQ(calls, 1);
}

}  // namespace

/*
 * Checks information views for treasury, skills, ratings, players and requirements by feeding them
 * small tables and hand-made protocol records. A test builds its view from markup, passes data
 * through the view's setter and then reads back the texts, buttons or pictures found below it.
 * Where texts matter, TextsOf flattens the view into a list, so both the wording and the order are
 * checked. Several tests feed the same view twice, so that anything left over from the earlier
 * data shows up as a failure.
 */
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "tests/views/ViewsTest.h"
#include "views/info/InfoBoxes.h"
#include "views/info/ResourceTable.h"
#include "views/info/TitleRowView.h"
#include "views/items/ItemLeaving.h"
#include "views/players/PlayerRow.h"

using testing::ElementsAre;

namespace {

struct InfoTest : ViewsTest {
  /// All texts that are seen below, in order.
  static std::vector<std::string> TextsOf(const Component& view) {
    std::vector<std::string> texts;
    for (const auto& text : view.GetObject().AllBelow<Text>()) {
      texts.push_back(text->GetText());
    }
    return texts;
  }
};

TEST_F(InfoTest, ATreasuryWarnsWhereItIsNearlyFull) {
  const auto tables = GiveTables(R"(
    resources { resource_id: 1 assets { content_resource_id: 25 asset_id: "a" } }
    resources { resource_id: 2 assets { content_resource_id: 25 asset_id: "a" } }
    resources { resource_id: 3 assets { content_resource_id: 25 asset_id: "a" } }
    ziggurat_levels { level: 1 balance_limit { money_game: 1000 money_real: 0 energy: -1 } })");
  const auto table = Show<ResourceTable>("<ResourceTable at='center' width='300' hideZeroElements='true'/>");
  const auto rows = [&] { return table->GetObject().AllBelow<TreasuryTitleIconValueBackground>(); };
  // Returns how many buttons there are beyond one that is not counted. The subtraction is
  // unsigned, so a view without any button would give a huge number; the call before Init ignores
  // the result.
  const auto show = [&](double crystals, double diamonds, double energy) {
    protocol::ResourceSet set;
    set.set_money_game(crystals);
    set.set_money_real(diamonds);
    set.set_energy(energy);
    table->UpdateResources(set);
    return table->GetObject().AllBelow<Button>().size() - 1;
  };
  // Amounts that arrive before Init must not create rows, as the table has no dictionaries yet to
  // draw them from.
  show(1, 1, 1);
  EXPECT_TRUE(rows().empty()) << "before its tables";
  table->Init(tables->D(), DictExt::GetZigguratLevelDic(tables->D(), 1));
  // The limit for money_game at level 1 is 1000, so the warning starts at 750, three quarters of
  // it: 749 adds no button and 750 adds one. The 5 diamonds against a limit of 0 and the 7 energy
  // against -1 add none.
  EXPECT_EQ(show(749, 5, 7), 0u);
  EXPECT_EQ(show(750, 5, 7), 1u);
  EXPECT_EQ(rows().size(), 3u);
  // With hideZeroElements set, the zero diamonds lose their row, and three rows become two.
  show(5, 0, 7);
  EXPECT_EQ(rows().size(), 2u);
}

TEST_F(InfoTest, WhatNamesItselfIsFreed) {
  const auto tables = GiveTables(R"(
    resources { resource_id: 1 assets { content_resource_id: 25 asset_id: "a" } }
    ziggurat_levels { level: 1 })");
  auto table = Show<ResourceTable>("<ResourceTable at='center' width='300'/>");
  table->Init(tables->D(), DictExt::GetZigguratLevelDic(tables->D(), 1));
  auto window = Show("<Stack/>");
  // The window is handed a callback that refers to the window itself. Such a reference could keep
  // it alive for ever, which is what this test is about.
  window->Add<ItemLeaving>()->Watch({}, {window, &SceneObject::Destroy});
  // Weak references observe both objects without owning them, so they can tell at the end whether
  // anything else still does.
  const Weak<SceneObject> ends[] = {&table->GetObject(), window};
  for (const auto& end : ends) {
    Ref<SceneObject>(end)->Destroy();
  }
  // The test's own references have to go before the check, since either of them would keep its
  // object alive by itself.
  table = nullptr;
  window = nullptr;
  app.test.StepFrame();
  EXPECT_FALSE(Ref<SceneObject>(ends[0])) << "the treasury";
  EXPECT_FALSE(Ref<SceneObject>(ends[1])) << "a window about an item";
}

TEST_F(InfoTest, WhatChangesUnderAnotherWindowIsSeenAfterwards) {
  GiveTables("user_skills { skill_id: 1 }");
  const auto box = Show<SkillsInfoView>("<SkillsBox at='center' width='300'/>");
  const auto show = [&](int64_t value) {
    SkillCollection skills;
    skills[1].AbsoluteValue = value;
    // Each call makes a new player with an empty record, so the number shown can come only from
    // the skills passed beside it.
    box->SetSkills(Make<UserData>(std::make_shared<protocol::UserInfo>()), skills);
  };
  show(12);
  app.test.StepFrame();
  EXPECT_EQ(TextsOf(*box).back(), "12");
  // The value changes from 12 to 14 while the layer is inactive. The box may not lose that update:
  // one frame after the layer is back, 14 has to be seen.
  app.TopLayer().SetActive(false);
  show(14);
  app.TopLayer().SetActive(true);
  app.test.StepFrame();
  EXPECT_EQ(TextsOf(*box).back(), "14");
}

TEST_F(InfoTest, RatingsKeepTheirPlacesWhereAKindIsMissing) {
  // Kind 2 is left out on purpose. Points belong to a kind by position, so kind 1 takes the first
  // (10), kind 3 the third (1234567), and the 20 is not shown. Closing the gap would put 20 beside
  // kind 3.
  const auto tables = GiveTables(R"(user_rating_kinds { kind_id: 1 } user_rating_kinds { kind_id: 3 })");
  const auto info = std::make_shared<protocol::UserInfo>();
  for (const uint64_t points : {10, 20, 1'234'567}) {
    info->add_common_ratings(points);
  }
  const auto box = Show<UserRatingView>("<RatingsBox at='center' width='300'/>");
  box->SetUser(UserData::Create(info, *tables));
  const auto values = [&] {
    const auto texts = TextsOf(*box);
    // Two ratings give four texts, name and value in turn, so the values are at 1 and 3. With any
    // other count the whole list is returned, and the failed match prints what was there.
    return texts.size() == 4 ? std::vector{texts[1], texts[3]} : texts;
  };
  EXPECT_THAT(values(), ElementsAre("10", "1\u00a0234\u00a0567"));
  // Nothing has changed since SetUser, so the answer is false. The record is shared with the
  // player data, so writing 11 into it is enough to turn the next answer into true.
  EXPECT_FALSE(box->SwitchVisible());
  info->set_common_ratings(0, 11);
  EXPECT_TRUE(box->SwitchVisible());
  app.test.StepFrame();
  EXPECT_THAT(values(), ElementsAre("11", "1\u00a0234\u00a0567"));
}

TEST_F(InfoTest, ARowForgetsAPlayerWhoIsNotKnown) {
  const auto tables = GiveTables("cults { cult_id: 1 }");
  const auto info = std::make_shared<protocol::UserInfo>();
  info->set_nick("Milo");
  info->set_level(12);
  info->set_cult_id(1);
  info->mutable_clan_info()->set_clan_name("Ember Wardens");
  const auto user = UserData::Create(info, *tables);
  const auto row = Show<PlayerRow>("<Player at='center'/>");
  row->SetUser(user);
  EXPECT_THAT(TextsOf(*row), ElementsAre("12", "Milo", "Ember Wardens"));
  row->SetUser({});
  EXPECT_THAT(TextsOf(*row), ElementsAre("", ""));
  // The row must also let go of the former player's events, or a later change of his nick would
  // still reach a row that no longer shows him.
  EXPECT_TRUE(user->OnUserNickChangedEvent.IsEmpty());
  EXPECT_TRUE(user->OnUserAprChangedEvent.IsEmpty());
}

TEST_F(InfoTest, ARequirementTellsItsValueOrItsPrice) {
  const auto view = Show<LoaderValueRowView>("<RequirementRow at='center' width='400'/>");
  const auto level = Make<ValueRow>("Level", "12/20");
  level->IsValid = false;
  view->SetData(level);
  EXPECT_THAT(TextsOf(*view), ElementsAre("Level:", "12/20"));
  EXPECT_EQ(view->GetBelow<Picture>()->Name(), "ui/mark-short");

  // This row leaves IsValid unset, so it gets no mark, and the short mark of the level row before
  // it has to disappear from the reused view.
  const auto price = Make<ValueRow>("Price");
  const auto set = std::make_shared<protocol::ResourceSet>();
  set->set_money_game(1500);
  price->Price = set;
  view->SetData(price);
  EXPECT_THAT(TextsOf(*view), ElementsAre("Price:", "1\u00a0500"));
  EXPECT_FALSE(view->GetBelow<Picture>()) << "nothing that can be met";

  // A row with a title alone is shown without the colon that the view adds before a value or a
  // price.
  view->SetData(Make<ValueRow>("A remark"));
  EXPECT_THAT(TextsOf(*view), ElementsAre("A remark"));
}

}  // namespace

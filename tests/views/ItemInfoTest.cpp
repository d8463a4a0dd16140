/*
 * Checks what is told about items: the rows that information providers build from an item or its
 * kind, and the views that draw such rows, along with modifiers, rating grounds and skill
 * tooltips. The fixture loads one set of tables, creates a player of level 12 from them and
 * registers him with the game, so providers and views work on the same data. Provider tests reduce
 * rows to short strings or titles and compare them. View tests pass a row or provider to SetData
 * and step the time by hand where readiness or a countdown depends on it.
 */
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "engine/ui/Picture.h"
#include "framework/time/BackTime.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "session/managers/CollectionsManager.h"
#include "session/user/UserManager.h"
#include "tests/views/ViewsTest.h"
#include "views/info/ArtifactInformationBox.h"
#include "views/info/ModifierRowView.h"
#include "views/info/TimeRowViews.h"
#include "views/requirements/RequirementsView.h"
#include "views/requirements/RequirementsWindow.h"
#include "views/tooltips/RatingBackground.h"
#include "views/tooltips/SkillToolTipInUserInfoView.h"
#include "views/tooltips/UserToolTipView.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Stands in for the user manager and returns whatever player the fixture has put into its public
// field.
class Users final : public UserManager {
 public:
  using UserManager::UserManager;
  Ref<UserData> User() const override { return user; }

  Ref<UserData> user;
};

// Kinds 1 and 3 carry most of the cases. The first two numbers of art_skills are the greatest and
// the present durability, and critical_durab sets the limit under which a value turns red.
// Changing either moves the expected strings in the tests below.
constexpr const char* TABLES = R"(
  parameters { name: "critical_durab" value: "5" }
  parameters { name: "temp_item_critical_ttl" value: "60000" }
  artikul_types { type_id: 1 messages { content_string_id: 23 message: "Sword" } }
  item_qualities { quality_id: 4 text_color: "ff0000" messages { content_string_id: 3 message: "Epic" } }
  artikuls { artikul_id: 1 type_id: 1 quality_id: 4 art_skills: [ 40, 40, 12 ] }
  artikuls { artikul_id: 2 type_id: 1 quality_id: 4 flags: 4 art_skills: [ 0, 0 ] }
  artikuls { artikul_id: 3 type_id: 1 quality_id: 4 art_skills: [ 20, 1, 0, 0, 0, 0, 0, 20 ] }
  artikuls { artikul_id: 4 type_id: 1 quality_id: 4 art_skills: [ 0, 0 ] spell_id: 7 }
  user_skills { skill_id: 6 messages { content_string_id: 6 message: "Damage" } }
  triggers { trigger_id: 5 messages { content_string_id: 45 message: "Wins" } }
)";

struct ItemInfoTest : ViewsTest {
  // The tables come first because the player is created from them. The same player is kept in the
  // fixture and given to the manager, so a provider that is handed the fixture's player and code
  // that asks the game for him see one object.
  ItemInfoTest() {
    tables = GiveTables(TABLES);
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(1);
    info->set_level(12);
    const auto users = Make<Users>(nullptr);
    users->user = user = UserData::Create(info, *tables);
    As<SmallGame>(Game::Instance())->Add<UserManager>(users);
  }

  // Builds an item whose own skills are given by the test, whatever its kind lists; the tables
  // supply the rest through the kind's id.
  Ref<ArtifactData> Item(uint32_t kind, std::vector<double> skills) const {
    const auto record = std::make_shared<protocol::ArtifactInfo>();
    record->set_art_id(1);
    record->set_artikul_id(kind);
    record->mutable_skills()->mutable_art_skills()->Add(skills.begin(), skills.end());
    return ArtifactData::Create(record, user, *tables);
  }
  // Flattens a row to "Title|Value", with "|red" added when the value has the warning colour. What
  // can't be taken as a ValueRow becomes an empty string, which is how the cases below say that
  // there is no durability row.
  static std::string ValueOf(const Ref<CommonRow>& row) {
    const auto value = As<ValueRow>(row);
    if (!value) {
      return "";
    }
    const bool isRed = value->ValueColor == ArtifactInfoProvider::RED_COLOR;
    return value->Title + "|" + value->Value + (isRed ? "|red" : "");
  }

  Ref<GivenDicts> tables;
  Ref<UserData> user;
};

TEST_F(ItemInfoTest, DurabilityWarnsBelowItsCriticalValue) {
  // The limit is 5 and is not itself critical: 5/40 stays plain while 4/40 is red. An item that
  // can never reach the limit, such as 2/3, is red as well. A maximum of 0 yields no row. Kind 3
  // is counted as an amount instead, and its 3/20 turns red by the same limit.
  const struct {
    uint32_t kind;
    std::vector<double> skills;
    std::string row;
  } CASES[] = {
      {1, {40, 34, 12}, "Durability|34/40"},
      {1, {40, 5, 12}, "Durability|5/40"},
      {1, {40, 4, 12}, "Durability|4/40|red"},
      {1, {3, 2, 12}, "Durability|2/3|red"},
      {1, {0, 0, 12}, ""},
      {3, {20, 3, 0, 0, 0, 0, 0, 20}, "Amount|3/20|red"},
  };
  for (const auto& [kind, skills, row] : CASES) {
    EXPECT_EQ(ValueOf(ArtifactInfoProvider(user, user, Item(kind, skills)).GetArtifactDurabilityRow()), row);
  }
}

TEST_F(ItemInfoTest, AKindTellsLessThanAnItem) {
  const auto item = Item(1, {40, 34, 12, 1500});
  const auto titles = [](const InformationRows& rows) {
    std::vector<std::string> titles;
    for (const auto& row : rows) {
      // Providers may put null between or after their rows, so the title is read only from a real
      // one. Here a null stands last in both lists.
      titles.push_back(row ? row->Title : "-");
    }
    return titles;
  };
  EXPECT_THAT(titles(ToolTipArtifactInfoProvider(user, user, item).GetRows()),
              ElementsAre("Properties", "Kind", "Quality", "Level", "Durability", "Worth", "-"));
  // The kind alone gives neither the level nor the worth, which appear only for the item above
  // with its four skills.
  const auto kind = ArtikulData::Create(1, *tables);
  EXPECT_THAT(titles(ToolTipArtifactInfoProvider(user, user, kind).GetRows()),
              ElementsAre("Properties", "Kind", "Quality", "Durability", "-"));
  const auto level = As<ValueRow>(ArtifactInfoProvider(user, user, item).GetArtifactLevelRow());
  EXPECT_EQ(level->Value, "12");
  // The fixture's player has level 12 and the row asks for 12, so the requirement is met at
  // equality and not only above it.
  EXPECT_TRUE(*level->IsValid) << "the player has just this level";
}

TEST_F(ItemInfoTest, ABoxCountsItsValuesAcrossTitlesAndLeavesOutWhatItCantShow) {
  class Rows final : public AbstractInformationProvider {
   public:
    using AbstractInformationProvider::AbstractInformationProvider;
    InformationRows GetRows() const override { return rows; }
    InformationRows rows;
  };
  const auto provider = Make<Rows>(user);
  // One row of each sort: the title and the value have templates, null becomes the separator, and
  // the description has no template and is skipped. That makes three children out of four rows.
  provider->rows = {Make<CommonRow>("Title"), Make<ValueRow>("One", "1"), nullptr,
                    Make<DescriptionRow>("A text")};
  const auto view = Show<RequirementsView>(R"(
      <RequirementsView at='center' width='300' layout='column'>
        <Record field='_templatesByTypes' type='TITLE' template='InfoTitle'/>
        <Record field='_templatesByTypes' type='VALUE_ROW' template='RequirementRow'/>
        <Template field='_separatorTemplate'><Stack name='line' height='4'/></Template>
      </RequirementsView>)");
  // Counts the announcements, because readiness must be told once for the final content and not
  // once for each SetData.
  int ready = 0;
  view->ReadyEvent += [&](IAsyncLoadableContent&) { ++ready; };
  view->SetData(provider);
  EXPECT_EQ(view->GetObject().Children().size(), 3u) << "no template for a text";
  EXPECT_FALSE(view->IsReady());
  // The second provider replaces the first before a frame has passed. The old children go at once,
  // and the load that was still under way may not report itself ready later.
  view->SetData(Make<Rows>(user));
  EXPECT_TRUE(view->GetObject().Children().empty());
  app.test.StepFrame();
  app.test.StepFrame();
  EXPECT_TRUE(view->IsReady());
  EXPECT_EQ(ready, 1);
}

TEST_F(ItemInfoTest, AnUnseenViewGetsReadyToo) {
  const auto view = Show<RequirementsView>("<Requirements at='center' width='300'/>");
  const auto provider = Make<RequirementsInfoProvider>(user, user, RequirementsInfoProvider::Restrictions());
  view->SetData(provider);
  // The view is switched off before any frame could finish its loading. It has to count as ready
  // all the same, or whoever waits for it would wait without end.
  view->GetObject().SetActive(false);
  EXPECT_TRUE(view->IsReady());
}

TEST_F(ItemInfoTest, ACountdownWarnsAndEnds) {
  const auto view =
      Show<BacktimeRowViewDynamic>("<InfoTime at='center' width='300' warnColor='#f00' idleColor='#0f0'/>");
  const auto time = [&] { return view->GetObject().AllBelow<Text>().back(); };
  // Five seconds are left and the warning begins at three. After one frame the idle colour is
  // seen; 3.1 seconds later about 1.9 remain, so the text and the colour have changed; three more
  // seconds pass zero and the closing text appears.
  view->SetData(Make<BackTimeRow>("Left", Make<BackTime>(5.f), 3.f));
  app.test.StepFrame();
  const std::string first = time()->GetText();
  const Color idle = time()->GetColor();
  app.test.Advance(3.1f);
  EXPECT_NE(time()->GetText(), first);
  EXPECT_NE(time()->GetColor(), idle);
  app.test.Advance(3);
  EXPECT_EQ(time()->GetText(), "Time is up");
}

TEST_F(ItemInfoTest, AModifierTellsItsLines) {
  const auto dic = std::make_shared<protocol::dic::ModifierDic>();
  auto& text = *dic->add_messages();
  text.set_content_string_id(protocol::dic::ModifierDic::DESCRIPTION);
  // The message is a small template: the bar turns into a colon and a space, the name in brackets
  // into the modifier's bonus, and the hash into a line break. With a bonus of 10 marked as a
  // percentage this reads "Damage: 10%" and then "of fire".
  text.set_message("Damage|$(DAMAGE_SKILL)$#of fire");
  ModifierData modifier(dic, std::make_shared<protocol::SpellModifierInfo>());
  // The skills are emptied first so that the bonus added next is the only one that the placeholder
  // can find.
  modifier.UserSkills = {};
  modifier.UserSkills.AddSkill(
      {static_cast<int32_t>(UserSkillsIndexes::DAMAGE_SKILL), protocol::PackSkillBonus({10, true})});
  const auto view = Show<ModifierRowView>("<InfoModifier at='center' width='300'/>");
  view->SetData(ModifierRow::Create(modifier, {}));
  EXPECT_EQ(view->GetObject().AllBelow<Text>().back()->GetText(), "Damage: 10%\nof fire");
}

TEST_F(ItemInfoTest, TheGroundTellsTheFirstPlaces) {
  const auto view = Show<RatingBackground>(
      "<RatingBackground at='center' availBackgroundSprites='a|b|c' "
      "availBackgoundSpriteForLoggedUser='me'/>");
  // The three grounds belong to places 1, 2 and so on, and the last also serves places beyond the
  // list and place 0, which is no place at all. The player's own ground is used only beyond the
  // list: at place 2 he still gets "b", at place 7 "me", and at place 0 "c".
  const struct {
    int32_t place;
    bool itsMe;
    const char* look;
  } CASES[] = {{2, true, "b"},  {7, true, "me"}, {0, true, "c"},
               {7, false, "c"}, {0, false, "c"}, {1, false, "a"}};
  for (const auto& [place, itsMe, look] : CASES) {
    view->Show(place, itsMe);
    EXPECT_EQ(view->GetRect().Style().look, look) << place << itsMe;
  }
}

TEST_F(ItemInfoTest, ASkillWithoutAPlayerIsHisOwn) {
  const auto view =
      CopyOf(Templates::Get().Find<SkillToolTipInUserInfoView>(SkillToolTipInUserInfoView::TOOL_TIP_ID),
             &app.TopLayer());
  const auto dic = DictExt::GetUserSkillDic(tables->D(), 6);
  // No player is passed, so the whole 1284 counts as the skill's own value: the total and the
  // natural part are equal and the line between them stays empty.
  view->SetData({.SkillDic = dic, .SkillData = SkillData{6, 1284}});
  std::vector<std::string> texts;
  for (const auto& text : view->GetObject().AllBelow<Text>()) {
    texts.push_back(text->GetText());
  }
  EXPECT_THAT(texts, ElementsAre("Damage", "In all: 1\u00a0284", "", "By nature: 1\u00a0284"));
  // The skill's dictionary entry is not enough. Without a value the tooltip refuses the data by
  // throwing instead of showing a zero.
  EXPECT_THROW(view->SetData({.SkillDic = dic}), std::invalid_argument);
}

}  // namespace

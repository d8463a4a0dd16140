/*
 * Builds the fight's panels from a template, without a server, and feeds them fighters, spells and
 * skills written as short texts. A test changes the data first and then calls the view's update
 * method, since the views tested here don't redraw by themselves when the data changes. Bars,
 * flashes and the pet's health follow with time, so the engine is advanced before they are read.
 * Taps go through a simulated finger, which also proves that the right things can be pressed. The
 * last tests cover the figure that shows a spell's reach on the field.
 */
#include <gmock/gmock.h>

#include "combat/core/CombatDependencies.h"
#include "combat/field/GameFieldComponent.h"
#include "combat/panels/CombatPlayerView.h"
#include "combat/panels/InfoButtonView.h"
#include "combat/panels/LongEffect.h"
#include "combat/panels/PetView.h"
#include "combat/panels/SkillsInfo.h"
#include "combat/panels/SkillsInfoVisibilityHandler.h"
#include "combat/panels/SpellFieldFigure.h"
#include "combat/panels/SpellsDisplay.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "data/tables/DictExt.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"
#include "engine/testing/Finger.h"
#include "engine/testing/TestEngine.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCombat.pb.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/protocol/Read.h"

namespace {

using testing::ElementsAre;

/// The panels of a fight whose fighters are made by the test.
struct PanelsTest : testing::Test {
  PanelsTest() {
    // The dictionaries and the dependencies must be in place before a player is made, as NewPlayer
    // hands both on.
    game->Add<IDictProvider>(dicts);
    dependencies->Game = game;
    dependencies->DictProvider = dicts;
    dependencies->CombatSpellFactory = Make<CombatSpellDataFactoryOf<>>();
    panels = Templates::Get().Parse("<Canvas><FightPanels/></Canvas>")->Copy(&World::Get().Root());
    // The panels are told apart by their order in the template alone: the first player view is the
    // left one, and the second spells display holds the elixirs.
    left = panels->AllBelow<CombatPlayerView>()[0];
    spells = panels->AllBelow<SpellsDisplay>()[0];
    elixirs = panels->AllBelow<SpellsDisplay>()[1];
  }
  // The running game is kept in a global place and would otherwise leak into the next test.
  ~PanelsTest() override { Game::SetInstance({}); }

  /// On the side 1, like who plays.
  Ref<CombatPlayer> NewPlayer(const std::string& skills, const std::string& more = "") {
    // What is passed as more follows the defaults, so it can add spells or override a default: the
    // legend's test replaces apr_id 1 by 5 in this way.
    const auto info = Read<protocol::combat::PlayerInfo>(
        "user_info { user_id: 7 nick: 'Wren' apr_id: 1 } user_side: 1 " + SkillsOf(skills) + more);
    const auto user = UserData::Create(Shared<protocol::UserInfo>(info, info->mutable_user_info()), *dicts);
    protocol::ResourceSet money;
    // Gives the user a known balance, without which a spell can't be cast.
    money.set_money_game(40);
    user->SetMoney(money);
    dependencies->LoggedUser = user;
    const auto player = Make<CombatPlayer>(info, user, dependencies);
    player->LoggedUserSide = 1;
    return player;
  }
  /// "3:90 9:7/12" sets skill 3 to 90, and 9 to 7 with 12 %.
  static std::string SkillsOf(const std::string& text) {
    std::map<int, std::pair<int, int>> values;
    std::istringstream stream(text);
    for (std::string part; stream >> part;) {
      // Without the part after the slash, sscanf fills only the first two numbers and the
      // percentage stays 0.
      int id = 0;
      std::pair<int, int> value;
      std::sscanf(part.c_str(), "%d:%d/%d", &id, &value.first, &value.second);
      values[id] = value;
    }
    std::string list;
    // The position in the list is the skill, so all 18 are written out and those not named read 0.
    // For "3:90" the fourth entry gets 90. An id of 18 or more would be dropped without a word.
    for (int id = 0; id < 18; ++id) {
      list += "user_skills { absolute_value: " + std::to_string(values[id].first) +
              " relative_value: " + std::to_string(values[id].second) + " } ";
    }
    return list;
  }
  void Change(CombatPlayer& player, const std::string& skills) {
    // Replaces the whole set: a skill that is not named in the text falls to 0 instead of keeping
    // its value.
    player.SetPlayerSkills(Read<protocol::combat::PlayerInfo>(SkillsOf(skills))->user_skills());
  }
  /// What can be read below an object, from its first child to its last.
  static std::vector<std::string> TextsOf(const SceneObject& object) {
    std::vector<std::string> texts;
    for (const auto& text : object.AllBelow<Text>()) {
      texts.push_back(text->GetText());
    }
    return texts;
  }

  TestEngine test;
  Finger finger{test};
  // The skill_id here is one more than the position used in the skill texts, so position 5 is
  // "Damage", 8 is "Armour" and 9 is "Luck". The last two cells of spell 2 lie out of reach on
  // purpose.
  Ref<GivenDicts> dicts = Make<GivenDicts>(R"(
      aprs { apr_id: 1 } aprs { apr_id: 5 hides_skills: true }
      user_skills { skill_id: 4 messages { content_string_id: 114 message: "Left: $(value)$" } }
      user_skills { skill_id: 6 messages { content_string_id: 6 message: "Damage" } }
      user_skills { skill_id: 9 messages { content_string_id: 6 message: "Armour" } }
      user_skills { skill_id: 10 messages { content_string_id: 6 message: "Luck" } }
      effects { effect_id: 1 } effects { effect_id: 2 } effects { effect_id: 3 } effects { effect_id: 4 }
      artikuls { artikul_id: 30 art_skills: [ 3, 3 ] }
      spells { spell_id: 1 type: 1 } spells { spell_id: 2 type: 2 template: [ {}, { x: 1 }, { x: 6 }, { y: -9 } ] })");
  Ref<SmallGame> game = SmallGame::Run();
  Ref<CombatDependencies> dependencies = Make<CombatDependencies>();
  Ref<SceneObject> panels;
  Ref<CombatPlayerView> left;
  Ref<SpellsDisplay> spells;
  Ref<SpellsDisplay> elixirs;
};

TEST_F(PanelsTest, BarsFollowTheFighter) {
  const auto player = NewPlayer("1:20000 3:12345");
  left->Init(player, {}, dicts->D());
  const auto bars = left->GetObject().AllBelow<ProgressBarWithText>();
  // A round 20000 is shortened, while 12345 is written out with a no-break space between the
  // thousands.
  EXPECT_EQ(bars[0]->Text(), "12\u00a0345/20K");
  // The text is right at once, but the bar needs its time to reach 12345 / 20000 = 0.61725.
  test.Advance(1.1);
  EXPECT_FLOAT_EQ(bars[0]->Value(), 0.61725f);
  // Without any mana the bar is empty, not broken.
  EXPECT_EQ(bars[1]->Text(), "0/0");
  EXPECT_EQ(bars[1]->Value(), 0);

  // Both values change in the data, but each bar moves only when its own skill is updated: first
  // 5000 / 20000, later 25 / 100. Until then the mana bar stays at 0.
  Change(*player, "1:20000 3:5000 2:100 4:25");
  left->UpdateUserSkill(UserSkillsIndexes::CURRENT_HEALTH_SKILL);
  test.Advance(1.1);
  EXPECT_FLOAT_EQ(bars[0]->Value(), 0.25f);
  EXPECT_EQ(bars[1]->Value(), 0);
  left->UpdateUserSkill(UserSkillsIndexes::CURRENT_MANA_SKILL);
  test.Advance(1.1);
  EXPECT_FLOAT_EQ(bars[1]->Value(), 0.25f);
}

TEST_F(PanelsTest, EffectsStandInTheirOrderHoweverManyThereWere) {
  const auto player = NewPlayer("");
  left->Init(player, {}, dicts->D());
  const auto show = [&](const std::vector<uint32_t>& turns) {
    player->CurrentLongEffects.clear();
    // Within this loop left is a number of turns and hides the view of the same name, which is
    // meant again after it.
    for (const uint32_t left : turns) {
      const auto effect = Make<EffectData>(DictExt::GetEffect(dicts->D(), 1),
                                           Read<protocol::dic::EffectLevelDic>("effect_skills: [ 0, 0, 1 ]"));
      effect->LeftTurns = left;
      player->CurrentLongEffects.push_back(effect);
    }
    left->UpdateLongEffects();
    std::vector<std::string> shown;
    for (const auto& icon : left->GetObject().AllBelow<LongEffect>()) {
      const auto texts = TextsOf(icon->GetObject());
      // The last text of an icon is its number of turns. An icon without any text is noted as an
      // empty string, so that it still counts in the order.
      shown.push_back(texts.empty() ? "" : texts.back());
    }
    return shown;
  };
  // The number of effects goes up and down between the calls, so icons left from a longer list
  // would show up as extra entries.
  EXPECT_THAT(show({1, 2, 3}), ElementsAre("1", "2", "3"));
  EXPECT_THAT(show({4}), ElementsAre("4"));
  EXPECT_THAT(show({5, 6, 7, 8}), ElementsAre("5", "6", "7", "8"));
  // An effect with 0 turns left shows no number, and none may remain from what stood in this place
  // before.
  EXPECT_THAT(show({0, 9}), ElementsAre("", "9")) << "without the number of one before it";
  EXPECT_TRUE(show({}).empty());
}

TEST_F(PanelsTest, SkillsOpenByThePortraitAndCloseTogether) {
  const auto player = NewPlayer("3:90 5:120 8:30/5 9:7/12");
  for (const auto& view : panels->AllBelow<CombatPlayerView>()) {
    view->Init(player, {}, dicts->D());
  }
  std::vector<bool> told;
  panels->GetBelow<SkillsInfoVisibilityHandler>()->SkillVisibleChangedEvent +=
      [&](bool isVisible) { told.push_back(isVisible); };
  test.Advance(0.1);
  finger.Tap(*left->GetObject().GetBelow<InfoButtonView>());
  // One tap on the left portrait opens the skills of both fighters.
  const auto open = panels->AllBelow<SkillsInfo>();
  ASSERT_EQ(open.size(), 2u);
  const auto rows = [&] {
    std::vector<std::string> texts;
    for (const auto& row : open[0]->GetObject().AllBelow<CombatSkillItemRenderer>()) {
      const auto parts = TextsOf(row->GetObject());
      texts.push_back(parts[0] + " " + parts[1]);
    }
    return texts;
  };
  // Only luck, rage and block tell their percentage.
  EXPECT_THAT(rows(), ElementsAre("Damage: 120", "Armour: 30", "Luck: 7(12%)"));
  Change(*player, "3:90 9:8/14");
  // UNKNOWN names no single skill and makes the view read them all again. Damage and armour are 0
  // now, so their rows go.
  left->UpdateUserSkill(UserSkillsIndexes::UNKNOWN);
  EXPECT_THAT(rows(), ElementsAre("Luck: 8(14%)"));
  Change(*player, "3:90 5:3 9:8/14");
  left->UpdateUserSkill(UserSkillsIndexes::UNKNOWN);
  // The row that comes back takes its old place before luck, not the end of the list.
  EXPECT_THAT(rows(), ElementsAre("Damage: 3", "Luck: 8(14%)"));

  test.Advance(0.1);
  finger.Tap(open[1]->CloseButton());
  EXPECT_TRUE(panels->AllBelow<SkillsInfo>().empty());
  // Closing either window closes both, and listeners are told once for each change, not once per
  // window.
  EXPECT_THAT(told, ElementsAre(true, false));
}

TEST_F(PanelsTest, ALegendHidesItsSkillsFromTheOtherSide) {
  const auto player = NewPlayer("5:1200", "user_info { apr_id: 5 }");
  left->Init(player, {}, dicts->D());
  panels->GetBelow<SkillsInfoVisibilityHandler>()->OpenAll();
  const auto info = left->GetObject().GetBelow<SkillsInfo>();
  // The player stands on side 1 like the one who looks, so the skills are shown even though the
  // apr hides them.
  EXPECT_FALSE(info->TryShowLegendStub());
  // Now the viewer belongs to the other side: the stub is shown and no rows remain below it.
  player->LoggedUserSide = 2;
  EXPECT_TRUE(info->TryShowLegendStub());
  EXPECT_TRUE(info->GetObject().AllBelow<CombatSkillItemRenderer>().empty());
}

TEST_F(PanelsTest, OnlyASpellThatCanBeCastIsPressed) {
  // Mana is 19. The spells take 20 and 5, so only the second can be cast.
  const auto player = NewPlayer("2:100 4:19", R"(
      spells { spell_key { spell_id: 1 } level: 1 skills: [20] } spells { spell_key { spell_id: 2 } level: 1 skills: [5] })");
  // One place more than there are spells, to see what becomes of an empty one.
  spells->SetCount(3);
  std::vector<uint32_t> pressed;
  for (const auto& spell : player->Spells()) {
    spell->Enabled = true;
    const auto button = spells->GetNexButton();
    button->SetData(spell);
    button->OnClickEvent += [&](const Ref<CombatSpellData>& data) { pressed.push_back(data->Id()); };
  }
  const auto buttons = spells->GetObject().AllBelow<CombatSpellButton>();
  // The empty place isn't seen.
  ASSERT_EQ(buttons.size(), 2u);
  test.Advance(0.1);
  finger.Tap(*buttons[0]);
  finger.Tap(*buttons[1]);
  EXPECT_THAT(pressed, ElementsAre(2));

  // 20 mana is exactly enough for the first spell, but the button keeps its old state until it is
  // told to update.
  Change(*player, "2:100 4:20");
  buttons[0]->UpdateEnabled();
  finger.Tap(*buttons[0]);
  EXPECT_THAT(pressed, ElementsAre(2, 1));
  player->Spells()[0]->SetCooldown(2);
  buttons[0]->UpdateEnabled();
  buttons[0]->UpdateCooldown();
  // Taps the cooldown's number, which lies on the button, and this must not press the spell.
  finger.Tap("2");
  EXPECT_THAT(pressed, ElementsAre(2, 1));

  // Takes the third and last place. After it there is no button to hand out until Reset has
  // emptied them all.
  spells->GetNexButton()->SetData(player->Spells()[0]);
  EXPECT_FALSE(spells->GetNexButton());
  spells->Reset();
  EXPECT_TRUE(spells->GetObject().AllBelow<CombatSpellButton>().empty());
  EXPECT_TRUE(spells->GetNexButton());
}

TEST_F(PanelsTest, AnElixirGoesWithItsLastUse) {
  const auto player =
      NewPlayer("", "spells { spell_key { spell_id: 1 artikul_id: 30 } level: 1 cast_count: 2 }");
  elixirs->SetCount(2);
  const auto spell = player->Spells()[0];
  const auto button = elixirs->GetNexButton();
  button->SetData(spell);
  EXPECT_TRUE(Finger::FindText("2"));
  // The button doesn't watch the count, so each change is followed by an update.
  spell->Count = 1;
  button->UpdateCount();
  EXPECT_TRUE(Finger::FindText("1"));
  spell->Count = 0;
  button->UpdateCount();
  // At 0 the whole button is switched off instead of showing a 0.
  EXPECT_FALSE(button->GetObject().IsActive());
}

TEST_F(PanelsTest, AFlashRunsOnceAtATime) {
  const auto player = NewPlayer("", "spells { spell_key { spell_id: 1 } level: 1 }");
  spells->SetCount(1);
  const auto spell = player->Spells()[0];
  const auto button = spells->GetNexButton();
  button->SetData(spell);
  // The flash is the last image below the button, and its alpha tells how far it has got.
  const auto brightness = [&] { return button->GetObject().AllBelow<Image>().back()->Alpha(); };
  spell->UseFlag = true;
  button->UpdateStrobe();
  test.Advance(0.3);
  EXPECT_GT(brightness(), 0.8f);
  // A second reason to flash comes up while the first flash is still bright. The flag is used up,
  // but the flash goes on from where it is and doesn't start again.
  spell->StrodeFlag = true;
  button->UpdateStrobe();
  EXPECT_FALSE(spell->StrodeFlag);
  EXPECT_GT(brightness(), 0.8f);
  test.Advance(1);
  // 1.3 s after its start the flash is over, and the second request has not been kept for later.
  EXPECT_EQ(brightness(), 0);
}

TEST_F(PanelsTest, APetShowsItsHealthAfterAWhile) {
  // Position 0 is the pet's health and 14 the most it can have.
  const auto player = NewPlayer("0:1500 14:3000");
  const auto artifact =
      ArtifactData::Create(Read<protocol::ArtifactInfo>("artikul_id: 30"), player->User(), *dicts);
  // The pet's object is switched off at first, so the search has to include inactive objects.
  const auto pet = left->GetObject().GetBelow<AbstractPetView>(true);
  pet->SetVisible(true);
  EXPECT_TRUE(pet->GetObject().IsActive());
  // One without any health must not end the set-up of the fight.
  pet->SetData(Make<PetData>(artifact, NewPlayer("")));
  pet->SetData(Make<PetData>(artifact, player));
  const auto bar = pet->GetObject().GetBelow<ProgressBarWithText>();
  EXPECT_EQ(bar->Text(), "1.5K");
  Change(*player, "0:0 14:3000");
  // The argument is a wait in seconds: at 1.4 the pet still counts as alive, and at 1.6 the new
  // health of 0 has arrived.
  pet->UpdateHealth(1.5f);
  test.Advance(1.4);
  EXPECT_FALSE(pet->IsDead());
  test.Advance(0.2);
  EXPECT_TRUE(pet->IsDead());
  EXPECT_EQ(bar->Text(), "0");
}

TEST_F(PanelsTest, TheAimShowsWhatASpellReaches) {
  const auto player = NewPlayer("", "spells { spell_key { spell_id: 2 } level: 1 }");
  const auto figure = Templates::Get()
                          .Parse("<Object><SpellFieldFigure/></Object>")
                          ->Copy(&World::Get().Root())
                          ->GetBelow<SpellFieldFigure>();
  figure->SetSpell(player->Spells()[0]);
  std::vector<float> places;
  for (const auto& cell : figure->GetObject().AllBelow<SpriteRenderer>()) {
    places.push_back(cell->GetObject().LocalPosition().x);
  }
  // Cells beyond the reach of any spell are a slip in the data.
  EXPECT_THAT(places, ElementsAre(0, 88));
  // Without a spell the figure must lose its cells, or the old aim would stay on the field.
  figure->SetSpell({});
  EXPECT_TRUE(figure->GetObject().AllBelow<SpriteRenderer>().empty());
}

TEST_F(PanelsTest, LettingGoOverTheFieldCastsASpell) {
  const auto player = NewPlayer("", "spells { spell_key { spell_id: 2 } level: 1 }");
  const auto camera = SceneObject::New("Camera")->Add<Camera>();
  // The middle of six columns and rows, as (0 + 5) / 2 * 88 = 220.
  camera->GetObject().SetLocalPosition({220, 220, -1000});
  const auto field =
      CopyOf(Templates::Get().Find<GameFieldComponent>("Templates/Fights/Field"), &World::Get().MainScene());
  GameFieldGamesData size;
  size.XSize = 6;
  size.YSize = 6;
  field->InitField(size, Make<UserSettings>(), 0.1f);
  auto& figure = field->SpellFieldFigure();
  int casts = 0;
  figure.OnPointerUp += [&] { ++casts; };
  field->SetEnableFollowFieldEffectFigureOnPointer(true);
  figure.SetSpell(player->Spells()[0]);
  // Turns a column and a row into the point on the screen where the camera shows that cell.
  const auto point = [&](float column, float row) { return camera->ToScreen({88 * column, 88 * row, 0}); };
  finger.Press(point(1, 2));
  finger.MoveTo(point(4, 1));
  // Pressing and moving only aim; the cast belongs to letting go.
  EXPECT_EQ(casts, 0);
  // The figure snaps to the cell under the finger, column 4 and row 1, not to the one where the
  // press began.
  EXPECT_EQ(figure.GetObject().LocalPosition(), (Vector3{4 * 88, 88, 0}));
  finger.Release();
  EXPECT_EQ(casts, 1);

  field->SetEnableFollowFieldEffectFigureOnPointer(false);
  figure.SetSpell({});
  finger.Tap(point(4, 1));
  // With following switched off and no spell set, a tap on the same cell casts nothing.
  EXPECT_EQ(casts, 1);
}

}  // namespace

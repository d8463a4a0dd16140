/*
 * Checks how a marked-up text becomes placed letters, strokes and sprites, and how the finished
 * layout answers about its size, lines, links and caret places. A test builds a TextLayout from
 * words and a style, gives it a box where the box matters, and reads back what was laid out.
 * Offsets into the plain text count bytes of UTF-8, and heights grow upwards. Complaints about
 * fonts and sprites land in the log of the test engine, which tests clear before they count the
 * next ones.
 */
#include <gtest/gtest.h>

#include "engine/draw/CairoBitmap.h"
#include "engine/draw/Fonts.h"
#include "engine/draw/PlacedText.h"
#include "engine/draw/TextLayout.h"
#include "engine/draw/TextSprites.h"
#include "engine/testing/TestEngine.h"
#include "engine/text/EscapeMarkup.h"

namespace {

// GoogleTest makes a new fixture for each test, so every test body starts with a TestEngine of its
// own.
class TextLayoutTest : public testing::Test {
 protected:
  TestEngine test;
};

TEST_F(TextLayoutTest, TagsAreReadAndTheRestStandsAsWritten) {
  // Known and unknown tags vanish, stray or crossed closing tags do no harm, and a "<" that begins
  // no whole tag stays a letter. The byte ff is not valid UTF-8 and comes out as U+FFFD, the bytes
  // ef bf bd. The space behind "\xff" is needed: "b" is a hex digit too and would become part of
  // the escape.
  const std::pair<const char*, const char*> cases[] = {
      {"<b>Bold</b> <i>and</i> <u>under</u> <s>gone</s>", "Bold and under gone"},
      {"one<br>two<br/>three", "one\ntwo\nthree"},
      {"<color=#FF0000>red</color><color=\"gold\">gold</color>", "redgold"},
      {"<size=24>large<line-height=150%>", "large"},
      {"a < b, 1<2, <3 and <", "a < b, 1<2, <3 and <"},
      {"<b>crossed <i>tags</b> end</i></size>", "crossed tags end"},
      {"an <unknown x=1>unknown</unknown> one", "an unknown one"},
      {"never closed <b", "never closed <b"},
      {"broken \xff byte", "broken \xef\xbf\xbd byte"},
  };
  for (const auto& [text, plain] : cases) {
    EXPECT_EQ(TextLayout(text, {}).PlainText(), plain);
  }
  EXPECT_EQ(TextLayout("<b>as it is</b>", {.isRich = false}).PlainText(), "<b>as it is</b>");
  // The escaped words stand between real bold tags, so the markup is being read while they have to
  // come back unchanged, even where they look like tags or entities.
  for (const char* words : {"<b>x</b>", "</color>", "<lt/>", "&lt; <size=900>", "<<b>>"}) {
    EXPECT_EQ(TextLayout("<b>" + EscapeMarkup(words) + "</b>", {}).PlainText(), words);
  }
}

TEST_F(TextLayoutTest, TagsChangeHowLettersLook) {
  const auto size = [](const char* text) { return TextLayout(text, {.size = 20}).PreferredSize(); };
  EXPECT_GT(size("<b>wide</b>").x, size("wide").x);
  // 40 is twice the base size of 20, so the height doubles, with 2 left over for rounding.
  EXPECT_NEAR(size("<size=40>high</size>").y, 2 * size("high").y, 2);
  EXPECT_EQ(size("<size=40><size=10>low</size></size>"), size("<size=10>low")) << "the inner one counts";
  EXPECT_NEAR(size("<line-height=200%>high").y, 2 * size("high").y, 2);
  // Without a percent sign the number is the line height itself and not a share of the usual one.
  EXPECT_NEAR(size("<line-height=30>high").y, 30, 1);
  // The inner colour has five digits, yet its closing tag still belongs to it: d goes back to the
  // red of the outer tag, and e has no colour of its own.
  const TextLayout text("a<color=#f00>b<color=#00f80>c</color>d</color>e", {});
  const auto& letters = text.Placed().letters;
  ASSERT_EQ(letters.size(), 5u);
  EXPECT_FALSE(letters[0].hasColor);
  EXPECT_EQ(letters[1].color, (Color{1, 0, 0, 1}));
  EXPECT_EQ(letters[3].color, (Color{1, 0, 0, 1}));
  EXPECT_FALSE(letters[4].hasColor);
}

TEST_F(TextLayoutTest, WrapsInItsBoxAndNeverInWhatItAskedFor) {
  const char* words = "The great tree bears fruit even while you are away";
  TextLayout text(words, {.size = 17, .wraps = true});
  EXPECT_EQ(text.LineCount(), 1);
  // No box has been set yet, so this is the size of the whole text on one line. The same size
  // given back as a box must not wrap through rounding.
  const Vector2 needed = text.PreferredSize();
  text.SetBox(needed);
  EXPECT_EQ(text.LineCount(), 1);
  // A third of the width needs at least three lines. The height of 0 cuts nothing off, as isCut
  // isn't set.
  text.SetBox({needed.x / 3, 0});
  EXPECT_GE(text.LineCount(), 3);
  EXPECT_LE(text.PreferredSize().x, needed.x / 3 + 1);
  EXPECT_NEAR(text.PreferredSize().y, needed.y * static_cast<float>(text.LineCount()), 4);
  // SizeAt answers for another width but leaves the box alone, so the lines counted next are still
  // those of the narrow box.
  EXPECT_EQ(text.SizeAt(needed.x), needed) << "asking changes nothing";
  EXPECT_GE(text.LineCount(), 3);
}

TEST_F(TextLayoutTest, StandsWhereItsAlignmentSays) {
  struct Case {
    const char* text;
    TextAlign align;
    VerticalAlign vertical;
    float x, y;  // of the middle, as shares of the box
  };
  // A y of 1 is the top. The Hebrew word is set to LEFT but expected at x 1: in a text that runs
  // from right to left, LEFT means the side where reading starts.
  const Case cases[] = {
      {"Isle", TextAlign::LEFT, VerticalAlign::TOP, 0, 1},
      {"Isle", TextAlign::CENTER, VerticalAlign::MIDDLE, 0.5f, 0.5f},
      {"Isle", TextAlign::RIGHT, VerticalAlign::BOTTOM, 1, 0},
      {"שלום", TextAlign::LEFT, VerticalAlign::TOP, 1, 1},
  };
  for (const bool wraps : {false, true}) {
    for (const Case& one : cases) {
      TextLayout text(one.text, {.align = one.align, .verticalAlign = one.vertical, .wraps = wraps});
      text.SetBox({300, 200});
      const Vector2 middle = text.Bounds().Center();
      // At an edge the middle of the word is half its width away from that edge, hence 20. In the
      // centre only 20 - 15 = 5 is allowed.
      EXPECT_NEAR(middle.x, 300 * one.x, 20 + (one.x == 0.5f ? -15 : 0)) << one.text << wraps;
      EXPECT_NEAR(middle.y, 200 * one.y, 15) << one.text << wraps;
    }
  }
}

TEST_F(TextLayoutTest, WhatIsTooLongIsCutOff) {
  TextLayout line("A very long name of a very old clan", {.isCut = true});
  line.SetBox({100, 30});
  EXPECT_EQ(line.LineCount(), 1);
  EXPECT_LE(line.Bounds().Right(), 101);
  // With wrapping it is the height that limits: 45 has room for two lines, and the rest of the
  // words is dropped.
  TextLayout lines("A very long name of a very old clan that once lived here",
                   {.wraps = true, .isCut = true});
  lines.SetBox({100, 45});
  EXPECT_EQ(lines.LineCount(), 2);
  EXPECT_GE(lines.Bounds().y, -1);
}

TEST_F(TextLayoutTest, FindsLinksAndPlacesByPoint) {
  TextLayout text("To <link=\"user 7\">Marisol</link>: привет", {.size = 20});
  text.SetBox({400, 40});
  // Gives a point just inside the first letter of the word: 3 to the right of its caret and at
  // half the caret's height.
  const auto at = [&](const char* word) {
    const Rect caret = text.CaretAt(text.PlainText().find(word));
    return Vector2{caret.x + 3, caret.Center().y};
  };
  const std::string* link = text.LinkAt(at("sol"));
  ASSERT_TRUE(link);
  EXPECT_EQ(*link, "user 7");
  EXPECT_FALSE(text.LinkAt(at("To")));
  EXPECT_FALSE(text.LinkAt(at(": ")));
  EXPECT_FALSE(text.LinkAt({390, 30})) << "beside the text";
  // In "To Marisol: привет" the Cyrillic letters start at byte 12 and take two bytes each, so
  // "вет" is found at 18 and the text ends at 24. A point far to the right gives 24, and byte 19,
  // in the middle of a letter, has the caret of 18.
  const size_t place = text.PlainText().find("вет");
  EXPECT_EQ(text.PlaceAt({text.CaretAt(place).x + 1, 30}), place);
  EXPECT_EQ(text.PlaceAt({390, 30}), text.PlainText().size());
  EXPECT_EQ(text.CaretAt(place + 1), text.CaretAt(place)) << "inside a letter of two bytes";
}

TEST_F(TextLayoutTest, SpritesTakeRoomAndMayBeReplaced) {
  // The sets share the sprite name and differ only in width, so the width of the text tells which
  // set was used.
  const auto makeSet = [](float width) {
    auto set = Make<SpriteAtlas>();
    set->Add(Make<Sprite>("smile", Texture::New(static_cast<int>(width), 10)));
    return set;
  };
  TextSprites::Get().SetFallbacks({makeSet(10)});
  const TextLayout text("a<size=24><sprite name=\"smile\"/></size>", {});
  const float narrow = text.PreferredSize().x;
  ASSERT_EQ(text.Placed().sprites.size(), 1u);
  EXPECT_GT(text.Placed().sprites[0].rect.height, 20);
  // The set is changed after the layout was measured, so the layout has to notice it and measure
  // again.
  TextSprites::Get().SetDefault(makeSet(20));
  EXPECT_GT(text.PreferredSize().x, narrow + 20) << "the default set counts first";

  test.log.clear();
  // An unknown sprite takes no letter's place: a and b remain, and the log gets one line.
  EXPECT_EQ(TextLayout("a<sprite name=nobody/>b", {}).Placed().letters.size(), 2u);
  EXPECT_EQ(test.log.size(), 1u);
}

TEST_F(TextLayoutTest, AKnownTextIsLaidOutForItsNewPlace) {
  const std::string words = "The isle beyond the seventh cloud";
  const TextLayout first(words, {});
  const Vector2 whole = first.PreferredSize();
  const size_t letters = first.Placed().letters.size();
  {
    // This layout drops letters of the same words and is gone before the next one is made. Nothing
    // of its box or its cut may show up there.
    TextLayout cut(words, {.wraps = true, .isCut = true});
    cut.SetBox({60, 40});
    EXPECT_LT(cut.Placed().letters.size(), letters);
  }
  const TextLayout again(words, {});
  EXPECT_EQ(again.Placed().letters.size(), letters);
  EXPECT_EQ(again.LineCount(), 1);
  EXPECT_EQ(again.PreferredSize(), whole);
  EXPECT_GT(TextLayout(words, {.size = 30}).PreferredSize().x, whole.x * 1.9f);
}

TEST_F(TextLayoutTest, PlayersOfAllCountriesCanRead) {
  for (const char* words : {"Ёлка", "Žluťoučký", "Ελλάδα", "仙境与魔法", "魔法の島", "마법의 섬",
                            "جزيرة السحر", "אי הקסם", "เกาะวิเศษ", "द्वीप", "🐉"}) {
    // Strokes stand in for signs that no font has a letter for, so an empty list means that the
    // fonts cover the words.
    EXPECT_TRUE(TextLayout(words, {}).Placed().strokes.empty()) << words << " has a sign without a letter";
  }
}

// Else threads that draw letters would make and give up fonts of their own, on which Cairo may break off.
TEST_F(TextLayoutTest, LettersAreDrawnFromTheFontThatIsHeld) {
  for (const PangoFontDescription* description : {Fonts::Find("Manrope SemiBold"), Fonts::Emoji(20)}) {
    PangoFont* const font = pango_context_load_font(Fonts::Context(), description);
    cairo_scaled_font_t* const held = Fonts::Scaled(font, 1.5f);
    const CairoBitmap canvas(8, 8);
    cairo_set_scaled_font(canvas.Context(), held);
    // Compares pointers: a font that only looks the same but was made anew would fail here.
    EXPECT_EQ(cairo_get_scaled_font(canvas.Context()), held);
    // Pango hands over a reference with the loaded font, and it has to be given back.
    g_object_unref(font);
  }
}

TEST_F(TextLayoutTest, AMissingFontIsTold) {
  // A font that isn't found is replaced, so the text still has a width, and the log names the font
  // once.
  EXPECT_GT(TextLayout("still seen", {.font = "No Such Font Bold"}).PreferredSize().x, 0);
  ASSERT_EQ(test.log.size(), 1u);
  EXPECT_EQ(test.log[0].text, "The font No Such Font Bold isn't installed");
  test.log.clear();
  for (const char* font : {"body", "strong", "display"}) {
    TextLayout("a", {.font = font}).PreferredSize();
  }
  EXPECT_TRUE(test.log.empty()) << "all fonts of the style file are there";
}

}  // namespace

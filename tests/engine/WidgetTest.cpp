/*
 * Drives interface widgets as a player or calling code would and checks what they report. The
 * tests build widgets from templates with Show, act on them through finger or their setters, and
 * read the state back. Many handlers append to the string heard, so comparing it with one literal
 * checks number, order and content of the events at once: a missing, doubled or early event shows
 * up. Tests that change the layout step a frame before they read positions again.
 */
#include <cmath>

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "engine/ui/Scrollbar.h"
#include "engine/ui/Selection.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/CanvasFixture.h"

namespace {

class WidgetTest : public CanvasFixture {
 protected:
  std::string heard;
};

// Both buttons lie at the same place, and the one shown last is on top. If the button that is off
// let the tap through, "behind " would turn up in heard.
TEST_F(WidgetTest, AButtonThatIsOffStillCatchesThePress) {
  const auto behind = Show<Button>("<Button size='100' at='center'/>");
  const auto button = Show<Button>("<Button size='100' at='center'/>");
  behind->ClickedEvent += [&] { heard += "behind "; };
  button->ClickedEvent += [&] { heard += "click "; };
  finger.Tap(*button);
  button->Click();
  button->SetInteractable(false);
  finger.Tap(*button);
  button->Click();
  EXPECT_EQ(heard, "click click ");
  EXPECT_GT(button->GetRect().Effect().grey, 0);

  button->SetInteractable(true);
  // The button's own flag is on again here, so only the group above it can keep it from clicking
  // and turn it grey.
  auto group = canvas->Add<CanvasGroup>();
  group->SetInteractable(false);
  button->Click();
  EXPECT_EQ(heard, "click click ");
  EXPECT_GT(button->GetRect().Effect().grey, 0);
  group->SetInteractable(true);
  // Press and release are split to look at the button in between: it is smaller while held, and
  // brighter once the click has come.
  finger.Press(*button);
  EXPECT_LT(button->GetRect().Effect().scale, 1);
  finger.Release();
  EXPECT_EQ(heard, "click click click ");
  EXPECT_GT(button->GetRect().Effect().light, 1);
}

TEST_F(WidgetTest, TogglesOfAGroupSetAllFlagsBeforeTheFirstEvent) {
  const auto row = Show(R"(<Row at="center" with="ToggleGroup" name="group">
                             <Toggle group="#group" isOn="true"/><Toggle group="#group"/></Row>)");
  const auto first = row->Child(0).Get<Toggle>();
  const auto second = row->Child(1).Get<Toggle>();
  // Writes the event together with the state of both toggles at that moment. "off01" means that
  // the first one reports off while the second is already on, so no handler sees a group with none
  // or two chosen.
  const auto hear = [&](bool isOn) {
    heard += (isOn ? "on" : "off") + std::string(first->IsOn() ? "10 " : second->IsOn() ? "01 " : "00 ");
  };
  first->ChangedEvent += hear;
  second->ChangedEvent += hear;
  finger.Tap(*second);
  EXPECT_EQ(heard, "off01 on01 ");
  // One must stay on.
  finger.Tap(*second);
  // Neither a tap nor code can turn off the only toggle that is on. The silent call below moves
  // the choice to the first one without any event.
  second->SetIsOn(false);
  EXPECT_EQ(heard, "off01 on01 ");
  first->SetIsOnSilently(true);
  EXPECT_EQ(heard, "off01 on01 ");
  EXPECT_EQ(row->Get<ToggleGroup>()->ActiveToggle(), first);
  row->Get<ToggleGroup>()->SetAllowsNone(true);
  // With none allowed, the same kind of tap now turns the last toggle off, and its handler sees
  // "00".
  finger.Tap(*first);
  EXPECT_EQ(heard, "off01 on01 off00 ");
}

// The rows start hidden, so a group has to settle its choice when it is activated. With no toggle
// on, it takes the first.
TEST_F(WidgetTest, AGroupStartsWithOneChoice) {
  const auto group = [&](const char* first) {
    return "<Row with='ToggleGroup' name='group' active='false'><Toggle group='#group' isOn='" +
           std::string(first) + "'/><Toggle group='#group'/></Row>";
  };
  const auto none = Show(group("false"));
  none->SetActive(true);
  engine.StepFrame();
  EXPECT_TRUE(none->Child(0).Get<Toggle>()->IsOn());
  // What code chooses while they are hidden counts more than what the template says.
  for (const int chosen : {0, 1}) {
    const auto row = Show(group("true"));
    row->Child(1).Get<Toggle>()->SetIsOn(true);
    // The first toggle is on by the template already. Turning it off and on again makes it the
    // latest choice, so it wins over the second, which was set before it.
    if (chosen == 0) {
      row->Child(0).Get<Toggle>()->SetIsOn(false);
      row->Child(0).Get<Toggle>()->SetIsOn(true);
    }
    row->SetActive(true);
    engine.StepFrame();
    EXPECT_EQ(row->Child(0).Get<Toggle>()->IsOn(), chosen == 0);
    EXPECT_EQ(row->Child(1).Get<Toggle>()->IsOn(), chosen == 1);
  }
}

// Expected events: 3.4 is rounded to 3, the second 3 changes nothing, 99 is cut to 10, NAN becomes
// 0, and the new minimum lifts that to 2. The silent 5 is not heard.
TEST_F(WidgetTest, ASliderKeepsItsLimits) {
  const auto slider = Show<Slider>("<Slider at='center' width='126' max='10' whole='true'/>");
  slider->ChangedEvent += [&](float value) { heard += std::to_string(static_cast<int>(value)) + " "; };
  slider->SetValue(3.4f);
  slider->SetValue(3);
  slider->SetValue(99);
  slider->SetValue(NAN);
  slider->SetMin(2);
  slider->SetValueSilently(5);
  EXPECT_EQ(heard, "3 10 0 2 ");
  const Vector2 middle = Finger::PointOf(*slider);
  heard.clear();
  // The range is now 2 to 10, so its middle is 6. The press alone moves the value from 5 to 6,
  // which is the first event, and 25 to the right gives 8. The next drag ends far beyond the
  // slider and stops at 10.
  finger.Drag(middle, middle + Vector2{25, 0});
  EXPECT_EQ(slider->Value(), 8);
  finger.Drag(middle, middle + Vector2{250, 0});
  EXPECT_EQ(slider->Value(), 10);
  EXPECT_TRUE(heard.starts_with("6 "));
}

// The handle takes 0.2 of 100, which leaves 80 to move in. A value of 0.75 puts it 60 from its
// starting side, or 80 - 60 = 20 when measured from the opposite one.
TEST_F(WidgetTest, AScrollbarHasFourDirections) {
  const struct {
    ScrollDirection direction;
    Rect handle;
  } CASES[] = {
      {ScrollDirection::LEFT_TO_RIGHT, {60, 0, 20, 100}},
      {ScrollDirection::RIGHT_TO_LEFT, {20, 0, 20, 100}},
      {ScrollDirection::BOTTOM_TO_TOP, {0, 20, 100, 20}},
      {ScrollDirection::TOP_TO_BOTTOM, {0, 60, 100, 20}},
  };
  const auto bar = Show<Scrollbar>("<Scrollbar at='top left' size='100' value='0.75' handleSize='0.2'/>");
  for (const auto& [direction, handle] : CASES) {
    bar->SetDirection(direction);
    engine.StepFrame();
    const Rect place = Place(bar->Handle()->GetObject());
    EXPECT_NEAR(place.x, handle.x, 0.01);
    EXPECT_NEAR(place.y, handle.y, 0.01);
    EXPECT_NEAR(place.width, handle.width, 0.01);
  }
  // The handle follows the finger from where it was touched; a touch elsewhere brings it there.
  finger.Drag({50, 720 - 65.0f}, {50, 720 - 25.0f});
  // Moving up by 40 takes the handle from 60 to 20, and 20 / 80 is 0.25. The tap at 50 then misses
  // the handle, which now spans 20 to 40, and centres it there: 40 / 80 is 0.5.
  EXPECT_NEAR(bar->Value(), 0.25, 0.01);
  finger.Tap({50, 720 - 50.0f});
  EXPECT_NEAR(bar->Value(), 0.5, 0.01);
}

// The first "lost" is typed before the field has the focus and must leave no trace.
TEST_F(WidgetTest, ATextFieldTakesWhatItsOwnerAllows) {
  const auto field = Show<TextField>("<TextField at='center' width='200' hint='nick' characterLimit='6'/>");
  field->ChangedEvent += [&](const std::string& text) { heard += text + "|"; };
  finger.Type("lost");
  finger.Tap(*field);
  EXPECT_TRUE(field->IsFocused());
  // Returning 0 drops the letter, so "dxé" arrives as "dé" in a single event.
  field->ValidateInput = [](const std::string&, size_t, char32_t letter) {
    return letter == 'x' ? 0 : letter;
  };
  finger.Type("dxé");
  finger.PressKey(Key::LEFT);
  // Two units of the six.
  finger.Type("🐉");
  finger.PressKey(Key::BACKSPACE);
  // The caret stands between d and é. Two of the six places are taken, so only "abcd" goes in and
  // the caret ends at 5.
  finger.Type("abcdefg");
  EXPECT_EQ(heard, "dé|d🐉é|dé|dabcdé|");
  EXPECT_EQ(field->Caret(), 5u);
  // The same text again raises no event. The silent call raises none either, but still cuts the
  // text to six letters.
  field->SetText("dabcdé");
  field->SetTextSilently("toolong");
  EXPECT_EQ(field->GetText(), "toolon");
  field->SubmittedEvent += [&](const std::string& text) { heard += "submit " + text; };
  heard.clear();
  finger.PressKey(Key::ENTER);
  // Leaving the field after Enter must not submit a second time.
  finger.Tap(Vector2{5, 5});
  finger.Type("lost");
  EXPECT_EQ(heard, "submit toolon");
  EXPECT_FALSE(field->IsFocused());
}

TEST_F(WidgetTest, ATextFieldThatWasHiddenWaitsForNoMoreLetters) {
  const auto field = Show<TextField>("<TextField at='center' width='100'/>");
  const RectTransform& text = field->GetObject().Child(1).GetRect();
  engine.StepFrame();
  const float begin = text.AnchoredPosition().x;
  finger.Tap(*field);
  finger.Type("Much more than there is room for");
  engine.StepFrame();
  // The text has to be scrolled to the left first, otherwise finding it at its beginning
  // afterwards would prove nothing.
  ASSERT_LT(text.AnchoredPosition().x, begin - 50);
  field->GetObject().SetActive(false);
  field->GetObject().SetActive(true);
  engine.StepFrame();
  EXPECT_FALSE(field->IsFocused());
  EXPECT_FLOAT_EQ(text.AnchoredPosition().x, begin);
}

TEST_F(WidgetTest, APressOnANameMarksItAndTheNextOnePutsTheCaret) {
  const auto field = Show<TextField>("<TextField at='center' width='200' selectsAll='true' value='Lumi'/>");
  finger.Tap(*field);
  finger.Type("Merlin");
  EXPECT_EQ(field->GetText(), "Merlin");
  // The field is 200 wide, so this point is 5 from its left edge. It already has the focus, so the
  // tap marks nothing and puts the caret before the first letter.
  finger.Tap(Finger::PointOf(*field) - Vector2{95, 0});
  finger.Type("X");
  EXPECT_EQ(field->GetText(), "XMerlin");
}

TEST_F(WidgetTest, TypedTextIsCutCopiedAndMarked) {
  const auto field = Show<TextField>("<TextField at='center' width='200' value='one two'/>");
  field->Focus();
  field->SetCaret(3);
  // With the second argument true, End marks everything from the caret at 3 to the end, which is "
  // two" with its space.
  finger.PressKey(Key::END, true);
  Input::Get().PressKey({Key::X, false, true});
  EXPECT_EQ(field->GetText(), "one");
  EXPECT_EQ(engine.device.clipboard, " two");
  Input::Get().PressKey({Key::V, false, true});
  Input::Get().PressKey({Key::V, false, true});
  EXPECT_EQ(field->GetText(), "one two two");
  Input::Get().PressKey({Key::A, false, true});
  finger.Type("<b>");
  EXPECT_EQ(field->GetText(), "<b>");
  // Typed markup is shown as letters and not read as a tag.
  EXPECT_EQ(field->GetBelow<Text>()->Layout().PlainText(), "<b>");
}

TEST_F(WidgetTest, ADropDownOpensAndChooses) {
  const auto field = Show<DropDown>("<DropDown at='center' width='200' options='one|two|three'/>");
  field->ChangedEvent += [&](int index) { heard += std::to_string(index) + " "; };
  finger.Tap(*field);
  ASSERT_TRUE(field->IsOpen());
  // The open list hangs below the canvas and not below the field, so it is looked up from there.
  const auto entries = canvas->Find("Options/Panel/View/Entries");
  finger.Tap(*entries->Child(2).Get<Button>());
  EXPECT_FALSE(field->IsOpen());
  EXPECT_EQ(field->GetBelow<Text>()->GetText(), "three");
  finger.Tap(*field);
  // A tap outside closes the list without choosing, so no event follows.
  finger.Tap(Vector2{5, 5});
  EXPECT_FALSE(field->IsOpen());
  field->SetValue(2);
  // Index 2 no longer exists among two options, so the value drops to 1 and is reported. Setting 2
  // again just before was no change.
  field->SetOptions({"a", "b"});
  EXPECT_EQ(heard, "2 1 ");
}

TEST_F(WidgetTest, ACopyKeepsItsLookWithoutHandlers) {
  const auto image = Show<Image>("<Image at='center' size='10'/>");
  image->SetColor({1, 0, 0, 0.5f});
  // The amount is cut to 1 when it is set or read, and the copy shows the same. The Text that code
  // added is copied too.
  image->SetFillAmount(7);
  const auto text = image->GetObject().Add<Text>();
  text->SetText("hello");
  const auto copy = image->GetObject().Copy(canvas.Get());
  EXPECT_EQ(copy->Get<Image>()->GetColor(), (Color{1, 0, 0, 0.5f}));
  EXPECT_EQ(copy->Get<Image>()->FillAmount(), 1);
  EXPECT_EQ(copy->Get<Text>()->GetText(), "hello");
}

TEST_F(WidgetTest, ANewTextIsToldBeforeItIsDrawn) {
  const auto column = Show("<Column at='center' width='300'><Text wrap='true' text='a'/></Column>");
  const auto text = column->GetBelow<Text>();
  // The handler reads the line count, so the lines must be broken by the time it is called.
  text->BeforeRenderEvent += [&] { heard += std::to_string(text->LineCount()) + " "; };
  engine.StepFrame();
  EXPECT_EQ(heard, "");
  text->SetText("one two three");
  // Two changes within one frame are told once, with the later text. The narrower column then
  // breaks it into two lines and is told again; the last frame changes nothing and stays silent.
  text->SetText("one two three four");
  engine.StepFrame();
  column->GetRect().SetSize({80, 100});
  engine.StepFrame();
  engine.StepFrame();
  EXPECT_EQ(heard, "1 2 ");
}

TEST_F(WidgetTest, ALinkIsFoundUnderTheFinger) {
  const auto text = Show<Text>(
      "<Text at='center' text='&lt;link=&quot;17&quot;&gt;Aurelian&lt;/link&gt; says something'/>");
  const Rect place = text->GetRect().WorldRect();
  // The first point lies 20 inside the left end, over the linked name. The second lies 10 inside
  // the right end, over plain words, and finds no link.
  EXPECT_EQ(text->LinkAt(place.Min() + Vector2{20, place.height / 2}), "17");
  EXPECT_FALSE(text->LinkAt(place.Max() - Vector2{10, place.height / 2}));
}

}  // namespace

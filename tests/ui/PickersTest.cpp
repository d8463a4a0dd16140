/*
 * Tests controls in which buttons work together with a wheel, a slider or a scroll area. Each test
 * builds its control from XML on a canvas, taps or drags it with the fixture's finger, and
 * advances the engine so that movements can finish before places and texts are read. Values told
 * through events are collected in vectors, so that missing and repeated reports both show.
 */
#include <gmock/gmock.h>

#include "engine/ui/ScrollArea.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "tests/engine/CanvasFixture.h"
#include "ui/controls/ScrollWithButtons.h"
#include "ui/controls/SliderWithButtons.h"
#include "ui/controls/ValuePicker.h"

namespace {

using testing::ElementsAre;

struct ValuePickerTest : CanvasFixture {
  ValuePickerTest() {
    picker = Show("<Row at='top left'><IntegerValuePicker><ValuePicker/></IntegerValuePicker></Row>")
                 ->GetBelow<IntegerValuePicker>();
    // Keeps the values in the order they are told; tests read the last one once the wheel has
    // stopped.
    picker->SelectionChangedEvent += Callback<void(int)>([this](int value) { chosen.push_back(value); });
  }
  void Fill(const std::vector<int>& values) {
    picker->Init(values, [](int value) { return "x" + std::to_string(value); });
  }
  Ref<Button> ButtonAt(size_t index) const { return picker->GetObject().AllBelow<Button>().at(index); }
  ScrollList& Wheel() const { return *picker->GetObject().GetBelow<ScrollList>(); }
  /// What stands in the middle of the wheel.
  std::string Middle() const {
    // Goes by the place on the canvas, since the order of the texts says nothing about where the
    // wheel stands. A text counts if its centre is less than one unit off; between two values the
    // result is empty.
    const float middle = Place(Wheel().GetObject()).Center().y;
    for (const auto& text : Wheel().GetObject().AllBelow<Text>()) {
      if (std::abs(Place(text->GetObject()).Center().y - middle) < 1) {
        return text->GetText();
      }
    }
    return {};
  }

  Ref<IntegerValuePicker> picker;
  std::vector<int> chosen;
};

TEST_F(ValuePickerTest, TurnsToAnyValueOfAnyList) {
  struct Case {
    std::vector<int> values;
    int wanted;
    int shown;
  };
  // In the last case 7 isn't in the list, and the wheel shows the first value, 1, instead.
  for (const Case& c : {Case{{5}, 5, 5}, Case{{1, 2}, 2, 2}, Case{{1, 2, 3}, 3, 3}, Case{{1, 2, 3}, 1, 1},
                        Case{{1, 2, 3, 4, 5}, 5, 5}, Case{{1, 2, 3, 4, 5}, 7, 1}}) {
    // One picker takes all the lists in turn, so Init also has to replace a list of another
    // length.
    Fill(c.values);
    picker->ScrollTo(c.wanted);
    engine.Advance(0.5);
    EXPECT_EQ(Middle(), "x" + std::to_string(c.shown));
  }
}

TEST_F(ValuePickerTest, TellsTheValueThatCameToRest) {
  Fill({1, 2, 3, 4, 5, 6});
  picker->ScrollTo(1);
  // ScrollTo tells nothing by itself; the value comes while time advances.
  EXPECT_THAT(chosen, ElementsAre());
  engine.Advance(0.5);
  EXPECT_EQ(chosen.back(), 1) << "also where it needn't turn";
  // The wheel goes round: the second button steps back from 1 to 6, the last value, and the first
  // button steps on from 6 to 1.
  finger.Tap(*ButtonAt(1));
  engine.Advance(0.5);
  EXPECT_EQ(chosen.back(), 6);
  finger.Tap(*ButtonAt(0));
  engine.Advance(0.5);
  EXPECT_EQ(chosen.back(), 1);

  const Vector2 from = Finger::PointOf(Wheel());
  // Where the throw ends is left open. It only has to leave 1, and the value told last has to be
  // the one in the middle.
  finger.Drag(from, from + Vector2{0, 47}, 0.5);
  engine.Advance(2);
  EXPECT_EQ("x" + std::to_string(chosen.back()), Middle());
  EXPECT_NE(chosen.back(), 1);
}

struct SliderWithButtonsTest : CanvasFixture {};

TEST_F(SliderWithButtonsTest, BothPartsAddUp) {
  const auto split =
      Show("<Column at='top left' width='300'><SliderWithButtons/></Column>")->GetBelow<SliderWithButtons>();
  std::vector<int> values;
  const auto parts = [&] {
    const auto texts = split->GetObject().AllBelow<Text>();
    return texts[0]->GetText() + "+" + texts[1]->GetText();
  };
  // An odd sum gives the smaller half to the first part: 7 becomes 3 and 4.
  split->Init(7);
  EXPECT_EQ(parts(), "3+4");
  split->Init(10);
  EXPECT_EQ(parts(), "5+5");
  // Added after both Init calls, so values holds only what the taps and SetValue bring about.
  split->OnValueChanged += Callback<void(int)>([&](int value) { values.push_back(value); });
  const auto buttons = split->GetObject().AllBelow<Button>();
  finger.Tap(*buttons[1]);
  EXPECT_EQ(parts(), "6+4");
  // With a sum of 10 the first part is held to 9, because the second keeps at least 1. The tap
  // that follows can't raise it, so 9 is told once, between 6 and 8.
  split->SetValue(99);
  finger.Tap(*buttons[1]);
  EXPECT_EQ(parts(), "9+1");
  finger.Tap(*buttons[0]);
  EXPECT_THAT(values, ElementsAre(6, 9, 8));
  split->Init(2);
  // Both parts are already at their least, so the tap changes nothing.
  finger.Tap(*buttons[0]);
  EXPECT_EQ(parts(), "1+1");
}

struct ScrollWithButtonsTest : CanvasFixture {
  /// Where the content stands, from the start of the view.
  float Offset(const Component& scroll) const {
    const auto area = scroll.GetObject().GetBelow<ScrollArea>();
    const Vector2 place = area->Content().AnchoredPosition();
    // The vertical place is turned round, so that both directions count down from 0 as the content
    // moves on, and the same numbers serve both cases.
    return area->IsHorizontal() ? place.x : -place.y;
  }
};

TEST_F(ScrollWithButtonsTest, TurnsPagesInBothDirections) {
  struct Case {
    const char* name;
    const char* size;
    const char* content;
  };
  // A view of 300 with a content of 1000.
  for (const Case& c : {Case{"ScrollWithButtons", "388 60", "<Stack size='1000 20'/>"},
                        Case{"ScrollWithButtonsVertical", "60 380", "<Stack size='20 1000'/>"}}) {
    const std::string name = c.name;
    const auto scroll = Show<ScrollWithButtons>("<" + name + " at='top left' size='" + c.size + "'>" +
                                                c.content + "</" + name + ">");
    const auto buttons = scroll->GetObject().AllBelow<Button>();
    const auto press = [&](size_t button) {
      finger.Tap(*buttons[button]);
      engine.Advance(1);
      return Offset(*scroll);
    };
    EXPECT_FALSE(buttons[0]->IsInteractable());
    // A press moves by one view of 300. After -600 only 100 are left, so the third press stops at
    // 300 - 1000 = -700. Going back takes a full page again, from -700 to -400.
    EXPECT_NEAR(press(1), -300, 0.1) << name;
    EXPECT_TRUE(buttons[0]->IsInteractable());
    EXPECT_NEAR(press(1), -600, 0.1);
    EXPECT_NEAR(press(1), -700, 0.1);
    EXPECT_FALSE(buttons[1]->IsInteractable());
    EXPECT_NEAR(press(0), -400, 0.1);

    scroll->GetObject().GetBelow<ScrollArea>()->Content().GetObject().DestroyChildren();
    // With its content gone, the control is told to look again at whether its buttons are needed.
    scroll->Invalidate();
    engine.Advance(0.1);
    EXPECT_FALSE(buttons[0]->GetObject().IsActive()) << "all of it can be seen";
    // Both cases stand at the top left, so the first has to go before the finger taps the second.
    scroll->GetObject().Destroy();
  }
}

TEST_F(ScrollWithButtonsTest, ObjectivesShowOneButtonAtATime) {
  const auto scroll = Show<ScrollWithButtonsObjectives>(
      "<ScrollWithButtonsObjectives at='top left' size='60 346'><Stack size='20 "
      "1000'/></ScrollWithButtonsObjectives>");
  const auto buttons = scroll->GetObject().AllBelow<Button>(true);
  const auto shown = [&] {
    engine.Advance(1);
    return std::pair(buttons[0]->GetObject().IsActive(), buttons[1]->GetObject().IsActive());
  };
  EXPECT_EQ(shown(), std::pair(false, true));
  // Position 0 is the far end of the content: now there is only a way back, and the buttons change
  // places.
  scroll->GetObject().GetBelow<ScrollArea>()->SetVerticalPosition(0);
  EXPECT_EQ(shown(), std::pair(true, false));
  scroll->GetObject().GetBelow<ScrollArea>()->Content().GetObject().DestroyChildren();
  EXPECT_EQ(shown(), std::pair(false, false));
}

}  // namespace

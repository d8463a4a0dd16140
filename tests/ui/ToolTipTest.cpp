/*
 * Checks where a tooltip is placed and which presses bring it up or send it away. The first test
 * calls the placing function alone with plain numbers. The others press a source in a running app,
 * advance the clock and look for the panel or for the circle that fills while the finger is held.
 * In these tests a press of 0.5 s is too short and one of 1 s is enough.
 */
#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "resources/animated/ImageRotator.h"
#include "tests/ui/TestApp.h"
#include "ui/tooltips/TextToolTip.h"

namespace {

TEST(ToolTip, StandsWhereItFits) {
  struct Case {
    Vector2 point, size, screen, place;
  };
  // The place is the panel's centre. With room around it, it stands off by 20 along the diagonal,
  // 14.1421 on each axis: 500 + 100 + 14.1421 = 614.1421. Near the right edge it goes to the left
  // by the full 20: 950 - 100 - 20 = 830. A panel 600 wide fits on neither side of 500, so it is
  // centred on the point and only its height keeps it clear.
  const Case cases[] = {
      {{500, 400}, {200, 100}, {1000, 800}, {614.1421f, 464.1421f}},
      {{950, 400}, {200, 100}, {1000, 800}, {830, 464.1421f}},
      {{100, 400}, {200, 100}, {1000, 800}, {220, 464.1421f}},
      {{500, 400}, {600, 100}, {1001, 800}, {500, 464.1421f}},
  };
  for (const Case& each : cases) {
    const Vector2 place = ToolTipController::GetPosition(each.point, each.size, {20, 20}, each.screen);
    EXPECT_NEAR(place.x, each.place.x, 1e-3);
    EXPECT_NEAR(place.y, each.place.y, 1e-3);
  }
}

struct ToolTipTest : testing::Test {
  ToolTipTest() {
    app.ToolTipController().ShownEvent += {log, &Log::HandleShown};
    app.test.StepFrame();
  }
  // Looks the panel up anew at each call, and is null while none is there.
  Ref<TextToolTipView> Panel() { return World::Get().Find<TextToolTipView>(); }

  struct Log : Object {
    void HandleShown(IToolTipSource&) { ++shown; }
    int shown = 0;
  };
  TestApp app;
  Ref<Log> log = Make<Log>();
  Ref<TextToolTip> source = Templates::Get()
                                .Parse(
                                    "<Stack at='fill'><Stack with='TextToolTip' text='A sword' look='card' "
                                    "at='center' size='80'/></Stack>")
                                ->Copy(&app.TopLayer())
                                ->GetBelow<TextToolTip>();
};

TEST_F(ToolTipTest, ComesWithALongPressAndGoesWithTheNextPress) {
  app.finger.Press(*source);
  app.test.Advance(0.5);
  EXPECT_FALSE(Panel());
  app.test.Advance(0.5);
  ASSERT_TRUE(Panel());
  EXPECT_EQ(Panel()->GetBelow<Text>()->GetText(), "A sword");
  EXPECT_EQ(log->shown, 1);
  app.finger.Release();
  // Letting go doesn't close the panel; it stays until the next press.
  app.test.Advance(0.1);
  EXPECT_TRUE(Panel());
  const Rect place = Panel()->GetRect().WorldRect();
  EXPECT_GT(place.x, Finger::PointOf(*source).x);
  EXPECT_LT(place.height, 80) << "no larger than its text";
  app.finger.Tap(*source);
  EXPECT_FALSE(Panel());
}

TEST_F(ToolTipTest, TheCircleFillsBesideTheFinger) {
  app.finger.Press(*source);
  app.test.Advance(0.3);
  const Rect circle = World::Get().Find<LoadingImageRotator>()->GetRect().WorldRect();
  EXPECT_GT(circle.x, Finger::PointOf(*source).x);
}

TEST_F(ToolTipTest, ShortPressShowsNothing) {
  app.finger.Press(*source);
  app.test.Advance(0.5);
  app.finger.Release();
  app.test.Advance(2);
  EXPECT_EQ(log->shown, 0);
}

TEST_F(ToolTipTest, OneThatFailsIsOver) {
  const auto mute = Templates::Get()
                        .Parse("<Stack at='fill'><Stack with='ToolTip' at='top' size='80'/></Stack>")
                        ->Copy(&app.TopLayer())
                        ->GetBelow<ToolTip>();
  app.test.StepFrame();
  // The second round shows that a failed attempt leaves nothing behind that would keep a later
  // press from starting.
  for (int i = 0; i < 2; ++i) {
    app.finger.Press(*mute);
    app.test.Advance(0.5);
    EXPECT_TRUE(World::Get().Find<LoadingImageRotator>()) << "it begins anew";
    app.test.Advance(0.5);
    app.finger.Release();
    EXPECT_FALSE(World::Get().Find<LoadingImageRotator>());
  }
}

TEST_F(ToolTipTest, GoesWithItsSource) {
  app.finger.Press(*source);
  app.test.Advance(1);
  source->GetObject().Destroy();
  app.test.StepFrame();
  EXPECT_FALSE(Panel());
}

TEST_F(ToolTipTest, ComesAgainAfterAnotherFingerHadTakenItsPlace) {
  const auto other = source->GetObject().Copy(&app.TopLayer());
  // The copy would lie over the original, so it moves to the corner and each finger has a target
  // of its own.
  other->GetRect().SetAnchors({0, 0}, {0, 0});
  app.test.StepFrame();
  Input::Get().Press(Finger::PointOf(*source), 1);
  app.test.Advance(0.3);
  Input::Get().Press(Finger::PointOf(*other), 2);
  app.test.Advance(0.4);
  Input::Get().Release(2);
  app.test.Advance(0.4);
  // The first finger was down for 0.3 + 0.4 + 0.4 = 1.1 s, long enough on its own, but the second
  // had taken over after 0.3 s and was held for just 0.4 s.
  Input::Get().Release(1);
  EXPECT_FALSE(Panel());
  app.finger.Press(*source);
  app.test.Advance(1);
  EXPECT_TRUE(Panel());
}

TEST_F(ToolTipTest, AButtonUnderItIsPressedToo) {
  const auto button =
      Templates::Get()
          .Parse(
              "<Button at='bottom left' size='90' layout='stack'><Stack with='TextToolTip' text='A gem' "
              "at='fill'/></Button>")
          ->Copy(&app.TopLayer())
          ->Get<Button>();
  int clicks = 0;
  button->ClickedEvent += [&] { ++clicks; };
  app.test.StepFrame();
  app.finger.Press(*button);
  EXPECT_LT(button->GetRect().Effect().scale, 1);
  app.finger.Release();
  EXPECT_EQ(button->GetRect().Effect().scale, 1);
  EXPECT_EQ(clicks, 1);
  // The same press held for 1 s goes to the tooltip: the count stays at 1, but the button must
  // still return to its full size.
  app.finger.Press(*button);
  app.test.Advance(1);
  app.finger.Release();
  EXPECT_EQ(clicks, 1) << "that was for the tooltip";
  EXPECT_EQ(button->GetRect().Effect().scale, 1);
}

}  // namespace

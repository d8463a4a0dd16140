/*
 * Tests views that show time or progress as a text and a filled bar. Engine time is advanced by
 * hand, so the expected texts and fill values follow from plain sums. Several tests hide, refill
 * or replace what is being shown, since a countdown has to go on correctly through that.
 */
#include <gmock/gmock.h>

#include "engine/Time.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tests/engine/CanvasFixture.h"
#include "ui/progress/BacktimeView.h"
#include "ui/progress/ProgressBar.h"

namespace {

struct ProgressTest : CanvasFixture {
  template <class T>
  Ref<T> ShowA(const std::string& name, const std::string& attributes = "", const std::string& parts = "") {
    // The given parts come after the bar and the text, so the first of them is child 2.
    return Show("<" + name + " " + attributes + "><FillBar field='_bar'/><Text field='_text'/>" + parts +
                "</" + name + ">")
        ->template Get<T>();
  }
};

TEST_F(ProgressTest, CountdownIsShownEachSecond) {
  const auto view =
      Show("<BacktimeViewUiFill><Image field='_fill'/><Text field='_text'/></BacktimeViewUiFill>")
          ->Get<BacktimeViewUiFill>();
  const auto text = [&] { return view->GetBelow<Text>()->GetText(); };
  // The fill is the time left over this origin: 25 of 100 gives 0.25.
  view->OriginTime = 100;
  view->SetBackTime(Make<BackTime>(25));
  EXPECT_EQ(text(), "00:25");
  EXPECT_FLOAT_EQ(view->GetBelow<Image>()->FillAmount(), 0.25f);
  // The countdown runs on while the view is inactive: 25 - 5.5 leaves 19.5 s, shown as 00:20.
  view->GetObject().SetActive(false);
  engine.Advance(5.5);
  view->GetObject().SetActive(true);
  EXPECT_EQ(text(), "00:20") << "also while nobody sees it";

  view->SetCustomStaticText("soon");
  engine.Advance(3);
  EXPECT_EQ(text(), "soon");
  view->FormatBackTimeCallback = [](float seconds) { return std::to_string(std::lround(seconds)) + " s"; };
  // Setting the same countdown again ends the fixed text. It ran on underneath, so 19.5 - 3 = 16.5
  // s are left, which lround makes 17.
  view->SetBackTime(view->BackTime());
  EXPECT_EQ(text(), "17 s");
  engine.Advance(30);
  EXPECT_EQ(text(), "0 s");
  view->BackTime()->SetBacktime(9);
  engine.Advance(1);
  EXPECT_NE(text(), "0 s") << "it goes on after the end";
}

TEST_F(ProgressTest, HiddenCountdownEndsWithItsView) {
  const auto countdown = Make<BackTime>(60);
  // The countdown of 60 s outlasts both cycles of 3 s, so a view that stayed attached to it would
  // show in the count of objects.
  const auto cycle = [&] {
    const auto view = Show("<BacktimeViewUi><Text field='_text'/></BacktimeViewUi>");
    view->Get<BacktimeViewUi>()->SetBackTime(countdown);
    view->SetActive(false);
    engine.Advance(1.5);
    view->Destroy();
    engine.Advance(1.5);
  };
  cycle();
  const auto before = LiveObjects();
  cycle();
  EXPECT_EQ(LiveObjects(), before);
}

TEST_F(ProgressTest, TimerFillsAsTheEndComesNearer) {
  const auto bar = ShowA<ProgressBarWithTimer>("ProgressBarWithTimer");
  // The whole time is in milliseconds and the rest in seconds: (60 - 15) / 60 = 0.75.
  bar->Init(60'000, 15);
  EXPECT_FLOAT_EQ(bar->Value(), 0.75f);
  EXPECT_EQ(bar->Text(), "00:15");
  // The timer overrides a value set by hand: with 7.5 s left it stands at 0.875, not near 0.1.
  bar->SetValue(0.1f);
  engine.Advance(7.5);
  EXPECT_NEAR(bar->Value(), 0.875, 0.001);
  engine.Advance(8);
  EXPECT_EQ(bar->Value(), 1);
  EXPECT_EQ(bar->Text(), "00:00");
  bar->Init(60'000, 30);
  // A timer without length is full at once. If the one of 30 s still ran, the value would be about
  // 0.52.
  bar->Init(0, 0);
  engine.Advance(1);
  EXPECT_EQ(bar->Value(), 1) << "the first timer is over";
  const std::chrono::system_clock::time_point now{std::chrono::milliseconds(Time::UtcMillis())};
  // This overload takes the moment of the end, measured here from the engine's own clock.
  bar->Init(60'000, now + std::chrono::seconds(30));
  EXPECT_FLOAT_EQ(bar->Value(), 0.5f);
}

TEST_F(ProgressTest, LiquidFlowsToItsValueAndCarriesTheEdge) {
  const auto bar =
      ShowA<ProgressBarLiquidWithEdge>("ProgressBarLiquidWithEdge", "", "<Stack field='_edge' size='0'/>");
  bar->SetProgress(4, 5);
  // The bar is still on its way to 4 / 5 = 0.8 after half a second and has arrived after 1.1 s.
  engine.Advance(0.5);
  EXPECT_GT(bar->Value(), 0.2f);
  EXPECT_LT(bar->Value(), 0.8f);
  engine.Advance(0.6);
  EXPECT_FLOAT_EQ(bar->Value(), 0.8f);
  EXPECT_FLOAT_EQ(bar->GetObject().Child(2).GetRect().AnchorMin().x, 0.8f);
  // A goal of 0 counts as reached, so the bar fills up.
  bar->SetProgress(30, 0);
  engine.Advance(1.1);
  EXPECT_EQ(bar->Value(), 1) << "nothing is left to reach";
}

}  // namespace

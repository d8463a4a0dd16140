/*
 * Tests the question whether work should be finished for diamonds, and the button that leads to
 * it. Ask opens the dialog with a remaining time and a number of diamonds, and its callback raises
 * confirmed. The tests then read the text or press the answer, so they see both what the player is
 * told and whether his consent gets through.
 */
#include "framework/app/IApp.h"
#include "framework/time/BackTime.h"
#include "tests/views/ViewsTest.h"
#include "ui/windows/PopupController.h"
#include "views/dialogs/NotEnoughResourcesWindow.h"
#include "views/underway/ConfirmAccelerateWindow.h"
#include "views/underway/WorkView.h"

namespace {

using Accelerate = ConfirmAccelerateWindow;

struct WorkTest : ViewsTest {
  /// A diamond buys a minute.
  void Ask(double seconds, double diamonds) {
    // At 60'000 for a diamond, 61 seconds need two of them: one covers the first minute, another
    // the second that is left over.
    Accelerate::Show(Accelerate::ACCELERATE_BUILDING, seconds, 60'000, diamonds, [this] { ++confirmed; });
    app.test.Advance(0.3);
  }
  template <class T>
  static Ref<T> Window() {
    return Popups().GetLastWindow<T>();
  }
  static PopupController& Popups() { return IApp::Instance().PopupController(); }

  int confirmed = 0;
};

TEST_F(WorkTest, TheDialogTellsWhatItCostsOrWhatTheDiamondsSave) {
  // With 200 seconds and 1.5 diamonds the player can't pay for all, so the text names what he
  // saves: 1.5 minutes, or 01:30.
  struct {
    double seconds, diamonds;
    const char* text;
  } constexpr CASES[] = {
      {61, 2, "Finish it right now? Diamonds needed: 2."},
      {0, 5, "Finish it right now? Diamonds needed: 0."},
      {61, 1, "Your diamonds (1) aren't enough for all of it, but they save you 01:00. Use them?"},
      {200, 1.5, "Your diamonds (1.5) aren't enough for all of it, but they save you 01:30. Use them?"},
  };
  for (const auto& [seconds, diamonds, text] : CASES) {
    Ask(seconds, diamonds);
    EXPECT_EQ(Window<DialogWindow>()->WindowArgs()->Description, text);
    app.finger.Tap("Yes");
    // The answered dialog gets time to go, so that Window finds the next case's dialog and not
    // this one.
    app.test.Advance(2);
  }
  EXPECT_EQ(confirmed, 4) << "fewer diamonds may be spent as well";
}

TEST_F(WorkTest, WithoutASingleDiamondThereIsNoQuestion) {
  GiveTables("");
  // 0.9 is less than one whole diamond, so the window about missing resources comes instead of the
  // question.
  Ask(61, 0.9);
  EXPECT_FALSE(Popups().HasOpenWindow<DialogWindow>());
  EXPECT_TRUE(Popups().HasOpenWindow<NotEnoughResourcesWindow>());
}

TEST_F(WorkTest, ItIsSpedUpWithFewerDiamondsThanItCosts) {
  const auto work = Show<WorkView>("<WorkUnderWay/>");
  const auto payer = Make<TestPayer>();
  work->Show(100'000, *Make<BackTime>(75.9f));
  // The payer was never given money, so its balance falls short of the two diamonds. The click
  // must still get through and nothing may be refused, since fewer diamonds can be spent as well.
  work->AccelerateButton().Price().Init(payer, Of(0, 2));
  work->AccelerateButton().ClickedEvent += [this] { ++confirmed; };
  app.test.StepFrame();
  EXPECT_TRUE(Finger::FindText("01:14"));
  app.finger.Tap(work->AccelerateButton());
  EXPECT_EQ(confirmed, 1);
  EXPECT_TRUE(payer->refused.empty());
}

}  // namespace

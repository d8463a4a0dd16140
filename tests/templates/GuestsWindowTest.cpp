/*
 * Uses the sample guests window as a finger would: it taps tabs, rows and buttons, types into the
 * search field and holds a row. It then reads back the names in the rows, the open windows and the
 * toasts. The fixture opens the window before each test, and the tests advance the app's time to
 * let it react.
 */
#include <gmock/gmock.h>

#include "engine/ui/TextField.h"
#include "tests/gallery/GuestsWindow.h"
#include "tests/ui/TestApp.h"
#include "ui/toasts/ToastView.h"
#include "ui/windows/PopupController.h"

namespace samples {
namespace {

struct GuestsWindowTest : testing::Test {
  // The names come in the order of the rows, so ElementsAre checks the sorting along with the
  // filter.
  std::vector<std::string> Seen() {
    std::vector<std::string> names;
    for (const auto& row : window->GetObject().AllBelow<GuestRow>()) {
      names.push_back(row->Args()->Name);
    }
    return names;
  }
  void Tap(std::string_view text) {
    app.finger.Tap(text);
    app.test.Advance(0.3);
  }

  // Members are built in this order and destroyed in reverse: the app must exist before the window
  // is shown and outlive the reference to it.
  TestApp app;
  Ref<GuestsWindow> window = ShowGuestsWindow();
};

TEST_F(GuestsWindowTest, TabsAndSearchNarrowTheList) {
  app.test.Advance(0.3);
  EXPECT_GE(Seen().size(), 7u);
  Tap("Friends");
  EXPECT_THAT(Seen(), testing::ElementsAre("Ysolde", "Isaura", "Linnea"));
  app.finger.Tap(*window->GetBelow<TextField>());
  app.finger.Type("Isa");
  app.test.Advance(0.1);
  // The search works within the chosen tab: of the three friends only this one contains the typed
  // letters.
  EXPECT_THAT(Seen(), testing::ElementsAre("Isaura"));
  Tap("Everybody");
  app.finger.Tap(*window->GetBelow<TextField>());
  app.finger.Type("bella");
  app.test.Advance(0.1);
  EXPECT_THAT(Seen(), testing::ElementsAre());
  // A list without rows neither closes the window nor puts another on top of it.
  EXPECT_TRUE(World::Get().Root().GetBelow<PopupController>()->TopWindow() == window);
}

TEST_F(GuestsWindowTest, ARowOpensTheDialogThatSendsAGift) {
  app.test.Advance(0.3);
  Tap("Corvin");
  EXPECT_TRUE(app.PopupController().HasOpenWindow<DialogWindow>());
  Tap("Send");
  EXPECT_FALSE(app.PopupController().HasOpenWindow<DialogWindow>());
  EXPECT_TRUE(World::Get().Find<ToastView>());
  app.finger.Tap(window->BackButton());
  EXPECT_EQ(app.PopupController().OpenedWindowsCount(), 0u);
}

TEST_F(GuestsWindowTest, ToastsCoverNothingThatIsReadOrPressed) {
  for (const char* text : {"First", "Second", "Third"}) {
    app.ToastController().Show(ToastTheme::Info, text);
  }
  app.test.Advance(0.5);
  const auto toasts = World::Get().Root().AllBelow<ToastView>();
  // Without any toast the loops below would check nothing and pass.
  ASSERT_FALSE(toasts.empty());
  for (const auto& toast : toasts) {
    const Rect covered = toast->GetRect().WorldRect();
    for (const auto& text : window->GetObject().AllBelow<Text>()) {
      Rect letters = text->GetRect().WorldRect();
      // A text's rectangle can be wider than its words. With 300 units of room and 80 of letters,
      // only the left 80 must stay uncovered.
      letters.width = std::min(letters.width, text->PreferredWidth());
      EXPECT_FALSE(covered.Overlaps(letters)) << text->GetText();
    }
    for (const auto& button : window->GetObject().AllBelow<Button>()) {
      EXPECT_FALSE(covered.Overlaps(button->GetRect().WorldRect())) << button->GetObject().Name();
    }
  }
}

TEST_F(GuestsWindowTest, ALongPressOnARowTellsMore) {
  app.test.Advance(0.3);
  app.finger.Press(*Finger::FindText("Corvin"));
  app.test.Advance(1);
  app.finger.Release();
  EXPECT_TRUE(Finger::FindText("Was here an hour ago"));
  // Letting go after a long press must not count as a tap, which would open the dialog.
  EXPECT_FALSE(app.PopupController().HasOpenWindow<DialogWindow>());
  app.finger.Tap("Corvin");
  EXPECT_FALSE(Finger::FindText("Was here an hour ago"));
}

TEST_F(GuestsWindowTest, LeavesNothingBehind) {
  const auto cycle = [&] {
    window->Close(WindowCloseReason::outside);
    app.test.StepFrame();
    window = ShowGuestsWindow();
    app.test.Advance(0.5);
  };
  cycle();
  const auto before = LiveObjects();
  cycle();
  cycle();
  EXPECT_EQ(LiveObjects(), before);
}

}  // namespace
}  // namespace samples

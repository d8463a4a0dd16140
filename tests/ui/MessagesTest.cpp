/*
 * Runs queued messages and a press blocker inside a whole test app, moving time by hand and
 * tapping with its finger. Messages enter through the app's controller and are read back from the
 * text below the renderer, so a test sees only what the screen holds. Presses are counted on
 * ordinary buttons.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "tests/ui/TestApp.h"
#include "ui/canvas/ConfirmationMessage.h"

namespace {

struct Counter : Object {
  void Count() { ++count; }
  int count = 0;
};

struct MessagesTest : testing::Test {
  std::string Seen() {
    const auto view = messages.GetBelow<ConfirmationMessageRenderer>();
    // No renderer means that no message is up, which reads as an empty string.
    return view ? view->GetBelow<Text>()->GetText() : "";
  }
  Ref<Button> Show(const char* xml) {
    const auto shown = Templates::Get().Parse(xml)->Copy(&app.TopLayer());
    app.test.StepFrame();
    return shown->GetBelow<Button>();
  }

  TestApp app;
  // Bound to a part of app, so app has to be declared before it.
  ConfirmationMessageController& messages = app.ConfirmationMessageController();
  Ref<Counter> counter = Make<Counter>();
};

TEST_F(MessagesTest, ComeOneAfterAnotherAndBlockPresses) {
  const auto button = Templates::Get()
                          .Parse("<Button at='center' size='600 300'/>")
                          ->Copy(&World::Get().Find<Canvas>()->GetObject());
  button->SetAsFirstSibling();
  button->Get<Button>()->ClickedEvent += {counter, &Counter::Count};
  messages.Show("Bought");
  messages.Show("Sold", 5);
  messages.Show("Given");
  std::string seen;
  // A round lasts one second: half before the look, and half after it, less two frames of 1/60 s
  // left for the tap. Two seconds of "Bought", five of "Sold" and two of "Given" make nine
  // letters; the tenth look adds nothing, and only its tap reaches the button.
  for (int second = 0; second < 10; ++second) {
    app.test.Advance(0.5);
    seen += Seen().substr(0, 1);
    app.finger.Tap(*button->Get<Button>());
    app.test.Advance(0.5 - 2.0 / 60);
  }
  EXPECT_EQ(seen, "BBSSSSSGG");
  EXPECT_EQ(counter->count, 1) << "once nothing is said any more";
}

TEST_F(MessagesTest, HidingOneShowsTheNext) {
  messages.Show("Bought");
  messages.Show("Sold");
  app.test.Advance(1.5);
  messages.Hide();
  EXPECT_EQ(Seen(), "Sold");
  // "Sold" gets its two seconds from the moment of Hide: still there after 1.9 s, gone after 2.1
  // s.
  app.test.Advance(1.9);
  EXPECT_EQ(Seen(), "Sold") << "for its whole time";
  app.test.Advance(0.2);
  EXPECT_EQ(Seen(), "");
}

TEST_F(MessagesTest, BlockerLetsItsButtonsThrough) {
  const auto button = Show(
      "<Stack at='fill'><Button name='a' at='top left' x='100' y='100' size='200 40'/>"
      "<UIBlockerWithButtons at='fill' activeButtons='#a'/></Stack>");
  button->ClickedEvent += {counter, &Counter::Count};
  const Rect rect = button->GetRect().WorldRect();
  // The right edge, x plus width, is already outside the button, while its left edge at the same
  // height still belongs to it.
  app.finger.Tap(Vector2{rect.Right(), rect.y});
  EXPECT_EQ(counter->count, 0);
  app.finger.Tap(Vector2{rect.x, rect.y});
  EXPECT_EQ(counter->count, 1);
}

}  // namespace

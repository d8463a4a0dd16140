/*
 * Hands a notice to PlayerNotices and follows it to the dialog on the screen. It is closed once by
 * its button, which also runs the action, and once by the callback that ShowDialog returns, which
 * doesn't.
 */
#include <gtest/gtest.h>

#include "engine/ui/Text.h"
#include "net/PlayerNotices.h"
#include "tests/ui/TestApp.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

namespace {

TEST(Notices, AreDialogsWhoseButtonsActAndClose) {
  TestApp app;
  const auto& popups = app.PopupController();
  int actions = 0;
  int ends = 0;
  DialogNotice notice = DialogNotice::Alert("The server stops");
  notice.Buttons = {{"Understood", [&] { ++actions; }}};
  notice.Closed = [&] { ++ends; };
  PlayerNotices::Get().ShowDialog(notice);
  app.test.StepFrame();
  const auto dialog = popups.GetLastWindow<DialogWindow>();
  ASSERT_TRUE(dialog);
  app.finger.Tap("Understood");
  EXPECT_FALSE(dialog->IsAlive());
  EXPECT_EQ(actions, 1);
  EXPECT_EQ(ends, 1);

  const Callback<void()> close = PlayerNotices::Get().ShowDialog(notice);
  EXPECT_TRUE(popups.HasOpenWindow<DialogWindow>());
  // The second call finds nothing left to close: ends goes from 1 to 2, not to 3, and actions
  // stays at 1.
  close();
  close();
  EXPECT_FALSE(popups.HasOpenWindow<DialogWindow>());
  EXPECT_EQ(actions, 1);
  EXPECT_EQ(ends, 2);
}

}  // namespace

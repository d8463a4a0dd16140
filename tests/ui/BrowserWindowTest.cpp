/*
 * Shows a browser window through the popup controller and presses the button in its web view,
 * which hands the address to the device only if it is a web page.
 */
#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "tests/ui/TestApp.h"
#include "ui/web/BrowserWindow.h"
#include "ui/web/WebView.h"
#include "ui/windows/PopupController.h"

namespace {

TEST(BrowserWindow, OpensThePageOutsideAndLeavesRoomForItsButtons) {
  TestApp app;
  auto args = Make<BrowserWindowArgs>();
  args->Uri = "https://help.test/a?uid=42";
  const auto window = app.PopupController().Show<BrowserWindow>(args);
  app.test.StepFrame();
  const auto view = window->GetBelow<WebView>();
  // The view ends at x = 1175, leaving 105 of the 1280 units free at the right.
  EXPECT_FLOAT_EQ(view->GetRect().WorldRect().Right(), 1280 - 105);
  app.finger.Tap(*view->GetBelow<Button>());
  EXPECT_EQ(app.test.device.openedUrls, std::vector{args->Uri});
  // The query can identify a player, so the address must not get into the log.
  for (const auto& entry : app.test.log) {
    EXPECT_EQ(entry.text.find("uid"), std::string::npos);
  }
  app.finger.Tap(window->CloseButton());
  EXPECT_FALSE(app.PopupController().HasOpenWindow<BrowserWindow>());
}

TEST(BrowserWindow, OpensOnlyWebPages) {
  TestApp app;
  auto args = Make<BrowserWindowArgs>();
  args->Uri = "file:///etc/passwd";
  const auto window = app.PopupController().Show<BrowserWindow>(args);
  window->GetBelow<WebView>()->GetBelow<Button>()->Click();
  EXPECT_TRUE(app.test.device.openedUrls.empty());
}

}  // namespace

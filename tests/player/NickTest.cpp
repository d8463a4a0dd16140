/*
 * Opens the window that offers other names for a taken one, picks the second of three and checks
 * that the callback gets it unchanged and that the window closes.
 */
#include <gmock/gmock.h>

#include "engine/testing/Finger.h"
#include "player/nick/ExistNickResolverWindow.h"
#include "protocol/ModAuth2.pb.h"
#include "tests/ui/TestApp.h"
#include "ui/windows/PopupController.h"

namespace {

TEST(ExistNickResolverWindow, OffersOtherNames) {
  TestApp app;
  std::vector<std::string> taken;
  ExistNickResolverWindow::Show("$(nick)$ <b>", {"Ada", "<b>Bo</b>", "Cy"}, [&](const std::string& nick) {
    taken.push_back(nick);
    // The callback runs while the window is still open; it closes afterwards, as the last check
    // shows.
    EXPECT_TRUE(app.PopupController().HasOpenWindow<ExistNickResolverWindow>());
  });
  app.test.Advance(0.5);
  EXPECT_TRUE(Finger::FindText("<b>Bo</b>")) << "a name is no markup";
  const auto window = app.PopupController().GetLastWindow<ExistNickResolverWindow>();
  const auto rows = window->GetObject().AllBelow<NickVariantItemRow>();
  ASSERT_EQ(rows.size(), 3u);
  app.finger.Tap(*rows[1]->GetBelow<Button>());
  EXPECT_THAT(taken, testing::ElementsAre("<b>Bo</b>"));
  EXPECT_FALSE(app.PopupController().HasOpenWindow<ExistNickResolverWindow>());
}

}  // namespace

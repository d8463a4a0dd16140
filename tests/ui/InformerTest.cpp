/*
 * Runs the connection warnings through a whole TestApp: PlayerNotices gets a status, and the
 * warning icon or a dialog must answer.
 */
#include <gtest/gtest.h>

#include "net/latency/LowResponseAbilityMonitor.h"
#include "net/PlayerNotices.h"
#include "tests/ui/TestApp.h"
#include "ui/canvas/InformerView.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

namespace {

TEST(InformerView, WarnsForAWhileAndAsksOnceToRestart) {
  TestApp app;
  // The icon starts hidden, so the search has to include inactive objects.
  const auto icon = app.AppCanvas().GetObject().GetBelow<WarnIconView>(true);
  const auto tell = [](ResponseAbilityStatus status) { PlayerNotices::Get().ShowResponseAbility(status); };
  tell(ResponseAbilityStatus::Warning);
  app.test.Advance(2);
  tell(ResponseAbilityStatus::Normal);
  // Normal doesn't hide the icon at once; it goes within the next second.
  EXPECT_TRUE(icon->GetObject().IsActive());
  app.test.Advance(1);
  EXPECT_FALSE(icon->GetObject().IsActive());

  tell(ResponseAbilityStatus::Warning);
  tell(ResponseAbilityStatus::Critical);
  tell(ResponseAbilityStatus::Critical);
  tell(ResponseAbilityStatus::Warning);
  EXPECT_FALSE(icon->GetObject().IsActive());
  const auto alerts = app.PopupController().GetWindows<DialogWindow>();
  // Critical came twice but opened one dialog, and the later Warning leaves the icon hidden.
  ASSERT_EQ(alerts.size(), 1u);
  app.test.Advance(0.1);
  app.finger.Tap(*alerts[0]->GetObject().AllBelow<Button>().back());
  EXPECT_EQ(app.PopupController().OpenedWindowsCount(), 0u);
}

}  // namespace

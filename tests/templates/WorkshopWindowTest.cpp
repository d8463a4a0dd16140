/*
 * Tests the sample workshop window with both ends in hand: `Answer` plays the server, giving slots
 * with their seconds left, and `line->sent` shows what the window has asked for. The app's finger
 * presses its buttons and the app's time runs its countdowns.
 */
#include <gmock/gmock.h>

#include "framework/RequestOwner.h"
#include "tests/gallery/OpenWorkshop.h"
#include "tests/ui/TestApp.h"
#include "ui/windows/PopupController.h"

namespace samples {
namespace {

using testing::ElementsAre;

class WorkshopWindowTest : public testing::Test {
 protected:
  void TapFirst() {
    app.test.Advance(0.3);
    // `at` throws when there is no row, so a missing row fails the test at this place.
    app.finger.Tap(*shop->window->GetObject().AllBelow<CraftRow>().at(0)->GetBelow<Button>());
  }
  std::vector<std::string> Seen() {
    app.test.Advance(0.1);
    std::vector<std::string> left;
    for (const auto& view : shop->window->GetObject().AllBelow<BacktimeViewUi>()) {
      left.push_back(view->GetBelow<Text>()->GetText());
    }
    return left;
  }

  TestApp app;
  // Optional so that a test can end the workshop and open another within the same app.
  std::optional<OpenWorkshop> shop{std::in_place};
};

TEST_F(WorkshopWindowTest, CountsDownAndFinishesAtOnce) {
  shop->Answer<ProtoGetUserCraftSlotsInfoAns>({{1, 65}, {1, 7200}});
  EXPECT_THAT(Seen(), ElementsAre("01:05", "2:00:00"));
  app.test.Advance(5);
  // With the 0.1 s that each call of Seen adds, 5.2 s have gone by: of 65 s, 59.8 are left and
  // show as 01:00.
  EXPECT_THAT(Seen(), ElementsAre("01:00", "1:59:55"));

  TapFirst();
  EXPECT_EQ(shop->line->sent.back()->Name, "SpeedupCraft");
  shop->Answer<ProtoSpeedupCraftAns>({{1, 7190}});
  // The answer replaces the whole list, so the finished slot is gone.
  EXPECT_THAT(Seen(), ElementsAre("1:59:50"));
}

TEST_F(WorkshopWindowTest, ALostLineLeavesNobodyWaiting) {
  shop->line->SetState(ConnectionStates::CLOSE);
  shop->line->SetState(ConnectionStates::OPEN);
  app.test.StepFrame();
  RequestOwners::TellLoggedIn();
  shop->Answer<ProtoGetUserCraftSlotsInfoAns>({{1, 65}});
  EXPECT_THAT(Seen(), ElementsAre("01:05"));

  TapFirst();
  TapFirst();
  EXPECT_EQ(shop->line->sent.size(), 3u) << "it waits for the answer to the first press";
  shop->line->SetState(ConnectionStates::CLOSE);
  shop->line->SetState(ConnectionStates::OPEN);
  // The break has ended the wait for the lost answer, so this press is sent as the fourth request.
  TapFirst();
  EXPECT_EQ(shop->line->sent.size(), 4u);
}

TEST_F(WorkshopWindowTest, LeavesNothingBehind) {
  const auto cycle = [&] {
    shop.reset();
    app.test.StepFrame();
    shop.emplace();
    shop->Answer<ProtoGetUserCraftSlotsInfoAns>({{1, 65}});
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

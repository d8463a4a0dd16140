/*
 * Covers the developer menu from the taps that unlock it to what its items do, and with it the
 * console and the profiler's number texts. Tests open the menu, find a button by its visible
 * label, click it and look for the effect in a call, the log, a notification or a balance event.
 * What the menu asks of the game goes through FeatureCalls and DevMenuCalls, tables of functions
 * that a test fills.
 */
#include <gmock/gmock.h>

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "net/errors/FeatureCalls.h"
#include "net/services/BalanceService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "protocol/ModBalance.pb.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/ui/TestApp.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/dev/DevMenuUnlocker.h"
#include "ui/dev/DevMenuWindow.h"
#include "ui/dev/GameConsole.h"
#include "ui/dev/Profiler.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct DevMenuTest : testing::Test {
  ~DevMenuTest() override {
    // The functions put in here refer to locals of a test, so they must not outlive it.
    FeatureCalls::Get() = {};
    DevMenuCalls::Get() = {};
  }
  void Tap(int count, double pause) {
    for (int i = 0; i < count; ++i) {
      app.finger.Tap(*unlocker);
      app.test.Advance(pause);
    }
  }
  bool IsMenuShown() const { return menu->GetObject().IsActive(); }
  // Gives an empty Ref when no such label is found, which tests also use to show that a button is
  // absent.
  Ref<Button> ButtonOf(std::string_view name) const {
    const Ref<Text> label = Finger::FindText(name);
    return label ? label->GetAbove<Button>() : Ref<Button>();
  }
  /// What was logged since, as far as it stands after the time and level.
  bool HasLogged(std::string_view text) const {
    return std::any_of(app.test.log.begin(), app.test.log.end(),
                       [&](const auto& entry) { return entry.text.ends_with(text); });
  }

  TestApp app;
  Ref<DevMenuUnlocker> unlocker = app.AppCanvas().GetBelow<DevMenuUnlocker>();
  // The menu starts hidden, so the search has to include inactive objects.
  Ref<DevMenuWindow> menu = app.AppCanvas().GetObject().GetBelow<DevMenuWindow>(true);
};

TEST_F(DevMenuTest, OnlyQuickTapsUnlockIt) {
  constexpr int ENOUGH = DevMenuUnlocker::NUM_CLICK_TO_UNLOCK;
  // A run of n taps has n - 1 pauses, so at this pace ENOUGH taps take the whole TIME_TO_UNLOCK,
  // which is already too slow, however many follow.
  Tap(3 * ENOUGH, DevMenuUnlocker::TIME_TO_UNLOCK / (ENOUGH - 1));
  EXPECT_FALSE(IsMenuShown());
  // Lets the slow taps grow too old to count towards the quick ones.
  app.test.Advance(DevMenuUnlocker::TIME_TO_UNLOCK);
  Tap(ENOUGH, 0);
  // The tap that unlocks doesn't open.
  EXPECT_FALSE(IsMenuShown());
  Tap(1, 0);
  EXPECT_TRUE(IsMenuShown());
}

TEST_F(DevMenuTest, OffersWhatTheGameCanDo) {
  std::vector<uint64_t> visited;
  FeatureCalls::Get().GoToUserIsle = [&](uint64_t userId) { visited.push_back(userId); };
  FeatureCalls::Get().UserId = [] { return 42u; };
  unlocker->Show();
  app.test.StepFrame();
  EXPECT_FALSE(ButtonOf("Stop the fight")->IsInteractable());

  const auto go = ButtonOf("Go to isle");
  const auto input = go->GetAbove<DevMenuItem>()->GetBelow<TextField>();
  // Clicked before the field is touched: this is the single visit expected at the end, to 8920 and
  // not to the 42 from UserId.
  go->Click();
  // Nothing, a negative number, a trailing blank and 2^64, which is one more than uint64_t holds.
  // Each is logged as typed and leads to no visit.
  for (const char* wrong : {"", "-1", "7 ", "18446744073709551616"}) {
    input->SetText(wrong);
    go->Click();
    EXPECT_TRUE(HasLogged(std::string("Can't parse userId ") + wrong));
  }
  EXPECT_THAT(visited, ElementsAre(8920));
}

TEST_F(DevMenuTest, ChangesNothingButTheDiamonds) {
  const ServiceFactory services(Make<ScriptedConnection>(), Make<AppScope>());
  std::vector<double> heard;
  ServiceFactory::GetService<BalanceService>()->BalanceChangedEvent += [&](const auto& message) {
    const auto& value = message->current_value();
    heard = {value.money_real(), value.money_game(), value.energy(), value.new_resource(),
             value.colossus_fragments()};
  };
  DevMenuCalls::Get().RealMoney = [] { return 100.0; };
  unlocker->Show();
  ButtonOf("Change the diamonds")->Click();
  // The message carries 99 against the 100 from RealMoney, and -1 in the four fields the item
  // leaves alone.
  EXPECT_THAT(heard, ElementsAre(99, -1, -1, -1, -1));
}

TEST_F(DevMenuTest, SchedulesANotification) {
  unlocker->Show();
  ButtonOf("Notify in seconds")->Click();
  // Together with the next step this brackets the delay: over 14 seconds, at most 16.
  app.test.Advance(14);
  EXPECT_TRUE(app.test.notifications.shown.empty());
  app.test.Advance(2);
  ASSERT_EQ(app.test.notifications.shown.size(), 1);
  EXPECT_EQ(app.test.notifications.shown[0].title, "Test notification");
}

TEST_F(DevMenuTest, TheConsoleIsForTesters) {
  auto& console = app.AppCanvas().GameConsole();
  console.Show();
  // Show() has no effect until the console is enabled, so its button can't be found.
  EXPECT_FALSE(ButtonOf("Show dev menu"));
  console.SetEnabled(true);
  Log::Info("A line <b>as it is");
  console.Show();
  app.test.StepFrame();
  const auto texts = console.GetObject().AllBelow<Text>();
  EXPECT_TRUE(std::any_of(texts.begin(), texts.end(), [](const auto& text) {
    return text->GetText().find("A line <b>as it is\n") != std::string::npos;
  }));
  app.test.StepFrame();
  app.finger.Tap(*ButtonOf("Show dev menu"));
  EXPECT_TRUE(IsMenuShown());
  EXPECT_FALSE(ButtonOf("Hide dev menu"));
}

TEST(Profiler, CutsNumbersOff) {
  // One byte less than 1.5 MB of 1'048'576 bytes each. Both this and 12.9 lose their fraction
  // instead of being rounded.
  EXPECT_EQ(Profiler::BytesToMB(1'572'863), "1 MB");
  EXPECT_EQ(Profiler::CountToString(12.9), "12");
}

}  // namespace

/*
 * Runs the whole game against a test server and checks its menu window: which tab opens, how
 * settings are saved, when a language takes effect and how an app update is offered. The fixture
 * enters the game, Open() shows the window on a tab and lets the clock move, and the tests then
 * press things with a finger or change the settings' own objects. Time passes through the test's
 * clock alone, so what comes later must be waited for with Advance or RunFastUntil. Store takes
 * the place of the platform's update service and lets a test steer a download by hand.
 */
#include "app/platform/OutsideServices.h"
#include "data/login/AuthData.h"
#include "data/player/UserSettings.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Toggle.h"
#include "framework/locale/Culture.h"
#include "player/menu/MenuWindow.h"
#include "player/menu/RecommendedAppUpdateView.h"
#include "player/menu/SettingsView.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "tests/session/WholeGame.h"
#include "ui/tabs/TabBar.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

namespace {

/// Has an update, which the player may load.
class Store final : public Object, public IAppUpdates {
 public:
  // The request is done before it is handed out, so whoever asks finds the update at once and
  // needs no wait.
  Ref<AppUpdateRequest> GetInfo() override {
    const auto request = Make<AppUpdateRequest>();
    request->Info = AppUpdateInfo{.Availability = UpdateAvailability::UpdateAvailable};
    request->IsDone = true;
    return request;
  }
  // Hands out the shared request, so a test that changes running changes what the dialog is
  // watching.
  Ref<AppUpdateRequest> Start(const AppUpdateInfo&, AppUpdateType) override { return running; }
  Ref<AppUpdateRequest> Complete() override { return Make<AppUpdateRequest>(); }

  Ref<AppUpdateRequest> running = Make<AppUpdateRequest>();
};

// SetUp has to get into the game first, since the windows and settings used here belong to a
// running session. A failed ASSERT there keeps the test body from running.
class Menu : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }

  static PopupController& Windows() { return IApp::Instance().PopupController(); }
  // The clock moves on by 1 before the window is returned, so the tests look at a menu that has
  // had time to build itself.
  Ref<MenuWindow> Open(SelectedTab tab, OptionsMenuLinks::Payload payload = {}) {
    const auto window = Windows().Show<MenuWindow>(Make<MenuWindowArgs>(tab, std::move(payload)));
    test.Advance(1);
    return window;
  }
  int SavedSettings() const { return Count(protocol::consts::MAIN, protocol::main::USER_SETTINGS_SAVE); }

  // The base class owns test and is built first, so it is there when the finger takes it.
  Finger finger{test};
};

// The notifications tab is asked for, yet the settings appear and the tab bar stands at 0. A tap
// on the line "ID 1" then copies the bare number.
TEST_F(Menu, OpensItsFirstTabInPlaceOfOneThatIsNotThere) {
  const auto menu = Open(SelectedTab::notifications);
  EXPECT_TRUE(menu->GetBelow<SettingsView>());
  EXPECT_EQ(menu->GetBelow<TabBar>()->SelectedIndex(), 0);
  finger.Tap("ID 1");
  EXPECT_EQ(test.device.clipboard, "1");
}

TEST_F(Menu, SavesEachSwitchAtOnceAndNothingWhenItOpens) {
  const auto settings = ::Game::Instance()->Get<IUserSettings>()->Settings();
  // Set directly on the data, so the menu opens with one switch off. It must show that state
  // without taking it for a press, which would count as a save below.
  settings->CombatAnimationsEnabled = false;
  const auto toggles =
      Open(SelectedTab::menu_settings)->GetBelow<SettingsView>()->GetObject().AllBelow<Toggle>();
  EXPECT_EQ(SavedSettings(), 0);
  // The last one is that for journeys.
  toggles.back()->SetIsOn(false);
  // The data changes in the same call as the switch, whereas the save reaches the server later and
  // is waited for. The two combat settings show that no other switch was moved along: one stays
  // off, the other on.
  EXPECT_FALSE(settings->WorldMovementAnimationsEnabled);
  EXPECT_FALSE(settings->CombatAnimationsEnabled);
  EXPECT_TRUE(settings->CombatSpellAnimationsEnabled);
  EXPECT_TRUE(test.RunFastUntil([&] { return SavedSettings() == 1; }));
}

TEST_F(Menu, AppliesALanguageOnlyWhenTheSettingsAreLeft) {
  // Tells a restart from its absence: the number stays the same after the first visit to the
  // settings and differs after the second.
  const int32_t session = SessionNumber();
  const auto before = Culture::Provider()->Language();
  auto menu = Open(SelectedTab::menu_settings);
  finger.Tap("Русский");
  test.Advance(1);
  EXPECT_TRUE(IsShown("SETTINGS_WINDOW/LANGUAGE/WARNING"));
  finger.Tap(DialogWindow::OK_LABEL());
  test.Advance(1);
  // Going back to the device's language takes the choice of Russian away again, so the warning
  // goes and closing the menu has nothing to apply.
  finger.Tap(GameLocalization::GetValue("SETTINGS_WINDOW/LANGUAGE/DEVICE"));
  test.Advance(1);
  EXPECT_FALSE(IsShown("SETTINGS_WINDOW/LANGUAGE/WARNING")) << "nothing changes";
  menu->Close(WindowCloseReason::button);
  test.Advance(1);
  EXPECT_EQ(Culture::Provider()->Language(), before);
  EXPECT_EQ(SessionNumber(), session);

  menu = Open(SelectedTab::menu_settings);
  finger.Tap("Русский");
  test.Advance(1);
  finger.Tap(DialogWindow::OK_LABEL());
  test.Advance(1);
  // Confirming the dialog merely notes the choice. The language changes when another tab is
  // pressed, which is why "More" can still be found by its former label.
  EXPECT_EQ(Culture::Provider()->Language(), before);
  finger.Tap("More");
  EXPECT_EQ(Culture::Provider()->Language(), SystemLanguage::Russian);
  EXPECT_EQ(Preferences::Get().GetText("exp_language"), "Russian");
  // Both conditions are needed: the new session must have begun, and the game must be entered
  // again before its main screen can be read.
  EXPECT_TRUE(test.RunFastUntil([&] { return SessionNumber() != session && IsInGame(); }));
  EXPECT_TRUE(IsShown("MAIN_SCREEN/MENU"));
  EXPECT_EQ(GameLocalization::GetValue("MAIN_SCREEN/MENU"), "Меню");
  EXPECT_EQ(Windows().OpenedWindowsCount(), 0u);
}

TEST_F(Menu, OffersAnUpdateThatTheServerRecommends) {
  const auto store = Make<Store>();
  OutsideServices::Get().AppUpdates = store;
  // Whether there is an offer is looked up in a freshly opened menu, so each call closes the old
  // windows first. The result is null if nothing is offered.
  const auto offer = [&] {
    Windows().CloseAllForce();
    return Open(SelectedTab::undefined)->GetBelow<RecommendedAppUpdateView>();
  };
  // The store has an update already, but that isn't enough: the login data must recommend it, too.
  EXPECT_FALSE(offer());
  ::Game::Instance()->Login().AuthData()->Update = true;
  const auto view = offer();
  ASSERT_TRUE(view);
  finger.Tap(*view);
  test.Advance(1);
  store->running->Status = AppUpdateStatus::Downloading;
  store->running->DownloadProgress = 0.335f;
  const auto dialog = Windows().GetLastWindow<DialogWindow>();
  ASSERT_TRUE(dialog);
  finger.Tap("Update");
  test.Advance(0.1);
  // 0.335 is 33.5 percent and is shown as 34, so the number is rounded; cutting it off would give
  // 33.
  EXPECT_TRUE(Finger::FindText("34%"));
  store->running->Status = AppUpdateStatus::Downloaded;
  store->running->IsDone = true;
  test.Advance(0.6);
  // The bound of 0.9 goes with the 0.6 by which the clock has just moved. Whoever changes one has
  // to look at the other.
  EXPECT_LT(view->GetBelow<MarkerView>()->GetObject().LocalScale().x, 0.9f);
}

}  // namespace

#include "data/player/UserSettings.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Toggle.h"
#include "framework/locale/Culture.h"
#include "player/menu/MenuWindow.h"
#include "player/menu/SettingsView.h"
#include "protocol/ModMain.pb.h"
#include "tests/session/WholeGame.h"
#include "ui/tabs/TabBar.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

namespace {

class Menu : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }

  static PopupController& Windows() { return IApp::Instance().PopupController(); }
  Ref<MenuWindow> Open(SelectedTab tab, OptionsMenuLinks::Payload payload = {}) {
    const auto window = Windows().Show<MenuWindow>(Make<MenuWindowArgs>(tab, std::move(payload)));
    test.Advance(1);
    return window;
  }
  int SavedSettings() const { return Count(protocol::consts::MAIN, protocol::main::USER_SETTINGS_SAVE); }

  Finger finger{test};
};

TEST_F(Menu, OpensItsFirstTabInPlaceOfOneThatIsNotThere) {
  const auto menu = Open(SelectedTab::notifications);
  EXPECT_TRUE(menu->GetBelow<SettingsView>());
  EXPECT_EQ(menu->GetBelow<TabBar>()->SelectedIndex(), 0);
  finger.Tap("ID 1");
  EXPECT_EQ(test.device.clipboard, "1");
}

TEST_F(Menu, SavesEachSwitchAtOnceAndNothingWhenItOpens) {
  const auto settings = ::Game::Instance()->Get<IUserSettings>()->Settings();
  settings->CombatAnimationsEnabled = false;
  const auto toggles =
      Open(SelectedTab::menu_settings)->GetBelow<SettingsView>()->GetObject().AllBelow<Toggle>();
  EXPECT_EQ(SavedSettings(), 0);
  // The last one is that for journeys.
  toggles.back()->SetIsOn(false);
  EXPECT_FALSE(settings->WorldMovementAnimationsEnabled);
  EXPECT_FALSE(settings->CombatAnimationsEnabled);
  EXPECT_TRUE(settings->CombatSpellAnimationsEnabled);
  EXPECT_TRUE(test.RunFastUntil([&] { return SavedSettings() == 1; }));
}

TEST_F(Menu, AppliesALanguageOnlyWhenTheSettingsAreLeft) {
  const int32_t session = SessionNumber();
  const auto before = Culture::Provider()->Language();
  auto menu = Open(SelectedTab::menu_settings);
  finger.Tap("Русский");
  test.Advance(1);
  EXPECT_TRUE(IsShown("SETTINGS_WINDOW/LANGUAGE/WARNING"));
  finger.Tap(DialogWindow::OK_LABEL());
  test.Advance(1);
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
  EXPECT_EQ(Culture::Provider()->Language(), before);
  finger.Tap("More");
  EXPECT_EQ(Culture::Provider()->Language(), SystemLanguage::Russian);
  EXPECT_EQ(Preferences::Get().GetText("exp_language"), "Russian");
  EXPECT_TRUE(test.RunFastUntil([&] { return SessionNumber() != session && IsInGame(); }));
  EXPECT_TRUE(IsShown("MAIN_SCREEN/MENU"));
  EXPECT_EQ(GameLocalization::GetValue("MAIN_SCREEN/MENU"), "Меню");
  EXPECT_EQ(Windows().OpenedWindowsCount(), 0u);
}

}  // namespace

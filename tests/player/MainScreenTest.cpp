/*
 * Checks the main screen of a player on his isle: the purse with its running changes, the window
 * that tells of a new level, and what becomes of both around a fight, a lost line or a forced end.
 * The fixture waits for the screen and the purse, which are found separately. Levels rise on the
 * practice server and reach the client as news, while balances are set straight in the user's
 * data. FightOfATest stands for a fight in progress, and disposing of it ends the fight.
 */
#include "app/SceneAppManager.h"
#include "combat/scene/FightCover.h"
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "engine/ui/Button.h"
#include "framework/LocalProps.h"
#include "net/SrvCommand.h"
#include "player/level/UserGotNewLevelWindow.h"
#include "player/purse/CoinFlight.h"
#include "player/purse/ResourceBarView.h"
#include "player/screen/UserInterfaceView.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModSystem.pb.h"
#include "session/popups/PopupScheduleManager.h"
#include "session/user/UserManager.h"
#include "tests/combat/FightOfATest.h"
#include "tests/session/WholeGame.h"
#include "ui/canvas/AppCanvas.h"
#include "ui/windows/PopupController.h"

using namespace protocol::consts;

namespace {

/// The player stands on his isle.
class MainScreen : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    ASSERT_TRUE(test.RunFastUntil([&] {
      screen = World::Get().Root().GetBelow<UserInterfaceView>();
      return screen && Purse();
    }));
  }

  static Ref<ResourceBarView> Purse() { return World::Get().Root().GetBelow<ResourceBarView>(); }
  // Compares whole texts, so "5" isn't found in "2234".
  static bool Reads(const ResourceBarItemView& item, const std::string& amount) {
    return std::ranges::any_of(item.GetObject().AllBelow<Text>(),
                               [&](const auto& text) { return text->GetText() == amount; });
  }
  static PopupController& Windows() { return IApp::Instance().PopupController(); }
  // Raises the level on the server and hands back the window that tells of it.
  Ref<UserGotNewLevelWindow> TellOfNewLevel() {
    server.Do([this] { practice::Rise(server); });
    EXPECT_TRUE(test.RunFastUntil([] { return Windows().HasOpenWindow<UserGotNewLevelWindow>(); }));
    return Windows().GetLastWindow<UserGotNewLevelWindow>();
  }
  bool IsClosedSoon() {
    return test.RunFastUntil([] { return Windows().OpenedWindowsCount() == 0; });
  }

  Ref<UserInterfaceView> screen;
};

TEST_F(MainScreen, ChangesOfTheBalanceFollowEachOther) {
  const auto item = Purse()->TryGetResourceBarItemView(DIAMONDS);
  const auto user = ::Game::Instance()->Get<UserManager>()->User();
  // A copy, so the balance changes only through SetMoney. The player starts with 340: 1000 gives
  // +660, and 2234 after it gives +1 234, with a no-break space in the change but none in the
  // balance.
  protocol::ResourceSet money = *user->Money();
  money.set_money_real(1000);
  user->SetMoney(money);
  money.set_money_real(2234);
  user->SetMoney(money);

  EXPECT_TRUE(Reads(*item, "+660"));
  EXPECT_FALSE(Reads(*item, "+1\u00a0234")) << "one after the other";
  ASSERT_TRUE(test.RunFastUntil([&] { return Reads(*item, "+1\u00a0234"); }));
  ASSERT_TRUE(test.RunFastUntil([&] { return Reads(*item, "2234"); }));

  // What is hidden in the middle of a change shows the exact balance afterwards.
  money.set_money_real(5);
  user->SetMoney(money);
  EXPECT_TRUE(Reads(*item, "-2\u00a0229"));
  // Hiding drops the running change of 5 - 2234 = -2229. When shown again the item must read 5 at
  // once, without waiting for a count to finish.
  Purse()->GetObject().SetActive(false);
  EXPECT_TRUE(item->GetObject().AllBelow<ResourceBarDeltaView>().empty());
  item->GetAbove<ResourceBarView>()->GetObject().SetActive(true);
  EXPECT_TRUE(Reads(*item, "5"));
}

TEST_F(MainScreen, AfterAFightThePurseComesWithTheIsle) {
  const auto fight = Make<FightOfATest>();
  // The cover is closed before the scenes change, so the new purse is made while the clouds still
  // hide the isle.
  FightCover::Close(fight);
  SceneAppManager::Instance().UnloadScene(Scenes::WorldScene);
  SceneAppManager::Instance().LoadScene(Scenes::WorldScene);
  // Waits for the old screen to go as well as for the loading to end, so that the purse looked up
  // next isn't the old one.
  ASSERT_TRUE(test.RunFastUntil([&] { return !screen->IsAlive() && !SceneAppManager::Instance().IsBusy(); }));
  // The purse is expected to be inactive here, so the search has to include inactive objects.
  const Ref<ResourceBarView> purse =
      IApp::Instance().AppCanvas().ResourceBarPlace().GetBelow<ResourceBarView>(true);
  ASSERT_TRUE(purse);
  EXPECT_FALSE(purse->GetObject().IsActive()) << "above closed clouds";
  fight->Dispose();
  EXPECT_TRUE(test.RunFastUntil([&] { return purse->GetObject().IsActive(); }));
}

TEST_F(MainScreen, ALevelFromAFightIsToldBeforeASale) {
  bool isOffered = false;
  const auto sale = Make<PopupScheduleManager::Args>(PopupScheduleManager::WORLD_MOVEMENT);
  sale->RepeatTimes = 1;
  // Sets a local by reference, so the sale tells of itself without a window.
  sale->OpenAction = [&] { isOffered = true; };
  ::Game::Find<PopupScheduleManager>()->ScheduleOpenWindow(sale, {});
  const auto fight = Make<FightOfATest>();
  SceneAppManager::Instance().UnloadScene(Scenes::WorldScene);
  const auto user = ::Game::Instance()->Get<UserManager>()->User();
  const uint32_t level = user->Level();
  server.Do([this] { practice::Rise(server); });
  // The client has to know the new level before the isle returns, so that the window and the sale
  // both wait when the fight ends.
  ASSERT_TRUE(test.RunFastUntil([&] { return user->Level() > level; }));
  SceneAppManager::Instance().LoadScene(Scenes::WorldScene);
  fight->Dispose();
  ASSERT_TRUE(test.RunFastUntil([] { return Windows().HasOpenWindow<UserGotNewLevelWindow>(); }));
  // Gives the sale time to push in; it must still wait behind the level's window.
  test.Advance(0.5);
  EXPECT_FALSE(isOffered);
}

TEST_F(MainScreen, ALevelsRewardIsTaken) {
  const auto user = ::Game::Instance()->Get<UserManager>()->User();
  const double before = user->Money()->money_game();
  const auto window = TellOfNewLevel();
  EXPECT_TRUE(screen->GetObject().IsActive()) << "it doesn't fill the screen";

  EXPECT_FALSE(window->CloseButton().GetObject().IsActive()) << "it would only come back";
  window->GetRewardButton().ClickedEvent();
  EXPECT_TRUE(window->CloseButton().GetObject().IsActive());
  // Counts the coins on their way to the purse: some after the reward is taken, none once the
  // window has closed.
  const auto coins = [] { return Purse()->GetBelow<CoinFlight>()->GetObject().Children().size(); };
  EXPECT_TRUE(test.RunFastUntil([&] { return coins() > 0; }));
  ASSERT_TRUE(IsClosedSoon());
  EXPECT_EQ(coins(), 0u);
  EXPECT_EQ(user->Money()->money_game(), before + 650);
  // A window that came back for the same level would be open by now.
  test.Advance(1);
  EXPECT_EQ(Windows().OpenedWindowsCount(), 0u);
}

TEST_F(MainScreen, ALevelThatComesWhileAnotherIsToldIsToldToo) {
  const auto user = ::Game::Instance()->Get<UserManager>()->User();
  const double before = user->Money()->money_game();
  const uint32_t first = user->Level() + 1;
  // Waits for exactly this level, so that one rise is known before the next begins.
  const auto rise = [&](uint32_t level) {
    server.Do([this] { practice::Rise(server); });
    return test.RunUntil([&] { return user->Level() == level; });
  };
  const auto window = TellOfNewLevel();
  // From level 5, for example, the window opens for 6, then has to show 7 while it is still open.
  // Level 8 comes after the reward and needs a window of its own.
  ASSERT_TRUE(rise(first + 1));
  EXPECT_TRUE(Finger::FindText(std::to_string(first + 1))) << "which the server rewards";

  window->GetRewardButton().ClickedEvent();
  // The money shows that the reward has been given, so the next level can't be part of it.
  ASSERT_TRUE(test.RunUntil([&] { return user->Money()->money_game() > before; }));
  ASSERT_TRUE(rise(first + 2));
  ASSERT_TRUE(test.RunFastUntil([&] { return !window->IsAlive(); }));
  ASSERT_TRUE(test.RunFastUntil([] { return Windows().HasOpenWindow<UserGotNewLevelWindow>(); }));
  EXPECT_TRUE(Finger::FindText(std::to_string(first + 2)));
}

TEST_F(MainScreen, ALevelThatAnotherAccountHasReachedIsNotTold) {
  const auto window = TellOfNewLevel();
  const auto& player = *::Game::Instance()->Get<UserManager>()->Model();
  // Notes a level one above the player's as already told, so closing the window mustn't open
  // another for the present level.
  player.LocalProps()->SetProp(LocalProps::Scopes::User, LocalProps::Names::ReceivedNewUserLevelForNotify,
                               int64_t{player.User()->Level()} + 1);
  window->CloseButton().ClickedEvent();
  test.Advance(2);
  EXPECT_FALSE(Windows().HasOpenWindow<UserGotNewLevelWindow>());
}

TEST_F(MainScreen, ARewardThatIsRefusedOrLost) {
  const auto window = TellOfNewLevel();
  server.SetFaults({.isHolding = true});
  window->GetRewardButton().ClickedEvent();
  // While the request is pending the button is hidden, so it can't be sent twice. Losing the line
  // brings it back for another try, and the window still can't be closed without the reward.
  EXPECT_FALSE(window->GetRewardButton().GetObject().IsActive());
  server.Cut();
  server.SetFaults({});
  // A line that opens needs real time.
  ASSERT_TRUE(test.RunUntil([&] { return window->GetRewardButton().GetObject().IsActive(); }));
  EXPECT_FALSE(window->CloseButton().GetObject().IsActive());

  server.On(MAIN, protocol::main::GET_USER_LEVEL_REWARD, "error_code: -1");
  // The new session has to be there before the second press, which is to be refused by the server
  // and not lost with the line.
  ASSERT_TRUE(test.RunUntil([] { return !SrvCommand::SessionId.empty(); }));
  window->GetRewardButton().ClickedEvent();
  ASSERT_TRUE(test.RunUntil([] { return !Windows().HasOpenWindow<UserGotNewLevelWindow>(); }));
  EXPECT_TRUE(IsShownSoon("ERRORS/USER/LEVEL_REWARD/ALREADY_GET"));
}

TEST_F(MainScreen, ThePurseLeadsNobodyPastTheLastWord) {
  Finger finger{test};
  // Taps where the diamonds are, as a player would, and lets a second pass on both sides for
  // windows to come to rest. Returns how many are open then.
  const auto openWindows = [&] {
    test.Advance(1);
    finger.Tap(*Purse()->TryGetResourceBarItemView(DIAMONDS));
    test.Advance(1);
    return Windows().OpenedWindowsCount();
  };
  EXPECT_EQ(openWindows(), 1u) << "the bank";
  Windows().CloseAllForce();
  server.Disconnect(protocol::system::REPLACE_SOCKET);
  ASSERT_TRUE(test.RunFastUntil([] { return Windows().OpenedWindowsCount() == 1; }));
  // The one window is that of the disconnection. The tap that opened the bank before must add
  // nothing to it.
  EXPECT_EQ(openWindows(), 1u);
}

}  // namespace

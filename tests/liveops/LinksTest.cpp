/*
 * Follows links in the running game and checks which windows they open, and when. A link is either
 * handed to the router with Follow, which answers at once with a Followed value, or comes from the
 * device through LinkOpenedEvent and is kept until the player has arrived. Its path is walked step
 * by step, so one link can open several windows, and a step such as home holds up the ones behind
 * it. Where the moment matters, the tests look at the world's flags on every turn of the wait and
 * not just at its end.
 */
#include "data/player/UserData.h"
#include "engine/testing/Finger.h"
#include "items/bank/BankWindow.h"
#include "items/collections/CollectionsWindow.h"
#include "liveops/links/DeepLinkManager.h"
#include "player/guide/GuideControlWindow.h"
#include "player/menu/MenuWindow.h"
#include "player/profile/UserInfoWindow.h"
#include "practice/clans/Clan.h"
#include "session/combat/CombatManager.h"
#include "session/isles/WorldModel.h"
#include "session/links/IRouter.h"
#include "session/login/GameRestart.h"
#include "session/managers/WorldManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/tabs/TabBar.h"

namespace {

class Links : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    world = ::Game::Find<WorldManager>();
  }

  static PopupController& Windows() { return IApp::Instance().PopupController(); }
  static Followed Follow(const std::string& link) { return ::Game::Find<IRouter>()->Follow(link); }
  // Being at home isn't enough while a flight is still under way. Tests that start a flight of
  // their own wait for this first, or they would take the flight of the entry for theirs.
  bool HasArrived() {
    return test.RunFastUntil(
        [&] { return world->Model()->IsAtHome() && !world->Model()->IsMovingOnWorldLevel; });
  }

  Ref<WorldManager> world;
  Finger finger{test};
};

TEST_F(Links, OpenWhatTheyName) {
  EXPECT_EQ(Follow("zenthrania:/user_info/collections"), Followed::DONE);
  EXPECT_TRUE(Windows().HasOpenWindow<UserInfoWindow>());
  EXPECT_TRUE(Windows().HasOpenWindow<CollectionsWindow>());
  // The names of links never change with the letters' case.
  Follow("zenthrania:/idle?wnds=Reset");
  // "Reset" with a capital isn't taken for "reset", so both windows of the first link are still
  // open.
  EXPECT_EQ(Windows().OpenedWindowsCount(), 2u);
  Follow("zenthrania:/guide_settings?wnds=reset");
  // Spelled in small letters it closes both before the guide settings open, and the same link once
  // more opens no second window.
  EXPECT_EQ(Windows().OpenedWindowsCount(), 1u);
  Follow("zenthrania:/guide_settings");
  EXPECT_EQ(Windows().GetWindows<guide::GuideControlWindow>().size(), 1u);
  // The bank ends the way.
  Follow("zenthrania:/bank/menu?option_type=Onyx");
  EXPECT_TRUE(Windows().HasOpenWindow<BankWindow>());
  EXPECT_FALSE(Windows().HasOpenWindow<MenuWindow>());
  Follow("https://isles.example/a?b=1&b=2");
  // A web address goes to the device as it is, even with a key given twice, which makes a link of
  // the game unreadable.
  EXPECT_THAT(test.device.openedUrls, testing::ElementsAre("https://isles.example/a?b=1&b=2"));
}

TEST_F(Links, ThatLeadNowhereChangeNothing) {
  // This window has to be the only one at the end: no link below may close it, not even one that
  // asks for a reset, or open another beside it.
  Follow("zenthrania:/menu");
  // UNREADABLE is for text that doesn't parse, and a key given twice belongs there. UNKNOWN is for
  // another scheme or an unexpected host, REFUSED for a link that is understood but may not be
  // followed.
  EXPECT_EQ(Follow("nonsense"), Followed::UNREADABLE);
  EXPECT_EQ(Follow("zenthrania:/idle?wnds=reset&wnds=reset"), Followed::UNREADABLE);
  EXPECT_EQ(Follow("other:/menu"), Followed::UNKNOWN);
  EXPECT_EQ(Follow("zenthrania://somewhere/idle?wnds=reset"), Followed::UNKNOWN);
  EXPECT_EQ(Follow("zenthrania://connect.app?endpoint=tls%3A%2F%2Fevil"), Followed::REFUSED);
  // Not even the step before what isn't built.
  world->Model()->OwnUserIsle->Model()->Buildings.clear();
  // Without buildings the second step can't be done, so the link is refused as a whole: neither
  // the reset nor the collections take place.
  EXPECT_EQ(Follow("zenthrania:/collections/cave_building?wnds=reset"), Followed::REFUSED);
  // The capital makes it a step that nobody supports. It is noted in the log, and the link counts
  // as done.
  EXPECT_EQ(Follow("zenthrania:/Home"), Followed::DONE);
  EXPECT_TRUE(HasLogged("PathNode_Home_is_NotSupported"));
  Follow("zenthrania:/slots?machine_id=diamond");
  EXPECT_TRUE(HasLogged("PathNode Fault slots, Args: /slots"));
  EXPECT_EQ(Windows().OpenedWindowsCount(), 1u);
}

TEST_F(Links, GoOnWhenTheOwnIsleIsReached) {
  ASSERT_TRUE(HasArrived());
  // The first flight that ends is the one to the neighbour.
  world->GoToUserIsleById(11);
  ASSERT_TRUE(test.RunFastUntil([&] { return world->Model()->IsMovingOnWorldLevel; }));
  Follow("zenthrania:/home/collections");
  bool wasAway = false;
  // Looks at the place in the very turn in which the window first shows. A look after the wait
  // alone wouldn't tell a window opened too early from a timely one if the player got home in
  // between.
  EXPECT_TRUE(test.RunFastUntil([&] {
    wasAway = wasAway || (Windows().HasOpenWindow<CollectionsWindow>() && !world->Model()->IsAtHome());
    return Windows().HasOpenWindow<CollectionsWindow>();
  }));
  EXPECT_FALSE(wasAway);
}

TEST_F(Links, ClanHomeSaysThatThereIsNoneAndGoesOnBehindIt) {
  server.Do([this] { practice::Leave(server); });
  // The client hears from the server that the clan is left. Before that the link would still find
  // one.
  ASSERT_TRUE(test.RunUntil([] { return !::Game::Find<UserManager>()->User()->ClanData; }));
  Windows().CloseAllForce();
  Follow("zenthrania:/clan_home/collections");
  // The message about the missing clan comes first, and the rest of the path waits until its OK is
  // pressed.
  EXPECT_FALSE(Windows().HasOpenWindow<CollectionsWindow>());
  test.Advance(1);
  finger.Tap("OK");
  test.Advance(1);
  EXPECT_TRUE(Windows().HasOpenWindow<CollectionsWindow>());
}

TEST_F(Links, FromOutsideWaitForTheArrivalAndLeadThereOnce) {
  const auto links = IApp::Instance().Get<DeepLinkManager>();
  test.device.LinkOpenedEvent("zenthrania:/collections");
  // The flight of the entry may be over by now. Only if it isn't does the link have to be waiting.
  if (world->Model()->IsMovingOnWorldLevel) {
    EXPECT_EQ(Windows().OpenedWindowsCount(), 0u);
  }
  EXPECT_TRUE(test.RunFastUntil([&] { return Windows().HasOpenWindow<CollectionsWindow>(); }));
  // The link is forgotten once it has been followed, so a later arrival doesn't lead there again.
  EXPECT_FALSE(links->LinkUri());
  Windows().CloseAllForce();
  // The same one again is another wish.
  test.device.LinkOpenedEvent("zenthrania:/collections");
  EXPECT_TRUE(Windows().HasOpenWindow<CollectionsWindow>());
}

TEST_F(Links, ThatComeDuringAFlightOpenBehindIt) {
  ASSERT_TRUE(HasArrived());
  bool wasInMidAir = false;
  // Starts a flight, sends the link once the world is moving and checks that the collections open
  // after the landing. wasInMidAir is shared by both flights.
  const auto opensBehind = [&](const std::function<void()>& fly) {
    Windows().CloseAllForce();
    fly();
    ASSERT_TRUE(test.RunFastUntil([&] { return world->Model()->IsMovingOnWorldLevel; }));
    test.device.LinkOpenedEvent("zenthrania:/collections");
    EXPECT_TRUE(test.RunFastUntil([&] {
      const bool isOpen = Windows().HasOpenWindow<CollectionsWindow>();
      wasInMidAir = wasInMidAir || (isOpen && world->Model()->IsMovingOnWorldLevel);
      return isOpen;
    }));
    EXPECT_FALSE(wasInMidAir);
  };
  // To another level, and from there to an isle.
  opensBehind([&] { world->GoToClanIsleById(1001); });
  opensBehind([&] { world->GoHome(); });
  EXPECT_TRUE(world->Model()->IsAtHome());
}

TEST_F(Links, EndWithTheGame) {
  Follow("zenthrania:/bank?option_type=Diamond");
  // Absent before the restart, so the entry found afterwards can only come from it: the link was
  // still alive although its window had opened.
  EXPECT_FALSE(HasLogged("PathNode_bank_Canceled"));
  IApp::Instance().GameRestart()->Restart(::Game::Instance());
  EXPECT_TRUE(test.RunUntil([&] { return HasLogged("PathNode_bank_Canceled"); }));
}

TEST_F(Links, InTheMenuGetWhatItWasOpenedWith) {
  Windows().Show<MenuWindow>(Make<MenuWindowArgs>(SelectedTab::menu_settings,
                                                  OptionsMenuLinks::Payload{{"from", "inbox"}, {"id", "7"}}));
  test.Advance(1);
  finger.Tap("More");
  test.Advance(1);
  finger.Tap("Travel guide");
  // What the menu was opened with ends up as the query of the help address.
  EXPECT_THAT(test.device.openedUrls, testing::ElementsAre(testing::EndsWith("/help?from=inbox&id=7")));
  finger.Tap("The owl's hints");
  EXPECT_TRUE(Windows().HasOpenWindow<guide::GuideControlWindow>());
}

}  // namespace

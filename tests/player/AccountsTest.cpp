/*
 * Runs the whole game against the practice server and checks how accounts with a limited time are
 * shown, bought, extended and ended. The fixture starts the game; its tests then change the state
 * by a push of ACCOUNT_CHANGED or by raising a buy button's click event, and wait until the model
 * or the texts in the scene follow. The count of DO_EXCHANGE requests tells whether a purchase
 * really reached the server. OtherAccounts leaves the start to its tests, because their static
 * data has to be in place before the game loads it.
 */
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "engine/scene/Templates.h"
#include "engine/testing/Finger.h"
#include "player/accounts/AccountsListWindow.h"
#include "player/accounts/AccountWindow.h"
#include "practice/World.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/accounts/AccountsModel.h"
#include "session/managers/AccountsManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"
#include "views/accounts/AccountBannerViews.h"

using protocol::consts::SERVICE;

namespace {

constexpr uint32_t WORKSHOP = 3;
// 24 * 60 * 60 * 1000: the back timers in these tests are in milliseconds.
constexpr int64_t DAY = 86'400'000;

class Accounts : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    accounts = ::Game::Instance()->Get<AccountsManager>();
  }

  // Gives the account this much time by a push from the server and returns once the model no
  // longer calls it expired. When it was active before, that condition already holds, so callers
  // still wait for the text or state that the new time leads to.
  void Push(int64_t left) {
    protocol::AccountInfo news;
    news.set_account_type(WORKSHOP);
    news.set_account_id(WORKSHOP);
    news.set_back_timer(left);
    server.Do([&] { server.Push(SERVICE, protocol::services::ACCOUNT_CHANGED, news); });
    const auto account = accounts->Model()->TryGetAccount(WORKSHOP);
    EXPECT_TRUE(test.RunFastUntil([&] { return !account->IsExpired(); }));
  }
  // Finds a part of a text, so the words may stand within a longer line. The texts are collected
  // anew at every try, because windows are still being built meanwhile.
  bool IsSeenSoon(const char* words) {
    return test.RunFastUntil([&] {
      return std::ranges::any_of(World::Get().Root().AllBelow<Text>(), [&](const auto& text) {
        return text->GetText().find(words) != std::string::npos;
      });
    });
  }

  Ref<AccountsManager> accounts;
  Finger finger{test};
};

TEST_F(Accounts, AskOnlyWhileTimeIsLeftAndTellWhatCanStillBeAdded) {
  // The second case meets a limit: 27 days and a week would make 34, but only 3 are added, which
  // gives 30. With 2 days left the sum is 9, and the whole week counts.
  struct {
    int64_t left;
    const char* added;
  } const cases[] = {{2 * DAY, "You add 7d 0h"}, {27 * DAY, "only 3d 0h will be added"}};
  for (const auto& [left, added] : cases) {
    Push(left);
    ASSERT_TRUE(accounts->TryShowAccountWindow(WORKSHOP));
    ASSERT_TRUE(IsSeenSoon("A week"));
    auto& windows = IApp::Instance().PopupController();
    // Button and option are both taken by index 1, so the buttons have to stand in the order of
    // the model's Options.
    const auto week =
        windows.GetLastWindow<AccountWindow>()->GetObject().AllBelow<OptionBuyButtonItem>().at(1);
    week->ClickEvent(accounts->Model()->TryGetAccount(WORKSHOP)->Options.at(1));
    EXPECT_TRUE(IsSeenSoon(added));
    // The question is closed without an answer, which must buy nothing; the count after the loop
    // checks that. The next round also starts without this round's windows.
    windows.CloseAll(WindowCloseReason::close);
  }
  EXPECT_EQ(Count(SERVICE, protocol::services::DO_EXCHANGE), 0);
  EXPECT_FALSE(accounts->TryShowAccountWindow(99));
}

TEST_F(Accounts, OneThatBeginsWhileTheLineIsLostIsSeenAfterwards) {
  const auto account = accounts->Model()->TryGetAccount(WORKSHOP);
  accounts->ShowAccountWindow(account);
  accounts->ShowAccountWindow(account);
  ASSERT_TRUE(IsSeenSoon("Activate it"));
  const auto window = IApp::Instance().PopupController().GetLastWindow<AccountWindow>();
  const auto day = window->GetObject().AllBelow<OptionBuyButtonItem>().at(0);
  // Holding keeps the purchase pending, so that the line can be cut between the request and its
  // answer.
  server.SetFaults({.isHolding = true});
  day->ClickEvent(account->Options.at(0));
  // A second press while the first purchase is pending must not send another; the count at the end
  // stays 1.
  day->ClickEvent(account->Options.at(0));
  ASSERT_TRUE(test.RunUntil([&] { return Count(SERVICE, protocol::services::DO_EXCHANGE) > 0; }));
  server.Do([&] {
    // The cut has to come before the release, or the answer would still reach the client and
    // nothing would be left to learn after reconnecting.
    server.Cut();
    // It is paid and begins, but nobody hears of it.
    server.Release();
  });
  server.SetFaults({});
  ASSERT_TRUE(test.RunUntil([&] { return !account->IsExpired(); }));
  EXPECT_TRUE(IsSeenSoon("Extend it"));
  EXPECT_EQ(Count(SERVICE, protocol::services::DO_EXCHANGE), 1);
  EXPECT_EQ(IApp::Instance().PopupController().GetLastWindow<AccountWindow>(), window)
      << "two presses open one";
}

TEST_F(Accounts, AClanHasOneAtATimeAndItsHeadBuysIt) {
  // Looks up the window at every press and buys the first option of the first clan account,
  // whichever account is active by then.
  const auto press = [&] {
    const auto window = IApp::Instance().PopupController().GetLastWindow<AccountWindow>();
    window->GetBelow<OptionBuyButtonItem>()->ClickEvent(
        accounts->Model()->ClanAccountGroup->Nested().at(0)->Options.at(0));
  };
  ASSERT_TRUE(accounts->TryShowAccountWindow(22)) << "any of them opens all";
  ASSERT_TRUE(IsSeenSoon("No clan account is active"));
  const auto clan = ::Game::Instance()->Get<UserManager>()->User()->ClanData;
  // Without a head the player can't pass for one, so the press is refused before a request is
  // sent. The old value is kept to be put back below.
  const auto head = std::exchange(clan->HeadUser, {});
  press();
  EXPECT_TRUE(IsShownSoon("ACCOUNTS/CLANS/BUY_REJECT_REASON/CLAN_HEAD_REQ"));
  EXPECT_EQ(Count(SERVICE, protocol::services::DO_EXCHANGE), 0);
  clan->HeadUser = head;
  press();
  ASSERT_TRUE(IsSeenSoon("Active: Copper dawn"));
  press();
  EXPECT_TRUE(IsShownSoon("ACCOUNTS/CLANS/BUY_REJECT_REASON/ACCOUNT_ALREADY_ACTIVATED"));
  // Of the three presses just the second got through: the first lacked the head, the third met an
  // active account.
  EXPECT_EQ(Count(SERVICE, protocol::services::DO_EXCHANGE), 1);
}

TEST_F(Accounts, BannersOnOtherWindowsFollowThem) {
  const auto banner = Templates::Get()
                          .Parse(R"(<LiveAccountBanner account="ManufactureAccountBannerView"/>)")
                          ->Copy(&World::Get().Root())
                          ->Get<ManufactureAccountBannerView>();
  test.StepFrame();
  EXPECT_EQ(banner->CurrentState(), AccountState::NOT_ACTIVE);
  Push(2 * DAY);
  EXPECT_TRUE(IsSeenSoon("Active for 2d 0h"));
  EXPECT_EQ(banner->CurrentState(), AccountState::ACTIVE);
  // Thirty seconds, short enough to run out during the wait. No further push follows, so the
  // banner has to notice the end by itself.
  Push(30'000);
  EXPECT_TRUE(test.RunFastUntil([&] { return banner->CurrentState() == AccountState::NOT_ACTIVE; }))
      << "the server says nothing when it ends";
}

/// The game has other static data.
struct OtherAccounts : WholeGame {
  // Answers requests for the static data with the given tables and passes the others to the script
  // that was there before. That script is copied first, since the new one takes its place. Call
  // this once the tables are complete: they are packed here, and later changes to them have no
  // effect.
  void Begin(const protocol::dic::Dictionaries& tables) {
    const auto usual = test.http.script;
    test.http.script = [usual, data = practice::PackStaticData(tables)](const HttpMessage& message) {
      return message.url.find(practice::ContentServer::DATA_PATH) != std::string::npos
                 ? ScriptedHttp::Ok(data)
                 : usual(message);
    };
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }
};

TEST_F(OtherAccounts, OneWithoutPicturesStandsInTheList) {
  protocol::dic::Dictionaries tables = content.Tables();
  tables.mutable_accounts(0)->clear_assets();
  Begin(tables);
  ::Game::Instance()->Get<AccountsManager>()->ShowAccountsListWindow();
  test.Advance(0.5);
  const auto window = IApp::Instance().PopupController().GetLastWindow<AccountsListWindow>();
  ASSERT_TRUE(window);
  // The account that lost its assets is still counted; leaving it out would make three.
  EXPECT_EQ(window->GetObject().AllBelow<AccountsListItemView>().size(), 4u);
}

TEST_F(OtherAccounts, AClanWhoseAccountHasNoTabSeesTheFirstOne) {
  protocol::dic::Dictionaries tables = content.Tables();
  // The right side of the assignment is evaluated first, so rbegin() there is still the last
  // account before the addition, and below it is the new one. Thus 24 copies the last usual
  // account and 25 copies 24, each differing in nothing but its id.
  for (const uint32_t id : {24, 25}) {
    *tables.add_accounts() = protocol::dic::AccountDic(*tables.accounts().rbegin());
    tables.mutable_accounts()->rbegin()->set_account_id(id);
  }
  Begin(tables);
  const auto accounts = ::Game::Instance()->Get<AccountsManager>();
  protocol::AccountInfo news;
  news.set_account_type(25);
  news.set_account_id(25);
  news.set_back_timer(DAY);
  server.Do([&] { server.Push(SERVICE, protocol::services::ACCOUNT_CHANGED, news); });
  ASSERT_TRUE(test.RunFastUntil([&] { return !accounts->Model()->ClanAccountGroup->IsExpired(); }));
  // 21 is asked for while 25 is the active one, so the window can't simply open at the active
  // account's tab.
  ASSERT_TRUE(accounts->TryShowAccountWindow(21));
  EXPECT_TRUE(test.RunFastUntil(
      [] { return bool(Finger::FindText("A little more of everything that members put in.")); }));
}

}  // namespace

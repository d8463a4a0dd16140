/*
 * Runs the bank window in the whole game against the practice server. What is on sale comes either
 * from a scripted answer, set with Offer, or from news the server sends by itself, set off with
 * Tell; the tests then read the tabs and cards that are really shown. Purchases are checked from
 * both ends, by the balance in the client's purse and by the number of exchange commands that
 * reached the server. Much of it is about bad moments: news during a press, a window closed while
 * it fills, a line that is cut and an offer that ends too early.
 */
#include <random>

#include "data/cost/Payer.h"
#include "engine/testing/Finger.h"
#include "items/bank/BankPromotions.h"
#include "items/bank/BankWindow.h"
#include "net/SrvCommand.h"
#include "practice/player/Purse.h"
#include "practice/server/Console.h"
#include "practice/server/ReadText.h"
#include "practice/World.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/DicBank.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/managers/BankManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"
#include "views/dialogs/NotEnoughResourcesWindow.h"

using namespace protocol::services;
using protocol::consts::Resources;
using protocol::consts::SERVICE;
using protocol::dic::OptionTypesDic;
using testing::ElementsAre;

namespace {

/// So many crystals and draughts that they have to be scrolled.
const std::string CRYSTAL_OFFERS = R"(
    rewards { option_id: 102 } rewards { option_id: 103 } rewards { option_id: 104 } rewards { option_id: 105 }
    rewards { option_id: 106 } rewards { option_id: 107 } rewards { option_id: 151 } rewards { option_id: 152 }
    rewards { option_id: 101 })";
/// With something in a tab before them.
const std::string OFFERS = CRYSTAL_OFFERS + "rewards { option_id: 171 }";

// GetIntoGame has to come before whatever uses the manager. Offer may be called earlier, so that
// the game finds these goods from its start.
struct BankWindowTest : WholeGame {
  void GetIntoGame() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    manager = ::Game::Instance()->Get<BankManager>();
  }
  /// From now on the server offers these.
  void Offer(const std::string& rewards) { server.On(SERVICE, EVALUATE_PAYMENT_REWARDS, rewards); }
  /// The server tells by itself.
  void Tell(const std::string& rewards) {
    // The text names the fields of the message, so a test can write its news in one line. An empty
    // text means that nothing is on sale.
    ProtoPaymentRewardsChangedEvt news;
    practice::ReadText(rewards, "the news", news);
    server.Push(SERVICE, PAYMENT_REWARDS_CHANGED, news);
  }
  // Takes a resource or a type of option, whichever ShowBankWindow accepts. The window learns its
  // tabs only later, so this returns once one of them is selected.
  template <class Wanted>
  Ref<BankWindow> Open(Wanted wanted) {
    manager->ShowBankWindow(wanted, WindowOpenReasonSource::DefaultSource);
    const auto window = IApp::Instance().PopupController().GetLastWindow<BankWindow>();
    // An EXPECT, because an ASSERT can't be used in a function that returns a value.
    EXPECT_TRUE(test.RunUntil([&] { return window->TabBar().SelectedItem() != nullptr; }));
    return window;
  }
  // Reads the cards that exist in the list's object and not the list's data, so it shows whether
  // the display has followed.
  static std::vector<uint32_t> Shown(const BankWindow& window) {
    std::vector<uint32_t> ids;
    for (const auto& card : window.BankOptionsListView().GetObject().AllBelow<BankOptionView>()) {
      ids.push_back(card->BankOptionData()->OptionId());
    }
    return ids;
  }
  // Needs a selected tab, which Open waits for.
  static std::string Tab(const BankWindow& window) { return window.TabBar().SelectedItem()->Title; }

  Ref<BankManager> manager;
};

TEST_F(BankWindowTest, ShowsWhatIsOnSaleAndFollowsItsChanges) {
  Offer(OFFERS);
  GetIntoGame();
  // There is no tab for energy itself; it leads to the crystals, where the draughts are sold.
  EXPECT_EQ(Tab(*Open(Resources::ENERGY)), "Crystals");
  EXPECT_EQ(Tab(*Open(Resources::ONYXES)), "Onyxes");
  EXPECT_EQ(Tab(*Open(OptionTypesDic::SERVICE)), "Onyxes") << "the first one, where none has it";
  IApp::Instance().PopupController().CloseAllForce();

  const auto window = Open(OptionTypesDic::CRYSTAL_ENERGY);
  auto& list = window->BankOptionsListView();

  // News comes between the press on a tab and its end.
  Finger finger(test);
  // The finger stays down while the news arrives. Of the nine offers in this tab only 102 is left,
  // so a size of one shows that the list has been renewed before the release, which must still
  // choose the pressed tab.
  finger.Press(*Finger::FindText("Onyxes"));
  Tell("rewards { option_id: 102 } rewards { option_id: 171 }");
  ASSERT_TRUE(test.RunUntil([&] { return list.Data().size() == 1; }));
  finger.Release();
  EXPECT_EQ(Tab(*window), "Onyxes");
  window->Select(OptionTypesDic::CRYSTAL_ENERGY);
  Tell(OFFERS);
  // All nine are back, enough to scroll.
  ASSERT_TRUE(test.RunUntil([&] { return list.Data().size() == 9; }));

  // The tab before the shown one vanishes while the list is somewhere in the middle.
  list.SetScrollPosition({0, 0.5f});
  Tell(CRYSTAL_OFFERS);
  // Without 171 the tab of the onyxes has nothing to show and goes. The selected one moves to
  // another index but must stay selected, with its list where it was.
  ASSERT_TRUE(test.RunUntil([&] { return window->TabBar().Data().size() == 1; }));
  EXPECT_EQ(Tab(*window), "Crystals");
  EXPECT_EQ(Shown(*window).size(), 9u);
  EXPECT_NEAR(list.ScrollPosition().y, 0.5f, 0.1f);

  // One runs out: the server is asked once.
  const int asked = Count(SERVICE, EVALUATE_PAYMENT_REWARDS);
  // Sets what the server will answer when it is asked, already without 104. The news in the next
  // line still has it, with a timer.
  Offer("rewards { option_id: 102 } rewards { option_id: 107 }");
  Tell("rewards { option_id: 102 } rewards { option_id: 104 backtimer: 1500 } rewards { option_id: 107 }");
  ASSERT_TRUE(test.RunUntil([&] { return Shown(*window).size() == 3; }));
  ASSERT_TRUE(test.RunUntil([&] { return Shown(*window).size() == 2; }));
  // Leaves time for further questions, so that exactly one more is a real result and not just the
  // first of several.
  test.Advance(3);
  EXPECT_THAT(Shown(*window), ElementsAre(102, 107));
  EXPECT_EQ(Count(SERVICE, EVALUATE_PAYMENT_REWARDS), asked + 1);

  // All of them go, then others come.
  Tell("");
  ASSERT_TRUE(test.RunUntil([&] { return Shown(*window).empty(); }));
  Tell("rewards { option_id: 171 }");
  ASSERT_TRUE(test.RunUntil([&] { return !Shown(*window).empty(); }));
  EXPECT_THAT(Shown(*window), ElementsAre(171));
}

/// Closes the window in the middle of what fills it.
struct Closer final : Object {
  void Close() { window->Close(WindowCloseReason::outside); }
  Ref<BankWindow> window;
};

TEST_F(BankWindowTest, PaysOnceForTwoPressesAlsoWhenItIsClosedAtOnce) {
  Offer(OFFERS);
  GetIntoGame();
  const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
  const double diamonds = payer->Balance(MoneyType::DIAMONDS);
  const double crystals = payer->Balance(MoneyType::CRYSTALS);
  const auto window = Open(Resources::CRYSTALS);
  const auto card = window->BankOptionsListView().GetObject().GetBelow<BankOptionView>();
  // Option 101 is the last in the offer's text and yet the first card, so the window puts them in
  // an order of its own.
  ASSERT_EQ(card->BankOptionData()->OptionId(), 101u);
  card->BuyButtonClickEvent(*card);
  // No frame passes between the two presses, so the second must be stopped by the client itself,
  // before any answer.
  card->BuyButtonClickEvent(*card);
  window->Close(WindowCloseReason::close);
  ASSERT_TRUE(test.RunUntil([&] { return payer->Balance(MoneyType::CRYSTALS) > crystals; }));
  // The price of one purchase, 10 diamonds, is gone, and only one command has reached the server.
  EXPECT_EQ(payer->Balance(MoneyType::DIAMONDS), diamonds - 10);
  EXPECT_EQ(Count(SERVICE, DO_EXCHANGE), 1);

  // Open can't be used here: it waits for a selected tab, and that selection is the very moment at
  // which this window gets closed.
  manager->ShowBankWindow(OptionTypesDic::ONYX, WindowOpenReasonSource::DefaultSource);
  const auto closer = Make<Closer>();
  closer->window = IApp::Instance().PopupController().GetLastWindow<BankWindow>();
  // The closer listens to the change of the tab, so the window closes while the code that selects
  // the tab is still running.
  closer->window->TabBar().ChangeEvent += {closer, &Closer::Close};
  ASSERT_TRUE(test.RunUntil([&] { return !closer->window->IsAlive(); }));
  // Gives work that was begun for the closed window time to run, so that an access to something
  // gone would appear in the log.
  test.Advance(2);
  EXPECT_FALSE(HasLogged("NullReference"));
}

TEST_F(BankWindowTest, WhatIsPressedBeforeTheLoginIsBackCanBePressedAgain) {
  GetIntoGame();
  const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
  const double diamonds = payer->Balance(MoneyType::DIAMONDS);
  // One option paid with diamonds and one with real money, as both ways have to end without a
  // login.
  const auto forDiamonds = manager->BankModel()->TryGetOption(101);
  const auto forRealMoney = manager->BankModel()->TryGetOption(111);
  const auto logins = [&] { return Count(protocol::consts::AUTH2, protocol::auth2::LOGIN); };
  const int before = logins();
  // Holding begins before the cut, so the new login reaches the server but stays without an
  // answer.
  server.SetFaults({.isHolding = true});
  server.Cut();
  ASSERT_TRUE(test.RunUntil([&] { return logins() > before; }));
  for (const auto& option : {forDiamonds, forRealMoney}) {
    manager->BankController()->BuyOption(option);
    // The option must not stay in processing, or it could never be pressed again.
    EXPECT_TRUE(test.RunUntil([&] { return !option->IsProcessing(); })) << option->OptionId();
  }
  server.Release();
  // A session id is the sign that the login has been answered; only then is the purchase tried
  // again.
  ASSERT_TRUE(test.RunUntil([&] { return !SrvCommand::SessionId.empty(); }));
  manager->BankController()->BuyOption(forDiamonds);
  ASSERT_TRUE(test.RunUntil([&] { return payer->Balance(MoneyType::DIAMONDS) < diamonds; }));
  // One command in all: the tries without a login never reached the server as exchanges, nor were
  // they sent later.
  EXPECT_EQ(Count(SERVICE, DO_EXCHANGE), 1);
  EXPECT_EQ(payer->Balance(MoneyType::DIAMONDS), diamonds - 10);
}

TEST_F(BankWindowTest, OpenedWithoutALineItShowsItsBannersOnceThatIsBack) {
  server.On(SERVICE, GET_ACTIVE_PROMOTIONS, "promo_ids: 1");
  GetIntoGame();
  server.Cut();
  // The client notices the cut only after a while; until then it would still ask through the old
  // session.
  ASSERT_TRUE(test.RunUntil([] { return SrvCommand::SessionId.empty(); }));
  manager->ShowBankWindow(Resources::DIAMONDS, WindowOpenReasonSource::DefaultSource);
  const auto window = IApp::Instance().PopupController().GetLastWindow<BankWindow>();
  // The line is gone, so the banners can't have been fetched. The same window, not a new one, has
  // to show them later.
  EXPECT_FALSE(window->GetBelow<BankPromotionView>());
  EXPECT_TRUE(test.RunFastUntil([&] { return bool(window->GetBelow<BankPromotionView>()); }));
}

TEST_F(BankWindowTest, WhoRunsOutOfMoneyInTheBankIsLedToItsTab) {
  GetIntoGame();
  auto& popups = IApp::Instance().PopupController();
  const auto window = Open(Resources::CRYSTALS);
  const auto option = manager->BankModel()->TryGetOption(101);
  // Buys and waits until the option is free again, whether the purchase went through or was
  // refused.
  const auto buy = [&] {
    manager->BankController()->BuyOption(option);
    return test.RunUntil([&] { return !option->IsProcessing(); });
  };
  // Option 101 costs 10, so 9 is one too few; the 10 further down is exactly enough and must bring
  // no dialog.
  server.Do([&] { practice::Obey(server, "purse money_real: 9"); });
  ASSERT_TRUE(buy());
  const auto dialog = popups.GetLastWindow<NotEnoughResourcesWindow>();
  ASSERT_TRUE(dialog) << "one is missing";
  // Calls the button's action directly, which doesn't close the dialog, hence the Close after it.
  dialog->WindowArgs()->Buttons.at(0).ButtonCallback(*dialog);
  dialog->Close(WindowCloseReason::button);
  // The bank was open already, so it changes its tab and no second window appears.
  EXPECT_EQ(popups.GetWindows<BankWindow>().size(), 1u);
  EXPECT_EQ(popups.TopWindow(), window);
  EXPECT_EQ(Tab(*window), "Diamonds");

  server.Do([&] { practice::Obey(server, "purse money_real: 10"); });
  ASSERT_TRUE(buy());
  EXPECT_FALSE(popups.HasOpenWindow<NotEnoughResourcesWindow>());

  // Another one, before it knows its tabs.
  window->Close(WindowCloseReason::close);
  manager->ShowBankWindow(Resources::ONYXES, WindowOpenReasonSource::DefaultSource);
  // The window is asked for the onyxes and then, before it has any tabs, for the diamonds. The
  // later wish has to win.
  EXPECT_EQ(Tab(*Open(Resources::DIAMONDS)), "Diamonds");
}

TEST_F(BankWindowTest, AnOfferThatEndsBeforeTheAnswerCostsNothing) {
  GetIntoGame();
  const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
  const double diamonds = payer->Balance(MoneyType::DIAMONDS);
  const auto window = Open(Resources::CRYSTALS);
  // Option 104 is on sale only during the happy hour, which the server's console ends below.
  const auto isShown = [&] { return std::ranges::count(Shown(*window), 104u) > 0; };
  ASSERT_TRUE(isShown());
  const auto option = manager->BankModel()->TryGetOption(104);
  server.SetFaults({.isHolding = true});
  manager->BankController()->BuyOption(option);
  // The purchase has reached the server but is held there, so the offer ends between the command
  // and its answer.
  ASSERT_TRUE(test.RunUntil([&] { return Count(SERVICE, DO_EXCHANGE) == 1; }));
  server.Do([&] { practice::Obey(server, "happyhour 0"); });
  // Holding keeps back the answer to the purchase, while the news of the ended offer still comes
  // through.
  ASSERT_TRUE(test.RunUntil([&] { return !isShown(); }));
  server.Release();
  ASSERT_TRUE(test.RunUntil([&] { return !option->IsProcessing(); }));
  // The server decides only when it is released, and by then the offer is over, so nothing may be
  // paid.
  EXPECT_EQ(payer->Balance(MoneyType::DIAMONDS), diamonds);
  EXPECT_FALSE(isShown());
}

TEST_F(BankWindowTest, AThousandPressesLeaveNothingHanging) {
  GetIntoGame();
  const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
  const auto model = manager->BankModel();
  auto& popups = IApp::Instance().PopupController();
  server.Do([&] { practice::Obey(server, "purse money_real: 700"); });
  // A fixed seed gives the same thousand steps in each run, so a failure can be repeated.
  std::mt19937 random(7);
  // The count must not be zero, so the callers first check that there is a tab or a card to choose
  // from.
  const auto below = [&](size_t count) { return random() % count; };
  constexpr Resources RESOURCES[] = {Resources::CRYSTALS, Resources::DIAMONDS, Resources::ONYXES};
  // At rest means logged in and with no option still in processing; a purchase that hangs would
  // keep this false until the wait gives up.
  const auto isDone = [&] {
    return !SrvCommand::SessionId.empty() &&
           !model->AnyBankOption([](const auto& option) { return option.IsProcessing(); });
  };
  for (int step = 0; step < 1000; ++step) {
    // On a busy machine the server would else not get to answer at all.
    if (step % 50 == 0) {
      ASSERT_TRUE(test.RunUntil(isDone));
    }
    // Looked up at each step, as the former one may have closed the window or opened another.
    const auto window = popups.GetLastWindow<BankWindow>();
    // Of a hundred values, 0 cuts the line, 1 to 9 open the bank, 10 to 14 close the top window,
    // 15 to 24 change the tab, 25 to 59 press a card and the rest let a frame pass. A step that
    // isn't possible falls through: 20 with a window that has no tabs yet tries a card, and
    // without a window it becomes a frame.
    const size_t what = below(100);
    if (what == 0) {
      server.Cut();
    } else if (what < 10) {
      manager->ShowBankWindow(RESOURCES[below(3)], WindowOpenReasonSource::DefaultSource);
    } else if (what < 15 && popups.TopWindow()) {
      popups.TopWindow()->Close(WindowCloseReason::close);
    } else if (what < 25 && window && !window->TabBar().Data().empty()) {
      window->TabBar().SelectByIndex(static_cast<int>(below(window->TabBar().Data().size())));
    } else if (what < 60 && window) {
      const auto cards = window->BankOptionsListView().GetObject().AllBelow<BankOptionView>();
      if (!cards.empty()) {
        auto& card = *cards[below(cards.size())];
        // Leaves out the cards that carry an external price, so the steps only spend what is in
        // the purse.
        if (card.BankOptionData() && card.BankOptionData()->ExtPrice.ExtPriceValue == 0) {
          card.BuyButtonClickEvent(card);
        }
      }
    } else {
      test.StepFrame();
    }
    // Checked after every step: however often it is asked for, the bank must never be open twice.
    EXPECT_LE(popups.GetWindows<BankWindow>().size(), 1u);
  }
  ASSERT_TRUE(test.RunUntil(isDone));
  double left = 0;
  // The server's purse is the truth that the client is measured against, read only after all
  // purchases have ended.
  server.Do([&] { left = server.Remembered<practice::Purse>().Amounts().money_real(); });
  // Less than at the start, so the presses really bought something and the comparison below isn't
  // between two untouched purses.
  EXPECT_LT(left, 700);
  EXPECT_TRUE(test.RunUntil([&] { return payer->Balance(MoneyType::DIAMONDS) == left; }))
      << payer->Balance(MoneyType::DIAMONDS) << " instead of " << left;
  EXPECT_FALSE(HasLogged("NullReference"));
}

}  // namespace

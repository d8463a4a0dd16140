#include "data/cost/Payer.h"
#include "items/bank/BankWindow.h"
#include "practice/ReadText.h"
#include "protocol/DicBank.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/managers/BankManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/windows/PopupController.h"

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
    ProtoPaymentRewardsChangedEvt news;
    practice::ReadText(rewards, "the news", news);
    server.Push(SERVICE, PAYMENT_REWARDS_CHANGED, news);
  }
  template <class Wanted>
  Ref<BankWindow> Open(Wanted wanted) {
    manager->ShowBankWindow(wanted, WindowOpenReasonSource::DefaultSource);
    const auto window = IApp::Instance().PopupController().GetLastWindow<BankWindow>();
    EXPECT_TRUE(test.RunUntil([&] { return window->TabBar().SelectedItem() != nullptr; }));
    return window;
  }
  static std::vector<uint32_t> Shown(const BankWindow& window) {
    std::vector<uint32_t> ids;
    for (const auto& card : window.BankOptionsListView().GetObject().AllBelow<BankOptionView>()) {
      ids.push_back(card->BankOptionData()->OptionId());
    }
    return ids;
  }
  static std::string Tab(const BankWindow& window) { return window.TabBar().SelectedItem()->Title; }

  Ref<BankManager> manager;
};

TEST_F(BankWindowTest, ShowsWhatIsOnSaleAndFollowsItsChanges) {
  Offer(OFFERS);
  GetIntoGame();
  EXPECT_EQ(Tab(*Open(Resources::ENERGY)), "Crystals");
  EXPECT_EQ(Tab(*Open(Resources::ONYXES)), "Onyxes");
  EXPECT_EQ(Tab(*Open(OptionTypesDic::SERVICE)), "Onyxes") << "the first one, where none has it";
  IApp::Instance().PopupController().CloseAllForce();

  // The tab before the shown one vanishes while the list is somewhere in the middle.
  const auto window = Open(OptionTypesDic::CRYSTAL_ENERGY);
  auto& list = window->BankOptionsListView();
  list.SetScrollPosition({0, 0.5f});
  Tell(CRYSTAL_OFFERS);
  ASSERT_TRUE(test.RunUntil([&] { return window->TabBar().Data().size() == 1; }));
  EXPECT_EQ(Tab(*window), "Crystals");
  EXPECT_EQ(Shown(*window).size(), 9u);
  EXPECT_NEAR(list.ScrollPosition().y, 0.5f, 0.1f);

  // One runs out: the server is asked once.
  const int asked = Count(SERVICE, EVALUATE_PAYMENT_REWARDS);
  Offer("rewards { option_id: 102 } rewards { option_id: 107 }");
  Tell("rewards { option_id: 102 } rewards { option_id: 104 backtimer: 1500 } rewards { option_id: 107 }");
  ASSERT_TRUE(test.RunUntil([&] { return Shown(*window).size() == 3; }));
  ASSERT_TRUE(test.RunUntil([&] { return Shown(*window).size() == 2; }));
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
  ASSERT_EQ(card->BankOptionData()->OptionId(), 101u);
  card->BuyButtonClickEvent(*card);
  card->BuyButtonClickEvent(*card);
  window->Close(WindowCloseReason::close);
  ASSERT_TRUE(test.RunUntil([&] { return payer->Balance(MoneyType::CRYSTALS) > crystals; }));
  EXPECT_EQ(payer->Balance(MoneyType::DIAMONDS), diamonds - 10);
  EXPECT_EQ(Count(SERVICE, DO_EXCHANGE), 1);

  manager->ShowBankWindow(OptionTypesDic::ONYX, WindowOpenReasonSource::DefaultSource);
  const auto closer = Make<Closer>();
  closer->window = IApp::Instance().PopupController().GetLastWindow<BankWindow>();
  closer->window->TabBar().ChangeEvent += {closer, &Closer::Close};
  ASSERT_TRUE(test.RunUntil([&] { return !closer->window->IsAlive(); }));
  test.Advance(2);
  EXPECT_FALSE(HasLogged("NullReference"));
}

}  // namespace

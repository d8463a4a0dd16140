/*
 * Follows a purchase for real money from the press to the diamonds. BuyOption keeps a payload and
 * asks the store; the store hands over a product with a receipt, the receipt goes to the server
 * over HTTP, and the store gets its confirmation once the server's verdict has arrived.
 * ScriptedStore and the script for the receipt's address are set in the fixture's constructor,
 * before a game starts. The store belongs to the test and outlives each game, so a purchase begun
 * in one can end in the next.
 */
#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "data/cost/Payer.h"
#include "engine/MainThread.h"
#include "engine/Time.h"
#include "items/store/UiapWrapperGoogle.h"
#include "practice/server/Console.h"
#include "practice/World.h"
#include "session/bank/BankController.h"
#include "session/bank/UIAPBillingModel.h"
#include "session/login/GameRestart.h"
#include "session/managers/BankManager.h"
#include "session/managers/BillingManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"

using namespace bank;

namespace {

/// What these players log in with.
constexpr const char* LUMI = "any";
constexpr const char* KIM = "newcomer/5/Kim";

/// It does only what the test says.
class ScriptedStore final : public IStore {
 public:
  void Start(const std::vector<StoreProduct>& wanted, IStoreListener& heard) override {
    // Remembered even when the store is mute, so a test can give the late answer itself.
    listener = &heard;
    products = wanted;
    for (auto& product : products) {
      product.IsAvailable = true;
    }
    if (!isMute) {
      // Posted and not called directly, so the listener hears of it only after Start has returned.
      MainThread::Post([this] { listener->OnInitialized(products); });
    }
  }
  void Buy(const std::string& id) override { bought.push_back(id); }
  /// What has been handed over and not confirmed comes again.
  void Deliver() override {
    // Each product is captured by value, so it stays whole when Confirm has meanwhile removed it
    // from those paid.
    for (const StoreProduct& product : std::vector(paid)) {
      MainThread::Post([this, product] { listener->ProcessPurchase(product); });
    }
  }
  void Confirm(const StoreProduct& product) override {
    confirmed.push_back(product.Id);
    // By receipt, because two purchases of one product share the same id.
    std::erase_if(paid, [&](const auto& each) { return each.Receipt == product.Receipt; });
  }

  // The id has to be among the products, as the result of the search is used unchecked.
  StoreProduct Product(const std::string& id) const {
    return *std::ranges::find(products, id, &StoreProduct::Id);
  }
  void HandOver(const std::string& id, const std::string& order) {
    StoreProduct product = Product(id);
    const std::string record =
        fmt::format(R"({{"orderId":"{}","productId":"{}","purchaseState":"Purchased","purchaseTime":{}}})",
                    order, id, Time::UtcMillis());
    // JSON within JSON: the record is a text inside the payload, and the payload is itself a text
    // inside the receipt. The order's name is part of the record and tells one purchase from
    // another.
    product.Receipt =
        nlohmann::json{{"Store", "Practice"}, {"Payload", nlohmann::json{{"json", record}}.dump()}}.dump();
    // Added before the listener hears of it, so that a confirmation given at once finds it here.
    paid.push_back(product);
    listener->ProcessPurchase(product);
  }

  IStoreListener* listener = nullptr;
  std::vector<StoreProduct> products;
  std::vector<StoreProduct> paid;
  std::vector<std::string> bought;
  std::vector<std::string> confirmed;
  bool isMute = false;
};

/// Lumi in the game, with 340 diamonds.
struct StoreTest : WholeGame {
  StoreTest() {
    AppParts::Get().UiapWrapper = [this](IApp&) -> Ref<Object> { return Make<UiapWrapperGoogle>(store); };
    // The script from before is kept and still answers whatever isn't a receipt.
    const auto others = test.http.script;
    test.http.script = [this, others](const HttpMessage& message) -> std::optional<HttpAnswer> {
      if (!message.url.ends_with("/receipt")) {
        return others(message);
      }
      ++receipts;
      // The server deals with the receipt even if the answer is to be lost: it has seen it and may
      // have paid out, while the client knows only a timeout.
      const std::string answer = content.AnswerForm("receipt", {message.form.begin(), message.form.end()});
      return isAnswerLost ? ScriptedHttp::Ended(HttpState::TIMED_OUT) : ScriptedHttp::Ok(answer);
    };
  }

  void Open() {
    Start();
    ASSERT_TRUE(GetsIntoGame());
  }
  static Ref<BankManager> Bank() { return ::Game::Instance()->Get<BankManager>(); }
  static Ref<BankOptionData> Option(const std::string& id) { return Bank()->BankModel()->TryGetOption(id); }
  static double Diamonds() {
    return ::Game::Instance()->Get<UserManager>()->Payer()->Balance(MoneyType::DIAMONDS);
  }
  static DevPayloadPrefs& Payloads() {
    return *static_cast<UIAPBillingModel&>(*::Game::Instance()->Get<BillingManager>()->Model()).PayloadPrefs;
  }
  /// Until the store is asked for money.
  void Press(const std::string& id) {
    // Earlier purchases are already counted, so only a new request to the store ends the wait.
    const size_t before = store->bought.size();
    Bank()->BankController()->BuyOption(Option(id));
    ASSERT_TRUE(test.RunUntil([&] { return store->bought.size() > before; }));
  }

  /// Begins the next game as this player; what is done meanwhile meets no game at all.
  void StartAnew(
      const std::string& token, const std::function<void()>& meanwhile = [] {}) {
    Preferences::Get().SetText("QuickAuth", R"({"ProviderId":111,"UserId":"me","Token":")" + token + "\"}");
    // Holding on to the old game lets the waits below see it end and tell the new one from it.
    const auto before = ::Game::Instance();
    IApp::Instance().GameRestart()->Restart(before);
    ASSERT_TRUE(test.RunUntil([&] { return !before->IsInit(); }));
    // The old game is over and the next isn't there yet, so what the store hands over now is heard
    // by neither.
    meanwhile();
    ASSERT_TRUE(test.RunUntil([&] { return ::Game::Instance() != before && IsInGame(); }));
  }

  const Ref<ScriptedStore> store = Make<ScriptedStore>();
  int receipts = 0;
  bool isAnswerLost = false;
};

TEST_F(StoreTest, AReceiptThatTheServerHasSeenBringsNothingMore) {
  Open();
  Press("111");
  EXPECT_EQ(Payloads().Count(), 1u) << "kept before the store asks for money";

  // The line is lost just now: neither the answer nor the news of the diamonds arrive.
  server.Refuse();
  server.Cut();
  isAnswerLost = true;
  store->HandOver("111", "first");
  store->HandOver("111", "first");
  // More than one receipt has been sent and each answer was lost. Without a verdict nothing may be
  // confirmed, or the store would never bring the purchase again.
  ASSERT_TRUE(test.RunUntil([&] { return receipts > 1; }));
  EXPECT_TRUE(store->confirmed.empty());

  isAnswerLost = false;
  server.Accept();
  EXPECT_TRUE(IsShownSoon("BANK/BUY_OPTION_COMPLETE_MESSAGE"));
  ASSERT_TRUE(test.RunFastUntil([&] { return Diamonds() != 340; }));
  EXPECT_THAT(store->confirmed, testing::ElementsAre("111"));
  // 340 and 100 once, although the server has seen the receipt several times.
  EXPECT_EQ(Diamonds(), 440);
  EXPECT_EQ(Payloads().Count(), 0u);
  EXPECT_FALSE(Option("111")->IsProcessing());
}

TEST_F(StoreTest, WhoHasAskedForItGetsItWhoeverIsLoggedIn) {
  constexpr uint64_t SOMEBODY = 77;
  Open();
  Press("111");
  // A deferred purchase frees the option at once, but its payload stays for the day it is paid.
  store->listener->OnPurchaseDeferred(store->Product("111"));
  EXPECT_FALSE(Option("111")->IsProcessing());
  // As if he had gone meanwhile.
  const std::string payload = Payloads().GetAll(111).at(0);
  Payloads().Reset();
  // The same payload now belongs to user 77, as if he had asked for it.
  Payloads().TryAdd(payload, SOMEBODY);

  Press("111");
  EXPECT_EQ(Payloads().Count(), 2u);
  // The failure takes away only the payload of the player who is logged in; that of user 77 has to
  // stay, since his purchase may still come.
  store->listener->OnPurchaseFailed(store->Product("111"),
                                    {PurchaseFailureDescription::DuplicateTransaction});
  EXPECT_THAT(Payloads().GetAll(111), testing::ElementsAre(payload));

  store->HandOver("111", "first");
  ASSERT_TRUE(test.RunUntil([&] { return !store->confirmed.empty(); }));
  EXPECT_EQ(Payloads().Count(), 0u);
  EXPECT_FALSE(HasLogged("HandlePurchaseSuccess")) << "it isn't his purchase";
}

TEST_F(StoreTest, ARefusedReceiptEndsThePurchase) {
  Open();
  // A refusal is a verdict too: the purchase is confirmed, so the store doesn't bring it again,
  // and the payload goes, but no diamonds come.
  server.Do([&] { practice::Obey(server, "receipts refused"); });
  Press("111");
  store->HandOver("111", "first");
  EXPECT_TRUE(IsShownSoon("BILLING/RECEIPT_REFUSED"));
  EXPECT_THAT(store->confirmed, testing::ElementsAre("111"));
  EXPECT_EQ(Payloads().Count(), 0u);
  EXPECT_EQ(Diamonds(), 340);
  EXPECT_FALSE(Option("111")->IsProcessing()) << "he may try again";
}

TEST_F(StoreTest, AStoreThatNeverAnswersHoldsNobodyUp) {
  // Set before the game starts, because the store is asked for its products on the way in.
  store->isMute = true;
  Open();
  const auto diamonds = [] {
    return Bank()->BankModel()->GetOptionsByType(protocol::dic::OptionTypesDic::DIAMOND).size();
  };
  EXPECT_EQ(diamonds(), 0u);
  store->listener->OnInitialized(store->products);
  EXPECT_TRUE(test.RunUntil([&] { return diamonds() > 0; })) << "better late than never";
}

TEST_F(StoreTest, WhatTheServerCouldNotPrepareIsGivenUp) {
  Open();
  // The server's answer is held back and then lost with the line. The store must not have been
  // asked for money by then, and neither the payload nor the lock on the option may remain.
  server.SetFaults({.isHolding = true});
  const auto option = Option("111");
  Bank()->BankController()->BuyOption(option);
  EXPECT_TRUE(option->IsProcessing());
  server.Cut();
  EXPECT_TRUE(test.RunUntil([&] { return !option->IsProcessing(); }));
  EXPECT_TRUE(store->bought.empty());
  EXPECT_EQ(Payloads().Count(), 0u);
}

TEST_F(StoreTest, APurchaseOutlivesTheGameThatAskedForIt) {
  Open();
  Press("111");
  StartAnew(LUMI, [&] { store->HandOver("111", "while there was no game"); });
  ASSERT_TRUE(test.RunUntil([&] { return store->confirmed.size() == 1 && Diamonds() != 340; }));
  EXPECT_EQ(Diamonds(), 440);
  EXPECT_TRUE(HasLogged("HandlePurchaseSuccess")) << "he is told";

  // The receipt is on its way when the next game begins.
  Press("111");
  isAnswerLost = true;
  const int before = receipts;
  store->HandOver("111", "on its way");
  ASSERT_TRUE(test.RunUntil([&] { return receipts > before; }));
  // The first answer is lost, and the receipt comes through only when the next game sends it
  // again.
  StartAnew(LUMI, [&] { isAnswerLost = false; });
  ASSERT_TRUE(test.RunUntil([&] { return store->confirmed.size() == 2; }));
  // Time for a second payment to show itself: 340 and twice 100 make 540, and no more.
  test.Advance(3);
  EXPECT_EQ(Diamonds(), 540) << "once";

  Press("111");
  // The failure, too, comes between two games. The next one has to clear the payload and leave the
  // option free.
  StartAnew(LUMI, [&] {
    store->listener->OnPurchaseFailed(store->Product("111"), {PurchaseFailureDescription::UserCancelled});
  });
  EXPECT_EQ(Payloads().Count(), 0u);
  EXPECT_FALSE(Option("111")->IsProcessing());
}

TEST_F(StoreTest, WhatOneHasPaidForIsHisInTheGameOfAnother) {
  Open();
  Press("111");
  // Lumi's receipt arrives while Kim's game begins, so it is settled there under the payload that
  // Lumi left.
  StartAnew(KIM, [&] { store->HandOver("111", "of Lumi"); });
  const double diamonds = Diamonds();
  ASSERT_NE(diamonds, 340) << "it is somebody else";
  Press("111");
  ASSERT_TRUE(test.RunUntil([&] { return store->confirmed.size() == 1; }));
  test.Advance(1);
  // Kim gains nothing from it. The one payload that remains is that of Kim's own purchase, for
  // which the store has handed over nothing yet.
  EXPECT_EQ(Diamonds(), diamonds);
  EXPECT_TRUE(Option("111")->IsProcessing()) << "his own purchase goes on";
  EXPECT_EQ(Payloads().Count(), 1u);
  StartAnew(LUMI);
  // The 100 diamonds were waiting with Lumi: 340 have become 440.
  EXPECT_EQ(Diamonds(), 440);
}

}  // namespace

/*
 * Puts the web bank through its purchases with scripted answers in place of the network. A
 * purchase passes from the controller over the game line for payment data, then to the bank by
 * HTTP if the balance covers the price, or to a page window if it does not. The fixture's HTTP
 * script notes each request in `asked` and `payload` and replies through `answer`, which the tests
 * swap as they go. `Run` has to come before `Buy`, since it starts the controller and gives it a
 * balance to compare with the price.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "data/player/UserData.h"
#include "engine/text/Uri.h"
#include "framework/EventBus.h"
#include "framework/text/UriQuery.h"
#include "items/bank/BankConfirmBuyOptionWindow.h"
#include "items/store/ZenthraBankPageBillingProvider.h"
#include "items/store/ZenthraBankWindow.h"
#include "items/store/ZnBillingController.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankModel.h"
#include "session/bank/ZnBillingModel.h"
#include "session/managers/ProgressSaverManager.h"
#include "session/tokens/TokenProvider.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/ui/TestApp.h"
#include "ui/windows/PopupController.h"

using namespace bank;
using protocol::services::ProtoGetPaymentDataAns;
using testing::ElementsAre;
using testing::StartsWith;

namespace {

// The "%" and "&" in the option's text would damage a query if they went into it unescaped.
// "dollar,dollars" is where the tests get the "4.99 dollars" they tap.
constexpr const char* ROWS = R"(
    parameters { name: "default_currency_code" value: "USD" }
    currencies { currency_id: 1 currency_code: "USD" messages { content_string_id: 165 message: "dollar,dollars" } }
    option_types { option_type: 0 tab_id: 1 } payment_tabs { tab_id: 1 }
    diamond_options {
      payment_option {
        base_option { option_id: 42 external_money { currency_id: 1 external_money: 4.99 } is_discount: true }
      }
      messages { content_string_id: 37 message: "100% & more" }
    }
)";

/// The bank is what `answer` says; the player has confirmed who he is.
struct WebBankTest : testing::Test {
  WebBankTest() {
    // `answer` is looked up at each request, so a test can replace it between two steps without
    // touching the script. A request without an action throws out of `at`.
    app.test.http.script = [this](const HttpMessage& message) {
      const auto query = UriQuery::ToDictionary(Uri::Parse(message.url)->query);
      asked.push_back(UrlDecode(query.at("action")));
      // Overwritten by each request and emptied by one without a payload, so it tells of the last
      // request alone.
      payload = query.contains("payload") ? UrlDecode(query.at("payload")) : "";
      return answer(asked.back());
    };
    game->Add<IDictProvider>(dicts);
    game->Add<ProgressSaverManager>(Make<ProgressSaverManager>(game));
    // One entry is enough to count as confirmed. With an empty list `BuyOption` sends nothing, as
    // GivesUpWhatTheServerRefuses checks.
    user->RefAccounts.push_back(std::make_shared<protocol::RefAccountInfo>());
    provider = Make<ZenthraBankPageBillingProvider>(
        "https://bank.test/pay?lang=en",
        Make<ZenthraBankService>("https://bank.test/api?shop=7", Make<FixedTokenSource>("key"), 60));
    billing = Make<ZnBillingModel>(nullptr, provider, game, user);
    controller = Make<ZnBillingController>(nullptr, billing, events);
    option = Make<BankModel>(user, dicts, billing)->TryGetOption(42);
    events->BuyOptionErrorEvent += [this](const auto&) { ++failed; };
  }
  ~WebBankTest() override {
    controller->End();
    Game::SetInstance({});
  }

  // `balance` is pasted into the JSON unquoted: "4.99" gives a number, while "no number" gives a
  // body that cannot be parsed.
  void Run(const std::string& balance) {
    answer = [balance](const std::string&) { return ScriptedHttp::Ok(R"({"balance":)" + balance + "}"); };
    controller->Run();
    app.test.Advance(0.1);
  }
  // Presses the option and plays the server's part: `code` 0 lets the purchase go on, another one
  // refuses it. The payload holds "&", "#" and "+", which would be cut off or changed in an
  // address if they were not escaped.
  void Buy(int code = 0) {
    controller->BuyOption(option);
    line->Answer<ProtoGetPaymentDataAns>([&](auto& data) {
      data.set_error_code(code);
      data.set_json_payload(R"({"a":"b&c#d+e"})");
    });
    app.test.Advance(0.3);
  }

  // Members are built in this order, and `factory` takes `line`, so `line` has to stand before it.
  TestApp app;
  const Ref<EventBus> bus = Make<EventBus>();
  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  ServiceFactory factory{line, Make<AppScope>()};
  const Ref<SmallGame> game = SmallGame::Run();
  const Ref<GivenDicts> dicts = Make<GivenDicts>(ROWS);
  const Ref<UserData> user = Make<UserData>(std::make_shared<protocol::UserInfo>());
  const Ref<BillingEvents> events = Make<BillingEvents>();
  Ref<ZenthraBankPageBillingProvider> provider;
  Ref<ZnBillingModel> billing;
  Ref<ZnBillingController> controller;
  Ref<BankOptionData> option;
  int failed = 0;

  // Empty until a test or `Run` sets it; a request that came earlier would throw
  // std::bad_function_call.
  std::function<HttpAnswer(const std::string& action)> answer;
  std::vector<std::string> asked;
  std::string payload;
};

TEST_F(WebBankTest, ReadsTheBalance) {
  struct {
    const char* body;
    double balance;
  } constexpr CASES[] = {{R"({"balance":4.99})", 4.99},
                         {R"({"balance":0})", 0},
                         {R"({"error_code":-1,"balance":5})", NAN},
                         {"<html>", NAN}};
  for (const auto& [body, balance] : CASES) {
    answer = [body = std::string(body)](const std::string&) { return ScriptedHttp::Ok(body); };
    // Neither an expected balance nor NaN, so a callback that is not called fails the check.
    double read = -1;
    provider->GetBalance([&](double value) { read = value; });
    app.test.Advance(0.1);
    // NaN is not equal even to itself, so an unreadable balance needs the second half of the
    // condition.
    EXPECT_TRUE(read == balance || (std::isnan(read) && std::isnan(balance))) << body;
  }
  // The address already has a query, so the action is joined with "&" and not with a second "?".
  // What follows "rnd=" is left open.
  EXPECT_THAT(app.test.http.sent[0].url, StartsWith("https://bank.test/api?shop=7&action=getbalance&rnd="));
}

TEST_F(WebBankTest, PaysOnceFromTheAccount) {
  // Exactly the price: 4.99 against 4.99 is still enough to pay from the account.
  Run("4.99");
  EXPECT_TRUE(billing->IsPurchasesAvailable());
  Buy();
  // Forgets the balance request made by `Run`, so that the list below starts with the payment.
  asked.clear();
  answer = [](const std::string& action) {
    return action == "drawmoney" ? ScriptedHttp::Ended(HttpState::TIMED_OUT)
                                 : ScriptedHttp::Ok(R"({"balance":0})");
  };
  app.finger.Tap("4.99 dollars");
  // Long enough for a repeated payment to show up in `asked`. After the timeout the balance is
  // asked for instead, and its 0 is taken over without an error being told.
  app.test.Advance(200);
  EXPECT_THAT(asked, ElementsAre("drawmoney", "getbalance")) << "the money may have been taken";
  EXPECT_EQ(billing->Balance, 0);
  EXPECT_EQ(failed, 0);
}

TEST_F(WebBankTest, SendsWhatIsBought) {
  Run("10");
  Buy();
  answer = [](const std::string&) { return ScriptedHttp::Ok("{}"); };
  app.finger.Tap("4.99 dollars");
  app.test.Advance(0.3);
  // The text arrives whole after unescaping, and `isPromo` is true because the row has
  // `is_discount`. The payload is still that of the payment, so no request without one has
  // followed it.
  EXPECT_EQ(
      payload,
      R"([{"service_id":42,"service_name":"100% & more","other_price":4.99,"currency_code":"USD","isPromo":true}])");
  EXPECT_EQ(failed, 1) << "an answer without a result is none";
}

TEST_F(WebBankTest, OpensThePageForWhatTheAccountLacks) {
  // The price is 4.99 and the account has 4, so the page is opened for 0.99. In doubles the
  // difference comes to 0.9900000000000002, so the amount checked below must have been rounded on
  // its way.
  Run("4");
  Buy();
  const auto windows = app.PopupController().GetWindows<ZenthraBankWindow>();
  ASSERT_EQ(windows.size(), 1u);
  const auto page = Uri::Parse(windows[0]->WindowArgs()->Uri);
  ASSERT_TRUE(page);
  const auto query = UriQuery::ToDictionary(page->query);
  // The provider's own address has "lang=en", which must survive when the purchase is added to it.
  EXPECT_EQ(query.at("lang"), "en");
  EXPECT_EQ(UrlDecode(query.at("custom")), R"({"a":"b&c#d+e"})");
  EXPECT_THAT(UrlDecode(query.at("purchase")), R"({"amount":0.99,"currency":"USD"})");
}

TEST_F(WebBankTest, GivesUpWhatTheServerRefuses) {
  Run("10");
  Buy(ProtoGetPaymentDataAns::CHECK_RESTRICTION_FAILED);
  EXPECT_EQ(failed, 1);
  EXPECT_FALSE(billing->CurrentOption);
  // The one request is that of `Run`: after a refusal the bank is not asked for money.
  EXPECT_THAT(asked, ElementsAre("getbalance"));

  const size_t sent = line->sent.size();
  user->RefAccounts.clear();
  controller->BuyOption(option);
  EXPECT_EQ(line->sent.size(), sent) << "nobody knows yet who he is";
}

TEST_F(WebBankTest, IsAskedAgainIfItWasSilentAtFirst) {
  Run("no number");
  // The balance is still unreadable here, so this press cannot make purchases available. The next
  // one meets a bank that answers 10.
  controller->BuyOption(option);
  app.test.Advance(0.3);
  EXPECT_FALSE(billing->IsPurchasesAvailable());
  answer = [](const std::string&) { return ScriptedHttp::Ok(R"({"balance":10})"); };
  controller->BuyOption(option);
  app.test.Advance(0.3);
  // Clears away what the earlier presses may have opened, so that the one window counted below
  // comes from `Buy`.
  app.PopupController().CloseAllForce();
  Buy();
  EXPECT_EQ(app.PopupController().GetWindows<BankConfirmBuyOptionWindow>().size(), 1u);
}

TEST_F(WebBankTest, IsAskedAgainForWhatWasSpentWhileTheLineWasLost) {
  Run("10");
  answer = [](const std::string&) { return ScriptedHttp::Ok(R"({"balance":4})"); };
  // Stands for a new login after a lost line. Nobody presses anything, yet the balance must go
  // from 10 to 4.
  RequestOwners::TellLoggedIn();
  app.test.Advance(0.1);
  EXPECT_EQ(billing->Balance, 4);
}

TEST_F(WebBankTest, AsksOnceForTwoQuickPresses) {
  Run("10");
  const size_t before = line->sent.size();
  // The first press is still unanswered when `Buy` presses again, so both share one request and
  // one window.
  controller->BuyOption(option);
  Buy();
  EXPECT_EQ(line->sent.size(), before + 1);
  EXPECT_EQ(app.PopupController().GetWindows<BankConfirmBuyOptionWindow>().size(), 1u);
  app.PopupController().CloseAllForce();
  Buy();
  EXPECT_EQ(line->sent.size(), before + 2) << "he has thought better of it";

  // This request loses its line before it is answered. It counts as the third, and the press in
  // `Buy` as the fourth, so a lost answer must not block the option for good.
  controller->BuyOption(option);
  line->SetState(ConnectionStates::CLOSE);
  app.test.Advance(0.1);
  line->SetState(ConnectionStates::OPEN);
  Buy();
  EXPECT_EQ(line->sent.size(), before + 4);
}

}  // namespace

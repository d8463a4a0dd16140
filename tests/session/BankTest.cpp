/*
 * Covers the bank from its dictionary rows to a purchase: which options are on sale and in what
 * order, how prices are written, what happens to exchanges, payments and bonuses, and how purchase
 * payloads and currency rates are kept. In the bank tests the server's offers, the store's
 * products and the dictionaries meet in the model, while the controller sends requests that the
 * test answers over a scripted connection. An option paid with real money needs both an offer from
 * the server and a product in the store. The payload and rate tests do without the game and use
 * just the engine's stored preferences, files and HTTP.
 */
#include <gmock/gmock.h>

#include "data/cost/Money.h"
#include "data/items/ArtikulData.h"
#include "data/player/UserData.h"
#include "engine/io/Files.h"
#include "engine/io/Preferences.h"
#include "engine/testing/TestEngine.h"
#include "engine/text/Format.h"
#include "framework/bus/AppScope.h"
#include "framework/EventBus.h"
#include "framework/time/BackTime.h"
#include "framework/TriggersAccumulator.h"
#include "net/PlayerNotices.h"
#include "net/services/ServicesService.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankController.h"
#include "session/bank/CurrencyConverter.h"
#include "session/bank/PaymentBonus.h"
#include "session/bank/PurchaseProcess.h"
#include "session/bank/UIAPBillingModel.h"
#include "session/bank/ZnBillingModel.h"
#include "session/billing/BillingEvents.h"
#include "tests/data/GivenDicts.h"
#include "tests/framework/SmallGame.h"
#include "tests/net/ScriptedConnection.h"
#include "tests/session/Till.h"

using namespace bank;
using namespace protocol::services;
using protocol::dic::OptionTypesDic;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// The rows hold the odd cases the tests look for: tab 9 has no option type, the first price of
// option 11 isn't in the default currency, options 51 and 52 are each other's parent, and options
// 31 to 35 have no order of their own.
constexpr const char* ROWS = R"(
    parameters { name: "default_currency_code" value: "USD" }
    currencies { currency_id: 1 currency_code: "EUR" }
    currencies { currency_id: 2 currency_code: "USD" messages { content_string_id: 165 message: "dollar,dollars" } }
    payment_tabs { tab_id: 1 sort_order: 3 } payment_tabs { tab_id: 2 sort_order: 1 }
    payment_tabs { tab_id: 3 sort_order: 2 } payment_tabs { tab_id: 9 sort_order: 0 }
    option_types { option_type: 0 tab_id: 1 } option_types { option_type: 4 tab_id: 2 }
    option_types { option_type: 3 tab_id: 3 }
    diamond_options {
      payment_option {
        base_option { option_id: 11 external_money { currency_id: 1 external_money: 7 }
                      external_money { currency_id: 2 external_money: 12.9 } }
        resource_profit { amount { money_real: 100 } } single_time_sell: true
      }
    }
    crystal_energy_options {
      payment_option {
        base_option { option_id: 21 sort_order: 2 resources { money_real: 10 money_game: 3 } }
        resource_profit { amount { energy: 50 } }
      }
    }
    crystal_energy_options { payment_option { base_option { option_id: 22 sort_order: 1 } } }
    artikul_options { base_option { option_id: 31 } assets { content_resource_id: 30 asset_id: "banner" } }
    artikul_options { base_option { option_id: 32 } } artikul_options { base_option { option_id: 33 } }
    artikul_options { base_option { option_id: 34 } } artikul_options { base_option { option_id: 35 } }
    market_options { base_option { option_id: 41 } artifacts { artikul_id: 5 } artifacts { artikul_id: 6 } }
    account_options { base_option { option_id: 51 } parent_id: 52 }
    account_options { base_option { option_id: 52 } parent_id: 51 }
    payment_bonuses { pay_bonus_id: 5 }
)";

// Takes the place of the real payment and notes which options were to be paid.
struct Payments final : Object, IPurchaseProcess {
  void Run(const Ref<BankOptionData>& option) override { asked.push_back(option->OptionId()); }
  std::vector<uint32_t> asked;
};

struct BankTest : testing::Test {
  ~BankTest() override {
    // Also reached by tests that haven't run the controller.
    controller->End();
    Game::SetInstance({});
  }

  // Called while the members are being initialised, so game has to be declared above dicts.
  Ref<GivenDicts> GiveDicts() {
    const auto given = Make<GivenDicts>(ROWS);
    game->Add<IDictProvider>(given);
    return given;
  }
  // Puts the arguments that differ between billing models in the place where their constructors
  // expect them. It uses game and user, which therefore have to be declared above billing.
  template <class Model, class... Args>
  Ref<Model> MakeBilling(Args... args) {
    return Make<Model>(nullptr, args..., Make<Till>(), game, user);
  }
  void Sell(const std::string& price) {
    // The id is the option's number as text. CHF appears nowhere in the rows, so a price in it can
    // only come from the store.
    billing->SetValidProducts({{.Id = "11", .Price = price, .Currency = "CHF"}});
  }

  /// Runs the controller, which is told what is on sale: ids with the number of purchases.
  void Open(const std::vector<std::pair<uint32_t, uint32_t>>& offers) {
    // Run comes first, because it sends the request that is answered next.
    controller->Run();
    AnswerOffers(offers);
  }
  void AnswerOffers(const std::vector<std::pair<uint32_t, uint32_t>>& offers) {
    line->Answer<ProtoEvaluatePaymentRewardsAns>([&](auto& answer) {
      for (const auto& [id, count] : offers) {
        auto& told = *answer.add_rewards();
        told.set_option_id(id);
        told.set_purchases_count(count);
        // Milliseconds: option 21 is on sale for another 90 seconds, the others without a limit.
        told.set_backtimer(id == 21 ? 90'000 : 0);
      }
    });
  }
  std::vector<uint32_t> OnSale(BankOptionData::Type type) const {
    std::vector<uint32_t> ids;
    for (const auto& option : model->GetOptionsByType(type)) {
      ids.push_back(option->OptionId());
    }
    return ids;
  }

  TestEngine test;
  const Ref<EventBus> bus = Make<EventBus>();
  const Ref<ScriptedConnection> line = Make<ScriptedConnection>();
  ServiceFactory factory{line, Make<AppScope>()};
  const Ref<SmallGame> game = SmallGame::Run();
  const Ref<GivenDicts> dicts = GiveDicts();
  const Ref<UserData> user = Make<UserData>(std::make_shared<protocol::UserInfo>());
  const Ref<UIAPBillingModel> billing = MakeBilling<UIAPBillingModel>(Make<DevPayloadPrefs>());
  const Ref<BankModel> model = Make<BankModel>(user, dicts, billing);
  const Ref<BankEvents> events = Make<BankEvents>();
  const Ref<BillingEvents> billingEvents = Make<BillingEvents>();
  const Ref<Payments> payments = Make<Payments>();
  const Ref<BankController> controller = Make<BankController>(model, events, billingEvents, payments);
};

TEST_F(BankTest, ShowsWhatIsOnSaleInItsOrder) {
  std::vector<uint32_t> tabs;
  for (const auto& tab : model->AvailableBankTabs()) {
    tabs.push_back(tab.TabId());
  }
  // By sort_order 1, 2 and 3. Tab 9 would come first with 0, but no option type belongs to it.
  EXPECT_THAT(tabs, ElementsAre(2, 3, 1)) << "and none that lists nothing";

  // 77 has no row and must do no harm. Among the artikuls more purchases come first: 33 with 9,
  // then 32 and 34 with 4 each in the order of their rows, 31 with 1 and 35 with 0.
  Open({{21, 0}, {22, 3}, {77, 0}, {31, 1}, {32, 4}, {33, 9}, {34, 4}, {35, 0}, {11, 0}});
  EXPECT_THAT(OnSale(OptionTypesDic::CRYSTAL_ENERGY), ElementsAre(22, 21));
  EXPECT_THAT(OnSale(OptionTypesDic::ARTIKUL), ElementsAre(33, 32, 34, 31, 35)) << "by their stars";
  EXPECT_THAT(OnSale(OptionTypesDic::DIAMOND), IsEmpty()) << "the store doesn't sell it";
  const auto energy = model->TryGetOption(21);
  EXPECT_NEAR(energy->Backtime->Backtime(), 90, 1);
  EXPECT_FALSE(model->TryGetOption(22)->Backtime);

  controller->RequestAvailableOptions();
  AnswerOffers({{21, 1}});
  // An answer replaces the earlier one, so 22, which is missing from it, is no longer on sale.
  EXPECT_THAT(OnSale(OptionTypesDic::CRYSTAL_ENERGY), ElementsAre(21));
  // The option is updated in place; a new object would leave listeners holding the old one.
  EXPECT_EQ(model->TryGetOption("21"), energy) << "views listen to this one";
  // The whole text has to be a number, not just its beginning.
  EXPECT_FALSE(model->TryGetOption("21a"));
}

TEST_F(BankTest, ASlowStoreBringsItsOffersLater) {
  // The server offers 11, but the store has no product for it yet.
  Open({{11, 0}});
  Sell("4.99");
  // Tells the controller that the store is ready; with the product known, the same offer now puts
  // 11 on sale.
  billingEvents->InitEvent();
  AnswerOffers({{11, 0}});
  EXPECT_THAT(OnSale(OptionTypesDic::DIAMOND), ElementsAre(11));
}

TEST_F(BankTest, KnowsEachPrice) {
  // More than two decimals are rounded to two, and a tie goes to the even digit: 4.985 becomes
  // 4.98 but 4.995 becomes 5.00, while 4.9851 is past the tie and gives 4.99. Prices with fewer
  // decimals stay as the store wrote them, so 3 isn't padded to 3.00.
  struct {
    const char* price;
    const char* shown;
  } constexpr CASES[] = {{"4.995", "5.00 CHF"}, {"4.985", "4.98 CHF"},    {"4.9851", "4.99 CHF"},
                         {"0.99", "0.99 CHF"},  {"1200.5", "1200.5 CHF"}, {"3", "3 CHF"},
                         {"9.996", "10.00 CHF"}};
  for (const auto& [price, shown] : CASES) {
    Sell(price);
    EXPECT_EQ(model->TryGetOption(11)->ExtPrice.ExtPriceString, shown);
  }
  const auto diamonds = model->TryGetOption(11);
  // Taken from the dollar row, as USD is the default currency, although the row in euros comes
  // first. The points drop the fraction: 12.9 gives 12, not 13.
  EXPECT_EQ(diamonds->ExtPrice.ExtPriceValueDictionary, 12.9);
  EXPECT_EQ(diamonds->VipPointsInteger(), 12);
  // Without resources in its row the option has no price in game money.
  EXPECT_FALSE(diamonds->Price);

  const auto energy = model->TryGetOption(21);
  EXPECT_EQ(energy->ExtPrice.ExtPriceValue, 0);
  EXPECT_EQ(energy->Price->Type(), MoneyType::CRYSTALS) << "the first of several";

  const auto webBank = MakeBilling<ZnBillingModel>();
  // The web bank has no store to ask: it takes 12.9 from the dictionary and the plural from the
  // currency's message.
  EXPECT_EQ(webBank->GetExtPriceData(*diamonds).ExtPriceString, "12.9 dollars");
}

TEST_F(BankTest, ReadsOptionsOfEveryKind) {
  EXPECT_EQ(model->TryGetOption(31)->BankBgAssetId, "banner");
  const auto& artifacts = model->TryGetOption(41)->OptionRewards()->rewards();
  ASSERT_EQ(artifacts.size(), 2);
  // The artifacts keep the order of the row, so the second is artikul 6.
  EXPECT_EQ(artifacts[1].params(0), 6);
  const auto account = model->TryGetOption(51);
  // Linking parents must come to an end even though 51 leads to 52 and 52 back to 51.
  EXPECT_EQ(dynamic_cast<AccountOptionData&>(*account).ParentAccountOption->OptionId(), 52u)
      << "these two name each other";
}

TEST_F(BankTest, ExchangesOnceHoweverOftenItIsPressed) {
  std::vector<std::string> toasts;
  // The notices are shared by the whole process, and this handler refers to a local list, so it is
  // replaced before the test ends.
  PlayerNotices::Get().ShowToast = [&](ToastTheme, const std::string& text) { toasts.push_back(text); };
  int exchanged = 0;
  events->DoExchangeSuccessEvent += [&](const auto&) { ++exchanged; };
  Open({{21, 0}});
  const auto option = model->TryGetOption(21);
  const size_t before = line->sent.size();

  controller->BuyOption(option);
  controller->BuyOption(option);
  // The second press finds the option still processing and sends nothing.
  EXPECT_EQ(line->sent.size(), before + 1);
  EXPECT_TRUE(option->IsProcessing());
  // An error shows a toast and frees the option, which is why the next press is sent again.
  line->Answer<protocol::ProtoDefaultAns>([](auto& answer) { answer.set_error_code(-17); });
  EXPECT_EQ(exchanged, 0);
  EXPECT_EQ(toasts.size(), 1u);

  controller->BuyOption(option);
  line->Answer<protocol::ProtoDefaultAns>([](auto&) {});
  EXPECT_EQ(exchanged, 1);
  // Success is announced with a toast as well, which makes two with the one for the error.
  EXPECT_EQ(toasts.size(), 2u);
  EXPECT_FALSE(option->IsProcessing());
  PlayerNotices::Get().ShowToast = [](ToastTheme, const std::string&) {};
}

TEST_F(BankTest, AsksAnewForWhatWasLostWithTheLine) {
  Open({{21, 0}});
  const auto option = model->TryGetOption(21);
  controller->BuyOption(option);
  // Now two requests are open, the exchange and the offers, and the line takes both with it.
  controller->RequestAvailableOptions();
  line->SetState(ConnectionStates::CLOSE);
  test.Advance(0.1);
  EXPECT_FALSE(option->IsProcessing());

  line->SetState(ConnectionStates::OPEN);
  RequestOwners::TellLoggedIn();
  test.Advance(0.1);
  // The offers are asked for anew after the login, without a call from the test.
  AnswerOffers({{22, 0}});
  EXPECT_THAT(OnSale(OptionTypesDic::CRYSTAL_ENERGY), ElementsAre(22));
}

TEST_F(BankTest, WhatIsSoldOnceIsGoneUnlessThePaymentFails) {
  // Sold in the store before the offers arrive; otherwise option 11 wouldn't be on sale.
  Sell("4.99");
  Open({{11, 0}});
  const auto option = model->TryGetOption(11);
  int told = 0;
  events->SingleTimeSellOptionPurchaseStatusChangedEvent += [&](const auto&) { ++told; };
  controller->BuyOption(option);
  EXPECT_THAT(payments->asked, ElementsAre(11));

  billingEvents->BuyOptionPendingEvent(option);
  // The option is gone as soon as its payment is pending, so that it can't be bought twice.
  // Cancelling brings it back, and both changes are announced.
  EXPECT_FALSE(option->IsValid());
  billingEvents->BuyOptionCancelEvent(option);
  EXPECT_TRUE(option->IsValid());
  EXPECT_EQ(told, 2);
}

TEST_F(BankTest, FindsOutOnceWhatIsInAParcel) {
  Open({{31, 0}});
  std::vector<uint32_t> received;
  events->OptionArtikulsReceivedEvent += [&](uint32_t id) { received.push_back(id); };
  const auto parcel = model->TryGetOption(31);
  controller->GetOptionArtikuls(parcel);
  line->Answer<ProtoGetOptionArtikulsAns>([](auto& answer) {
    answer.add_artikul_ids(7);
    auto& chest = *answer.add_containers();
    chest.set_artikul_id(8);
    chest.add_artikul_ids(9);
  });
  const size_t before = line->sent.size();
  controller->GetOptionArtikuls(parcel);
  // The contents are known by now, so no request goes out, but the event still comes for whoever
  // asked.
  EXPECT_EQ(line->sent.size(), before);
  EXPECT_THAT(received, ElementsAre(31, 31));
  // The loose artikul 7 and the chest 8 make two entries; the chest is the second and holds 9.
  ASSERT_EQ(parcel->ArtikulContainers->size(), 2u);
  EXPECT_EQ(parcel->ArtikulContainers->at(1).ContainerArtikulData[0]->ArtikulId(), 9u);
}

TEST_F(BankTest, ABonusRunsOut) {
  const auto bonus = Make<PaymentBonusModel>(user, dicts);
  const auto bonusEvents = Make<PaymentBonusEvents>();
  const auto bonusController = Make<PaymentBonusController>(bonus, bonusEvents);
  int changes = 0;
  bonusEvents->PaymentBonusChangedEvent += [&] { ++changes; };
  bonusController->Run();
  const auto answer = [&](uint32_t id) {
    line->Answer<ProtoGetPaymentBonusAns>([&](auto& told) {
      told.set_pay_bonus_id(id);
      // 60 seconds: after 59 the bonus still runs, after 59 + 5 = 64 it is over, which is the
      // second change.
      told.set_backtimer(60'000);
    });
  };
  answer(5);
  EXPECT_TRUE(bonus->IsBonusValid());
  test.Advance(59);
  EXPECT_EQ(changes, 1);
  test.Advance(5);
  EXPECT_FALSE(bonus->IsBonusValid());
  EXPECT_EQ(changes, 2);

  // Makes the controller ask the server for the bonus again, and the answer below names one
  // without a row.
  ServiceFactory::GetService<ServicesService>()->PaymentBonusAchievedEvent();
  answer(404);
  EXPECT_FALSE(bonus->IsBonusValid()) << "nobody knows what it is";
  bonusController->End();
}

// Builds the text of a payload; the time is inserted as it is, so a test can pass one that can't
// be read.
std::string Payload(int option, const std::string& time) {
  return R"({"json_payload":[{"option_id":)" + std::to_string(option) + R"(,"timestamp_value":")" + time +
         R"("}]})";
}

struct PayloadsTest : testing::Test {
  TestEngine test;
};

TEST_F(PayloadsTest, TheNearestOneBelongsToAPurchase) {
  constexpr int64_t NOON = 1'766'491'200'000;  // 2025-12-23T12:00:00Z
  const std::string before = Payload(1, "2025-12-23T11:59:59Z");
  // 14:00:01 at +02:00 is 12:00:01 UTC, one second after noon, just as the other is one second
  // before it.
  const std::string after = Payload(1, "2025-12-23T14:00:01.000+02:00");
  DevPayloadPrefs payloads;
  EXPECT_TRUE(payloads.TryAdd(before, 1));
  EXPECT_TRUE(payloads.TryAdd(after, 1));
  // Exactly at noon but for option 2, so it must not be found for option 1.
  EXPECT_TRUE(payloads.TryAdd(Payload(2, "2025-12-23T12:00:00Z"), 1));
  // The same text is not stored a second time.
  EXPECT_FALSE(payloads.TryAdd(before, 1));
  EXPECT_EQ(payloads.TryGetValue(1, NOON), before) << "the first of two that are as near";
  // One millisecond later the distances are 1001 and 999, so the later payload wins.
  EXPECT_EQ(payloads.TryGetValue(1, NOON + 1), after);
  EXPECT_EQ(payloads.TryGetValue(3, NOON), std::nullopt);
}

TEST_F(PayloadsTest, SurviveARestartAlsoBesideDamagedOnes) {
  const std::string paid = Payload(1, "yesterday");
  {
    DevPayloadPrefs payloads;
    payloads.TryAdd(paid, 7);
    // Writes to the preferences, from which the next object reads.
    payloads.Commit();
  }
  DevPayloadPrefs payloads;
  EXPECT_EQ(payloads.TryGetValue(1, 0), paid) << "the only one, whatever its time";
  EXPECT_EQ(payloads.BuyerOf(paid), 7u);
  // Refused, since it names no option.
  EXPECT_FALSE(payloads.TryAdd("{}", 1));

  Preferences::Get().SetText(DevPayloadPrefs::NAME_ID, "{torn");
  // Text that can't be read counts as no payloads, but it is kept under another name instead of
  // being lost.
  EXPECT_EQ(DevPayloadPrefs().Count(), 0u);
  EXPECT_EQ(Preferences::Get().GetText(std::string(DevPayloadPrefs::NAME_ID) + "_UNREADABLE"), "{torn");
}

struct RatesTest : testing::Test {
  // Both outcomes go into one list: the amount in dollars, or the currency with the date of the
  // rates when there is no usable rate.
  void Convert(const std::string& currency, float value) {
    converter->Convert(
        currency, value, [this](float usd) { told.push_back(ToText(usd)); },
        [this](const std::string& date, int64_t, const std::string& code) {
          told.push_back(code + " " + date);
        });
  }

  TestEngine test;
  std::vector<std::string> told;
  const Ref<CurrencyConverter> converter =
      Make<CurrencyConverter>(Make<CurrencyConverterInfoLoader>("https://cdn/", "rates.json"));
};

TEST_F(RatesTest, AreRenewedOnceADayBeforeAnybodyIsAnswered) {
  constexpr const char* OLD = R"({"updated":"2025-12-30","rates":[{"cur":"RUB","value":50}]})";
  constexpr const char* TODAY = R"({"updated":"2026-01-02T00:00:00Z",
      "rates":[{"cur":"RUB","value":80},{"cur":"RUB","value":90},{"cur":"ZERO","value":0}]})";
  Files::Get().Write(CurrencyConverterInfoLoader::FILE_NAME, OLD);
  Convert("RUB", 450);
  Convert("RUB", 900);
  // The rates on disk are from an earlier day, so callers wait for the new ones rather than get an
  // old result.
  EXPECT_THAT(told, IsEmpty());
  test.http.Answer(ScriptedHttp::Ok(TODAY));
  test.Advance(0.1);
  // The last of two rates for a currency counts: 450 / 90 = 5 and 900 / 90 = 10. The old rate of
  // 50 would have given 9 and 18.
  EXPECT_THAT(told, ElementsAre("5", "10"));
  EXPECT_EQ(test.http.sent.at(0).url, "https://cdn/rates.json");

  Convert("ZERO", 1);
  // A rate of zero can't be divided by, so the caller hears of the failure, with the date of the
  // rates.
  EXPECT_EQ(told.back(), "ZERO 2026-01-02T00:00:00");
  EXPECT_THAT(*Files::Get().ReadNow(CurrencyConverterInfoLoader::FILE_NAME), HasSubstr("2026-01-02"));
}

TEST_F(RatesTest, OldOnesAreBetterThanNone) {
  // Three ways to get no new rates: no answer, an answer that isn't JSON, and one with an empty
  // list.
  for (const HttpAnswer& answer : {ScriptedHttp::Ended(HttpState::TIMED_OUT), ScriptedHttp::Ok("<html>"),
                                   ScriptedHttp::Ok(R"({"updated":"2026-01-02","rates":[]})")}) {
    // Written anew for each round, together with a new converter, so that no round profits from
    // the one before. The date can't be read, yet the rate is good enough: 100 / 50 = 2.
    Files::Get().Write(CurrencyConverterInfoLoader::FILE_NAME,
                       R"({"updated":"when?","rates":[{"cur":"RUB","value":50}]})");
    const auto other =
        Make<CurrencyConverter>(Make<CurrencyConverterInfoLoader>("https://cdn", "rates.json"));
    float usd = 0;
    other->Convert("RUB", 100, [&](float value) { usd = value; }, {});
    test.http.Answer(answer);
    test.Advance(0.1);
    EXPECT_EQ(usd, 2);
  }
}

}  // namespace

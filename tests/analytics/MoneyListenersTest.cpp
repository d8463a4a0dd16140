/*
 * Checks what the billing and bank listeners tell the services about purchases and exchanges. A
 * table row raises one bus event and names the calls expected from it. The Billing fixture holds
 * one option, one purchase and the property sets they lead to, and the expectations are sums of
 * these sets. Store puts the device's provider into the args, which is why the provider's entries
 * are part of those sums.
 */
#include "framework/bus/BankScope.h"
#include "framework/bus/BillingScope.h"
#include "protocol/DicOptions.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankOptionData.h"
#include "session/bank/PurchaseDto.h"
#include "tests/analytics/ListenedGame.h"

using bank::BankOptionData;
using bank::PurchaseDto;

namespace {

using Scope = BillingScope;

// The row is protobuf text, such as option_id: 1023. Price text and single sale are the same for
// every option made here, so a test varies the row alone.
Ref<BankOptionData> Option(const std::string& row) {
  const auto option = Make<BankOptionData>(BankOptionData::Type{});
  option->BaseOption = Read<protocol::dic::BaseOption>(row);
  option->ExtPrice.ExtPriceString = "4,99 EUR";
  option->SingleTimeSell = true;
  return option;
}

// The left side is taken by value, so the fixture's sets stay as they are however often they are
// added up.
EventProperties operator+(EventProperties first, const EventProperties& second) {
  for (const auto& [name, value] : second) {
    first.Set(name, value);
  }
  return first;
}

/// An event of a purchase in the device's store.
template <class Event, class Fill>
auto Store(Event event, Fill fill) {
  // Copies event and fill, since the returned function runs later than this call. The provider is
  // set before fill runs, so fill could still replace it.
  return Raise(&EventBus::BillingScope, event, [=](auto& args) {
    args.ProviderId = BillingProviderId::Uiap;
    fill(args);
  });
}

struct Billing : testing::Test {
  TestEngine test;
  const Ref<BankOptionData> option = Option("option_id: 1023");
  const Ref<PurchaseDto> purchase = Make<PurchaseDto>(PurchaseDto::ProductInfo{"gold", 4.99, "EUR"}, "GPA.1");

  // Has to stand before wanted, which is built from it, as members are initialized in the order of
  // their declaration.
  const EventProperties provider{{"BillingProviderId", "Uiap"},
                                 {"internet_reachability", EnumProperty{"LOCAL", 2}},
                                 {"provider", "Uiap"}};
  // The sku is the option's id as text, and the price is the option's own price text, not the 4.99
  // of the purchase.
  const EventProperties wanted =
      provider + EventProperties{{"sku", "1023"}, {"price", "4,99 EUR"}, {"single_time_sell", true}};
  const EventProperties receipt{{"purchase_transaction_identifier", "GPA.1"},
                                {"purchase_identifier", "gold"},
                                {"local_currency", "EUR"}};
  // Expected where an event reports a payload but its args were given none.
  const EventProperties noPayload{{"json_payload", "null_or_empty_"}};
};

TEST_F(Billing, TellsEachStepOfAPurchase) {
  // Generic, because each event has its own type of args; these only need the fields set here.
  const auto wants = [this](auto& args) { args.BankOptionData = option; };
  const auto buys = [this](auto& args) {
    args.BankOptionData = option;
    args.Purchase = purchase;
    args.DevPayload = "{}";
  };
  const EventProperties bought = wanted + receipt + EventProperties{{"json_payload", "{}"}};
  // The first three steps report no payload at all, while from the purchase dialog to the
  // cancellation a missing one is told as null_or_empty_. A purchase adds its receipt, so the
  // success event is expected both with and without one.
  PlayTable(
      KnownListener("BillingAnalyticsListener"),
      {{Store(&Scope::BuyOptionRequestInfoEvent, wants), "billing/request_option_info", wanted},
       {Store(&Scope::ShowSelectBillingDialogEvent, wants), "billing/show_select_billing_dialog", wanted},
       {Store(&Scope::ProviderSelectedEvent, wants), "billing/provider_selected", wanted},
       {Store(&Scope::BuyOptionRequestMarketEvent, wants), "billing/show_purchase_dialog",
        wanted + noPayload},
       {Store(&Scope::BuyOptionPendingPurchaseEvent, buys), "billing/purchase_pending", bought},
       {Store(&Scope::BuyOptionSuccessEvent, buys), "billing/purchase_success", bought},
       // In the web's bank there is no receipt.
       {Store(&Scope::BuyOptionSuccessEvent, wants), "billing/purchase_success", wanted + noPayload},
       {Store(&Scope::BuyOptionCancelEvent, wants), "billing/purchase_canceled", wanted + noPayload},
       {Raise(&EventBus::BillingScope, &Scope::OnRestoreTransactionCompleteEvent),
        "billing/on_restore_transaction"},
       {Store(&Scope::RefPayEvent,
              [this](auto& args) {
                args.BankOptionData = option;
                // The count stands between provider and wanted in the expectation. Since wanted
                // repeats the provider's entries with equal values, adding it changes none of
                // them.
                args.UserPayments = Read<protocol::services::UserPayments>("count: 3");
              }),
        "billing/ref_pay", provider + EventProperties{{"purchase_count", 3u}} + wanted}});
}

TEST_F(Billing, TellsWhatWentWrong) {
  // The purchase has a reason and a code of its own, -3, apart from the event's message and -7.
  // The purchase error tells both pairs.
  purchase->SetFailureReason("no money");
  purchase->SetFailureReasonCode(-3);
  // Also fills the args of the failed intent, which tells of the option alone and leaves out the
  // purchase and the error.
  const auto fails = [this](auto& args) {
    args.BankOptionData = option;
    args.Purchase = purchase;
    args.ErrorCode = -7;
    args.ErrorMessage = "sorry";
  };
  PlayTable(
      KnownListener("BillingAnalyticsListener"),
      {{Store(&Scope::BuyOptionErrorEvent, fails), "billing/purchase_error",
        wanted +
            EventProperties{{"purchase_failed_reason", "no money"}, {"purchase_failed_reason_code", -3}} +
            receipt + noPayload + EventProperties{{"error_code", -7}, {"error_message", "sorry"}}},
       {Store(&Scope::PurchaseRequirementsErrorEvent, fails), "billing/purchase_intent_failed", wanted},
       {Store(&Scope::CurrencyConvertErrorEvent,
              [](auto& args) {
                args.Code = "EUR";
                args.Date = "2024-03-05";
                args.Timestamp = 9;
              }),
        "billing/currency_converter_error",
        provider + EventProperties{{"code", "EUR"}, {"date", "2024-03-05"}, {"ts", int64_t{9}}}},
       {Store(&Scope::InvalidProductsInfoEvent,
              [](auto& args) {
                args.InvalidProducts = {"gold_1", "gold_2"};
              }),
        "billing/request_products_error", provider + EventProperties{{"invalid_ids", "gold_1,gold_2"}}},
       {Store(&Scope::RequestProductsErrorEvent, [](auto& args) { args.Error = "offline"; }),
        "billing/invalid_products", provider + EventProperties{{"invalid_ids", ""}, {"error", "offline"}}}});
}

TEST_F(Billing, CountsWhatWasPaid) {
  // One event makes two calls in this order: the amount is added to a user property, then the
  // revenue is logged. Both use UsdAmount, 4.5, and not the purchase's 4.99 EUR. A float holds 4.5
  // exactly, so its text has no stray digits.
  PlayTable(KnownListener("BillingAnalyticsListener"),
            {{Store(&Scope::PurchaseInfoEvent,
                    [this](auto& args) {
                      args.BankOptionData = option;
                      args.Purchase = purchase;
                      args.UsdAmount = 4.5f;
                    }),
              {{"AddUserProperty", {{"purchase_usd_amount", 4.5f}}},
               {"LogRevenue 1023 1 4.5", wanted + receipt + EventProperties{{"price_usd", 4.5f}}}}}});
}

TEST(BankAnalyticsListener, TellsOfExchanges) {
  TestEngine test;
  // The option's resources become prices, money_real: 5 turning into price_diamonds 5.0. An option
  // without resources gives its id alone, and neither row expects the price text or the single
  // sale that Option sets.
  const auto exchange = [](const std::string& row) {
    return Raise(&EventBus::BankScope, &BankScope::ExchangeSuccessEvent,
                 [=](auto& args) { args.BankOptionData = Option(row); });
  };
  PlayTable(KnownListener("BankAnalyticsListener"),
            {{exchange("option_id: 1023 resources { money_real: 5 energy: 2 }"),
              "bank/exchage_success",
              {{"price_energy", 2.0}, {"price_diamonds", 5.0}, {"option_id", 1023u}}},
             {exchange("option_id: 4"), "bank/exchage_success", {{"option_id", 4u}}}});
}

}  // namespace

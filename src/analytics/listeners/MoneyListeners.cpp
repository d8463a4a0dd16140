/*
 * Logs purchases for real money and exchanges of currency. The properties of a purchase are built
 * in layers: the option, then the store's answer, then the server's payload, each function
 * starting from the result of the one before. Init chooses for each billing event how many layers
 * it needs. The event with the amount in dollars goes another way, through LogPrice, which reports
 * revenue and a user property instead of a plain event.
 */
#include <fmt/ranges.h>

#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "analytics/listeners/GameAnalyticsListener.h"
#include "framework/bus/BankScope.h"
#include "framework/bus/BillingScope.h"
#include "protocol/DicOptions.pb.h"
#include "session/bank/BankOptionData.h"
#include "session/bank/PurchaseDto.h"

namespace {

/// Purchases for real money.
class BillingAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "billing"; }
  void Init() override;
  void LogPrice(const BillingScope::PurchaseInfoEventArgs& purchase);
};

/// What the event tells of itself, and the option that is bought.
template <class Args>
EventProperties AboutOption(const Args& args) {
  // Starts from the event's own properties, so the keys set below come on top of them. Without an
  // option, those are all there is.
  EventProperties properties = args.GetEventProperties();
  if (const auto& option = args.BankOptionData) {
    properties.Set("sku", option->OptionIdString());
    properties.Set("price", option->ExtPrice.ExtPriceString);
    properties.Set("single_time_sell", option->SingleTimeSell);
  }
  return properties;
}

/// The same, and what the store says.
EventProperties AboutPurchase(const BillingScope::BuyOptionEventArgs& args) {
  EventProperties properties = AboutOption(args);
  // Before the store has answered there may be no purchase, and then its keys are left out.
  if (const auto& purchase = args.Purchase) {
    // The two reasons are present only for a failed purchase; the identifiers and the currency are
    // set whether it failed or not.
    if (purchase->IsFailed) {
      properties.Set("purchase_failed_reason", purchase->FailureReason);
      properties.Set("purchase_failed_reason_code", purchase->FailureReasonCode);
    }
    properties.Set("purchase_transaction_identifier", purchase->OrderId);
    properties.Set("purchase_identifier", purchase->Product.Id);
    properties.Set("local_currency", purchase->Product.CurrencyCode);
  }
  return properties;
}

/// The same, and what the server has sent along with the purchase.
EventProperties AboutOrder(const BillingScope::BuyOptionEventArgs& args) {
  EventProperties properties = AboutPurchase(args);
  // The key is always there: an empty payload is recorded as this text, so look for the text and
  // not for a missing key.
  properties.Set("json_payload", args.DevPayload.empty() ? "null_or_empty_" : args.DevPayload);
  return properties;
}

void BillingAnalyticsListener::Init() {
  using Scope = BillingScope;
  // These callbacks capture nothing, so they can be copied into the subscriptions and outlive
  // Init.
  const auto option = [](const auto& args, EventProperties& properties) { properties = AboutOption(args); };
  const auto order = [](const auto& args, EventProperties& properties) { properties = AboutOrder(args); };
  const auto products = [](const Scope::RequestProductsInfoArgs& args, EventProperties& properties) {
    properties = args.GetEventProperties();
    // The ids become one text: "a" and "b" give "a,b", and no ids give an empty text under the
    // same key. The error below is set only when there is one.
    properties.Set("invalid_ids", fmt::format("{}", fmt::join(args.InvalidProducts, ",")));
    if (!args.Error.empty()) {
      properties.Set("error", args.Error);
    }
  };
  const auto& scope = Bus().BillingScope;
  On(scope, &Scope::BuyOptionSuccessEvent, "purchase_success", order);
  // The assignment replaces the whole set, so the error's own keys must be added after it.
  On(scope, &Scope::BuyOptionErrorEvent, "purchase_error", [](const auto& args, EventProperties& properties) {
    properties = AboutOrder(args);
    properties.Set("error_code", args.ErrorCode);
    properties.Set("error_message", args.ErrorMessage);
  });
  // No event name here, since LogPrice reports the purchase by itself.
  On(scope, &Scope::PurchaseInfoEvent, [this](const auto& args) { LogPrice(args); });
  On(scope, &Scope::CurrencyConvertErrorEvent, "currency_converter_error",
     [](const auto& args, EventProperties& properties) {
       properties = args.GetEventProperties();
       properties.Set("code", args.Code);
       properties.Set("date", args.Date);
       properties.Set("ts", args.Timestamp);
     });
  On(scope, &Scope::BuyOptionPendingPurchaseEvent, "purchase_pending", order);
  On(scope, &Scope::BuyOptionCancelEvent, "purchase_canceled", order);
  On(scope, &Scope::OnRestoreTransactionCompleteEvent, "on_restore_transaction");
  // One layer less than the events around it: the payload is not recorded at this stage.
  On(scope, &Scope::BuyOptionRequestInfoEvent, "request_option_info",
     [](const auto& args, EventProperties& properties) { properties = AboutPurchase(args); });
  On(scope, &Scope::BuyOptionRequestMarketEvent, "show_purchase_dialog", order);
  // These two names are exchanged, and whoever reads the records knows them so.
  On(scope, &Scope::InvalidProductsInfoEvent, "request_products_error", products);
  On(scope, &Scope::RequestProductsErrorEvent, "invalid_products", products);
  // From here on the events tell of the option alone, with nothing from the store or the server.
  On(scope, &Scope::PurchaseRequirementsErrorEvent, "purchase_intent_failed", option);
  On(scope, &Scope::ShowSelectBillingDialogEvent, "show_select_billing_dialog", option);
  On(scope, &Scope::ProviderSelectedEvent, "provider_selected", option);
  On(scope, &Scope::RefPayEvent, "ref_pay", option);
}

// The dollar amount goes to three places: the properties, the user property and the revenue
// record. The event must carry its option, whose id names what was sold.
void BillingAnalyticsListener::LogPrice(const BillingScope::PurchaseInfoEventArgs& purchase) {
  EventProperties properties = AboutPurchase(purchase);
  properties.Set("price_usd", purchase.UsdAmount);
  AnalyticsServiceProxy().AddUserProperty(AnalyticsUserPropertyNames::PURCHASE_USD_AMOUNT,
                                          purchase.UsdAmount);
  AnalyticsServiceProxy().LogRevenue(purchase.BankOptionData->OptionIdString(), 1, purchase.UsdAmount,
                                     properties);
}

/// Exchanges of one currency for another.
class BankAnalyticsListener final : public GameAnalyticsListener {
  std::string_view Theme() const override { return "bank"; }
  void Init() override {
    On(Bus().BankScope, &BankScope::ExchangeSuccessEvent, "exchage_success",
       [](const auto& args, EventProperties& properties) {
         // The resources of the option are written with the same price_ prefix as the prices in
         // other listeners.
         AddPrice(properties, args.BankOptionData->BaseOption->resources());
         properties.Set("option_id", args.BankOptionData->OptionId());
       });
  }
};

// Registers both listeners, billing first; bank follows only if that returns true.
const bool ARE_KNOWN = AnalyticsParts::AddListener<BillingAnalyticsListener>("BillingAnalyticsListener") &&
                       AnalyticsParts::AddListener<BankAnalyticsListener>("BankAnalyticsListener");

}  // namespace

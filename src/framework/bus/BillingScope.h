/*
 * Declares the events around a purchase: the product request, the choice of provider, the buy
 * steps and their outcomes. Except for the restore event, the arguments derive from
 * BaseBillingEventArgs and so carry the provider and its properties. RefPayInfoEventArgs alone
 * overrides those properties again.
 */
#pragma once

#include "framework/BillingProviderId.h"
#include "framework/bus/AbstractEventBusScope.h"

/// Purchases for real money.
class BillingScope final : public AbstractEventBusScope {
 public:
  struct BaseBillingEventArgs : BaseEventBusEventArgs {
    BillingProviderId ProviderId{};
    // Derived arguments without their own override report just these base properties; fields such
    // as ErrorMessage or UsdAmount stay out of them.
    EventProperties GetEventProperties() const override;
  };

  // Serves both the invalid products and the failed request event, so a listener tells them apart
  // by the event.
  struct RequestProductsInfoArgs : BaseBillingEventArgs {
    std::string Error;
    std::vector<std::string> InvalidProducts;
  };

  struct BuyOptionEventArgs : BaseBillingEventArgs {
    Ref<bank::BankOptionData> BankOptionData;
    Ref<bank::PurchaseDto> Purchase;
    std::string DevPayload;
  };

  struct RefPayInfoEventArgs : BaseBillingEventArgs {
    Ref<bank::BankOptionData> BankOptionData;
    Shared<protocol::services::UserPayments> UserPayments;
    EventProperties GetEventProperties() const override;
  };

  struct PurchaseInfoEventArgs : BuyOptionEventArgs {
    float UsdAmount = 0;
  };

  // Keeps the purchase's fields next to the converter's, so a failed conversion can still be tied
  // to its purchase.
  struct CurrencyConverterErrorEventArgs : BuyOptionEventArgs {
    std::string Date;
    int64_t Timestamp = 0;
    std::string Code;
  };

  struct BuyOptionErrorEventArgs : BuyOptionEventArgs {
    std::string ErrorMessage;
    int32_t ErrorCode = 0;
  };

  BusEvent<RequestProductsInfoArgs> InvalidProductsInfoEvent{this};
  BusEvent<RequestProductsInfoArgs> RequestProductsErrorEvent{this};
  /// The player asks to buy.
  BusEvent<BuyOptionEventArgs> BuyOptionRequestInfoEvent{this};
  /// The purchase is handed to the store.
  BusEvent<BuyOptionEventArgs> BuyOptionRequestMarketEvent{this};
  BusEvent<BuyOptionEventArgs> BuyOptionSuccessEvent{this};
  BusEvent<BuyOptionEventArgs> BuyOptionPendingPurchaseEvent{this};
  BusEvent<BuyOptionEventArgs> BuyOptionCancelEvent{this};
  // Carries plain arguments, so a restore names neither provider nor purchase.
  BusEvent<BaseEventBusEventArgs> OnRestoreTransactionCompleteEvent{this};
  BusEvent<BuyOptionErrorEventArgs> BuyOptionErrorEvent{this};
  /// After a success, when its price in US dollars is known.
  BusEvent<PurchaseInfoEventArgs> PurchaseInfoEvent{this};
  BusEvent<CurrencyConverterErrorEventArgs> CurrencyConvertErrorEvent{this};
  BusEvent<BuyOptionErrorEventArgs> PurchaseRequirementsErrorEvent{this};
  BusEvent<BuyOptionEventArgs> ShowSelectBillingDialogEvent{this};
  BusEvent<BuyOptionEventArgs> ProviderSelectedEvent{this};
  BusEvent<RefPayInfoEventArgs> RefPayEvent{this};
};

/*
 * Declares the bank's two events: a successful exchange, which hands listeners the bank option,
 * and a received payment bonus, which hands them the answer message.
 */
#pragma once

#include "framework/bus/AbstractEventBusScope.h"

/// Exchanges and payment bonuses.
class BankScope final : public AbstractEventBusScope {
 public:
  struct ExchangeEventArgs : BaseEventBusEventArgs {
    Ref<bank::BankOptionData> BankOptionData;
  };

  struct PaymentBonusEventArgs : BaseEventBusEventArgs {
    Shared<protocol::services::ProtoGetPaymentBonusAns> Ans;
  };

  BusEvent<ExchangeEventArgs> ExchangeSuccessEvent{this};
  BusEvent<PaymentBonusEventArgs> PaymentBonusReceivedEvent{this};
};

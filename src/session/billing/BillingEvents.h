#pragma once

#include "framework/AbstractMVCEvents.h"

namespace bank {

class BankOptionData;

/// Payments for real money. `InitEvent` comes once it is known what can be paid for; with a slow store that
/// may be long after the game has begun.
class BillingEvents final : public AbstractMVCEvents {
 public:
  /// Of the player's account in the web bank.
  Event<> BalanceChanged;

  // How a purchase goes on.
  Event<const Ref<BankOptionData>&> BuyOptionErrorEvent;
  Event<const Ref<BankOptionData>&> BuyOptionSuccessEvent;
  Event<const Ref<BankOptionData>&> BuyOptionCancelEvent;
  /// It will be paid later, outside of the game.
  Event<const Ref<BankOptionData>&> BuyOptionPendingEvent;
};

}  // namespace bank

#pragma once

#include "framework/AbstractController.h"
#include "session/billing/BillingEvents.h"

namespace protocol::services {
class RefPayEvt;
}

namespace bank {

class AbstractBillingModel;
class BankModel;
class CurrencyConverter;

/// Takes the player's payments, in one of several ways; `BillingRoutes` has a factory for each.
class AbstractBillingController : public AbstractController<AbstractBillingModel, BillingEvents> {
 public:
  AbstractBillingController(Ref<bank::CurrencyConverter> currencyConverter, Ref<AbstractBillingModel> model,
                            Ref<BillingEvents> events);
  ~AbstractBillingController() override;
  void Dispose() override;

  /// The player has pressed "Buy". The events tell how it ends.
  virtual void BuyOption(const Ref<BankOptionData>& bankOptionData) = 0;

  Ref<bank::CurrencyConverter> CurrencyConverter;

 protected:
  void HandleRun() override;
  /// The server has booked a payment for this option.
  virtual void RefPayHandler(const Ref<BankOptionData>& option,
                             const Shared<protocol::services::RefPayEvt>& msg) = 0;

  /// None if nobody sells it, or before the bank is there.
  Ref<BankOptionData> TryGetOption(const std::string& id) const;
  bool HasBank() const { return bool(Bank()); }

 private:
  Ref<BankModel> Bank() const;
  void HandleRefPayEvent(const Shared<protocol::services::RefPayEvt>& msg);
};

}  // namespace bank

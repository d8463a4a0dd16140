/*
 * Provides a billing provider for tests that reports a fixed id and the model's default currency
 * and ignores everything else.
 */
#pragma once

#include "session/bank/AbstractBillingModel.h"

/// Takes no money.
class Till final : public bank::IBillingProvider {
 public:
  BillingProviderId ProviderId() const override { return BillingProviderId::Uiap; }
  void SetToken(const std::string&) override {}
  void GetBalance(Callback<void(double)>) override {}
  std::string GetCurrencyCode(const bank::AbstractBillingModel& model) const override {
    return model.GetDefaultCurrencyCode();
  }
  // The callback is dropped uncalled, so a purchase has no outcome.
  void RunPurchase(const Ref<bank::AbstractBillingModel>&, const Ref<bank::BankOptionData>&,
                   const std::string&, StatusCallback) override {}
};

#pragma once

#include "items/store/UiapWrapperGoogle.h"
#include "session/bank/AbstractBillingModel.h"

namespace bank {

/// The app store takes the money.
class UIAPBillingProvider final : public IBillingProvider {
 public:
  explicit UIAPBillingProvider(Ref<UiapWrapperGoogle> store) : _store(std::move(store)) {}
  void Dispose() override { _store = nullptr; }

  BillingProviderId ProviderId() const override { return BillingProviderId::Uiap; }
  /// Throws: the store knows its customers itself.
  void SetToken(const std::string& value) override;
  /// Nobody has an account there.
  void GetBalance(Callback<void(double)> callback) override;
  std::string GetCurrencyCode(const AbstractBillingModel& model) const override {
    return model.GetDefaultCurrencyCode();
  }
  /// `Pending`, or `Fail` if the store doesn't even start. It never sees the payload.
  void RunPurchase(const Ref<AbstractBillingModel>& model, const Ref<BankOptionData>& option,
                   const std::string& payload, StatusCallback callback) override;

 private:
  Ref<UiapWrapperGoogle> _store;
};

}  // namespace bank

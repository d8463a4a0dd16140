#pragma once

#include "session/bank/AbstractBillingModel.h"
#include "session/bank/DevPayloadPrefs.h"
#include "session/billing/StoreProduct.h"

namespace bank {

/// The player pays in the app store.
class UIAPBillingModel final : public BillingModelForAppMarketWhitProducts {
 public:
  UIAPBillingModel(Ref<IAuthTokenSource> authTokenSource, Ref<DevPayloadPrefs> payloadPrefs,
                   Ref<IBillingProvider> provider, Ref<IGame> game, Ref<UserData> user);

  /// Those that the store sells now, instead of all before.
  void SetValidProducts(const std::vector<StoreProduct>& products);
  /// Empty if the store lacks it.
  const StoreProduct* TryGetProduct(const std::string& id) const;

  bool IsPurchasesAvailable() const override { return IsBankAvailable; }
  bool IsBalanceSupported() const override { return false; }
  BankOptionData::ExtPriceData GetExtPriceData(const BankOptionData& option) const override;
  bool IsOptionValid(const std::string& id) const override;

  const Ref<DevPayloadPrefs> PayloadPrefs;

 private:
  std::map<std::string, StoreProduct> _validExtPriceProducts;
};

}  // namespace bank

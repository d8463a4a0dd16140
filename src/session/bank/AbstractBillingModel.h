#pragma once

#include "engine/Callback.h"
#include "framework/AbstractModel.h"
#include "framework/BillingProviderId.h"
#include "session/bank/BankOptionData.h"
#include "session/billing/StoreProduct.h"

class IAuthTokenSource;
class IGame;
class JsonFields;
namespace protocol::dic {
class CurrenciesDic;
}

namespace bank {

class AbstractBillingModel;

struct ZNBillingVo {
  /// How a purchase stands, as a provider reports it.
  struct PaymentStatusChangedResponse {
    enum class Status { Unknown, Success, Cancel, Fail, Pending };

    void Fields(JsonFields& json);
    /// `Unknown` for what can't be read.
    Status GetStatus() const;
    void SetStatus(Status value);
    std::string ToString() const;

    std::string status;
    std::string result;
    std::string info;
  };
};

/// Whoever takes the money. It belongs to the model.
class IBillingProvider : public Object {
 public:
  using StatusCallback = Callback<void(const ZNBillingVo::PaymentStatusChangedResponse&)>;

  virtual BillingProviderId ProviderId() const = 0;
  virtual void SetToken(const std::string& value) = 0;
  virtual void GetBalance(Callback<void(double)> callback) = 0;
  /// In which the model has to charge.
  virtual std::string GetCurrencyCode(const AbstractBillingModel& model) const = 0;
  /// With what the server has prepared. The callback tells how the start went.
  virtual void RunPurchase(const Ref<AbstractBillingModel>& model, const Ref<BankOptionData>& option,
                           const std::string& payload, StatusCallback callback) = 0;
};

/// How the player pays for real money in this game: in which currency, for which options, and whether at all.
class AbstractBillingModel : public AbstractModel {
 public:
  AbstractBillingModel(Ref<IAuthTokenSource> authTokenSource, Ref<IBillingProvider> provider, Ref<IGame> game,
                       Ref<UserData> user);
  ~AbstractBillingModel() override;
  void Dispose() override;

  virtual bool IsBalanceSupported() const = 0;
  virtual bool IsPurchasesAvailable() const = 0;
  virtual BankOptionData::ExtPriceData GetExtPriceData(const BankOptionData& option) const = 0;
  /// Whether it can be offered: by the option's id.
  virtual bool IsOptionValid(const std::string& id) const = 0;

  // Of the provider's currency, as the static data has it: nothing if it lacks that.

  std::string CurrencyCode() const;
  uint32_t CurrencyId() const;
  bool HasCurrency() const { return bool(_currenciesDic); }
  std::string CurrencyTitle() const;
  /// What `IBillingProvider::GetCurrencyCode` usually answers.
  std::string GetDefaultCurrencyCode() const;
  /// By the static data, in that currency; 0 if it has no such price.
  double DictionaryPrice(const BankOptionData& option) const;

  const Ref<IBillingProvider>& Provider() const { return _provider; }
  const Ref<IAuthTokenSource>& AuthTokenSource() const { return _authTokenSource; }
  const Ref<IGame>& Game() const { return _game; }

  /// Of the player's account with the provider.
  double Balance = 0;
  bool IsCanBuyWithDrawMoney(const BankOptionData& option) const {
    return Balance >= option.ExtPrice.ExtPriceValue;
  }
  /// Purchases are possible.
  bool IsBankAvailable = false;
  /// That which is being bought.
  Ref<BankOptionData> CurrentOption;

 protected:
  void OnMade() override;
  /// Runs once, when the model is made.
  virtual void HandleInit() {}

 private:
  Ref<IAuthTokenSource> _authTokenSource;
  Ref<IBillingProvider> _provider;
  Ref<IGame> _game;
  Row<protocol::dic::CurrenciesDic> _currenciesDic;
};

/// For app stores, which sell each option as a product of the same id.
class BillingModelForAppMarketWhitProducts : public AbstractBillingModel {
 public:
  using AbstractBillingModel::AbstractBillingModel;

  /// For all options that the static data has a price in real money for, at that price.
  const std::vector<StoreProduct>& AllExtPriceProducts() const { return _extPriceProducts; }
  /// Of all other options.
  const std::vector<std::string>& AllResourcePriceOptionIds() const { return _resourcePriceIds; }

 protected:
  void HandleInit() override;

 private:
  std::vector<StoreProduct> _extPriceProducts;
  std::vector<std::string> _resourcePriceIds;
};

}  // namespace bank

#pragma once

#include "engine/Callback.h"
#include "engine/Shared.h"
#include "net/errors/ExpectedErrorsHandler.h"

class BillingScope;
namespace bank {
class BankOptionData;
}
namespace protocol {
class ResourceSet;
}
namespace protocol::services {
class ProtoGetPaymentDataAns;
}

/// The player can't pay: the most used catalogue, for everything that costs something.
class ExpectedBillingErrors : public TabledErrors {
 public:
  ExpectedBillingErrors();

  /// The code of the first resource that is short, 0 if none is.
  static int32_t GetErrorCode(const protocol::ResourceSet& current, const protocol::ResourceSet& required);
  /// Before a request that costs so much: false if the player can't pay, who has been told then.
  static bool Check(const protocol::ResourceSet& current, const protocol::ResourceSet& total);
  static void ShowUserBannedWindow();
};

/// The same for a fight that costs something. Whoever asked for it ends it in the callback.
class ExpectedCombatBillingErrors final : public ExpectedBillingErrors {
 public:
  explicit ExpectedCombatBillingErrors(Callback<void()> endCombat) : _endCombat(std::move(endCombat)) {}
  bool Handle(int32_t errorCode) const override;

 private:
  const Callback<void()> _endCombat;
};

/// Offers that come one after the other.
class ExpectedEndlessOptionsBillingErrors final : public TabledErrors {
 public:
  ExpectedEndlessOptionsBillingErrors();
};

class ExpectedPayoffBanErrors final : public TabledErrors {
 public:
  ExpectedPayoffBanErrors();
};

/// A purchase for real money that the server doesn't prepare.
class ExpectedGetPaymentDataErrors : public ExpectedDefaultError {
 public:
  bool Handle(int32_t errorCode) const override;

 protected:
  virtual void LogUnhandledError() const = 0;
};

/// In the store.
class GoogleExpectedGetPaymentDataErrors final : public ExpectedGetPaymentDataErrors {
 public:
  GoogleExpectedGetPaymentDataErrors(Ref<BillingScope> scope,
                                     Shared<const protocol::services::ProtoGetPaymentDataAns> answer,
                                     Ref<bank::BankOptionData> option);

 protected:
  void LogUnhandledError() const override;

 private:
  const Ref<BillingScope> _scope;
  const Shared<const protocol::services::ProtoGetPaymentDataAns> _answer;
  const Ref<bank::BankOptionData> _option;
};

/// In the own bank, which tells of the others itself.
class ZnExpectedGetPaymentDataErrors final : public ExpectedGetPaymentDataErrors {
 protected:
  void LogUnhandledError() const override {}
};

/// The clan's treasury can't pay.
class ExpectedClanBillingErrors final : public TabledErrors {
 public:
  ExpectedClanBillingErrors();

  /// As for the player's purse.
  static bool Check(const protocol::ResourceSet& balance, const protocol::ResourceSet& price);
  static void ShowNotEnoughResourcesWindow(const protocol::ResourceSet& deficient);
};

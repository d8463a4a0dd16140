#pragma once

#include "session/bank/AbstractBillingModel.h"

namespace bank {

/// The player pays in the game's own web bank, where he has an account.
class ZnBillingModel final : public AbstractBillingModel {
 public:
  using AbstractBillingModel::AbstractBillingModel;

  /// Only for players whose sign-in is confirmed.
  bool IsPurchasesAvailable() const override;
  bool IsBalanceSupported() const override { return true; }
  BankOptionData::ExtPriceData GetExtPriceData(const BankOptionData& option) const override;
  bool IsOptionValid(const std::string&) const override { return true; }
};

}  // namespace bank

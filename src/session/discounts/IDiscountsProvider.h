#pragma once

#include "engine/Object.h"

class DiscountData;
namespace protocol::consts {
enum DiscountTargets : int;
}

/// Knows what is cheaper at present.
class IDiscountsProvider {
 public:
  /// A discount of the server's; empty if none runs.
  virtual Ref<DiscountData> TryGetDiscount(protocol::consts::DiscountTargets target) const = 0;
  /// The share of the usual price that is to be paid. Only below 1 it is a discount.
  virtual double TryGetDiscountCoeff(protocol::consts::DiscountTargets target) const = 0;

 protected:
  ~IDiscountsProvider() = default;
};

/// Stays the same while what it asks changes. Without a provider there are no discounts.
class DiscountsProviderDecorator final : public Object, public IDiscountsProvider {
 public:
  void SetProviderImplementation(Ref<IDiscountsProvider> provider) { _provider = std::move(provider); }
  void Dispose() override { _provider = nullptr; }

  Ref<DiscountData> TryGetDiscount(protocol::consts::DiscountTargets target) const override;
  double TryGetDiscountCoeff(protocol::consts::DiscountTargets target) const override;

 private:
  Ref<IDiscountsProvider> _provider;
};

#pragma once

#include <string>

#include "engine/Object.h"

namespace bank {

/// A purchase in a store, as events and analytics tell of it.
class PurchaseDto final : public Object {
 public:
  struct ProductInfo {
    std::string Id;
    /// In the buyer's currency, with its ISO code.
    double Price = 0;
    std::string CurrencyCode;
  };

  explicit PurchaseDto(ProductInfo product, std::string orderId = {})
      : Product(std::move(product)), OrderId(std::move(orderId)) {}

  void SetFailureReason(std::string value) {
    FailureReason = std::move(value);
    IsFailed = true;
  }
  void SetFailureReasonCode(int32_t value) {
    FailureReasonCode = value;
    IsFailed = true;
  }
  std::string ToString() const;

  const ProductInfo Product;
  /// Only of one that has been confirmed.
  const std::string OrderId;
  bool IsFailed = false;
  std::string FailureReason;
  int32_t FailureReasonCode = 0;
};

}  // namespace bank

#pragma once

#include <string>

namespace bank {

/// What the app store sells for a bank option.
struct StoreProduct {
  /// The option's id.
  std::string Id;
  /// In the buyer's currency, as an exact decimal number: "4.99".
  std::string Price;
  /// Its ISO code.
  std::string Currency;
  /// The store's proof, once somebody has bought it.
  std::string Receipt;
  bool IsAvailable = false;

  bool operator==(const StoreProduct&) const = default;
};

}  // namespace bank

#pragma once

#include <vector>

#include "engine/Object.h"
#include "session/billing/StoreProduct.h"

namespace bank {

/// Why the store doesn't start.
struct InitializationFailureData {
  enum ReasonCode : int { PurchasingUnavailable, NoProductsAvailable, AppNotKnown };

  std::string ToString() const;

  ReasonCode Reason = PurchasingUnavailable;
  std::string Details;
};

/// Why nothing was bought.
struct PurchaseFailureDescription {
  /// The store has others, which are treated alike.
  enum ReasonCode : int { UserCancelled = 4, DuplicateTransaction = 6, Unknown = 7 };

  ReasonCode Reason = Unknown;
  std::string Message;
};

/// Hears from the store, on the main thread and never inside a call to it.
class IStoreListener {
 public:
  /// With those of the wanted products that it has, perhaps not for sale.
  virtual void OnInitialized(const std::vector<StoreProduct>& products) = 0;
  virtual void OnInitializeFailed(const InitializationFailureData& failure) = 0;
  /// The device has nobody who could buy. The store goes on trying.
  virtual void HandleServiceDisconnect() = 0;
  /// It is paid, and has a receipt.
  virtual void ProcessPurchase(const StoreProduct& product) = 0;
  virtual void OnPurchaseFailed(const StoreProduct& product, const PurchaseFailureDescription& failure) = 0;
  /// It will be paid later.
  virtual void OnPurchaseDeferred(const StoreProduct& product) = 0;

 protected:
  ~IStoreListener() = default;
};

/// The app store of the device. It keeps what was paid until that is confirmed, also when the program ends.
class IStore : public Object {
 public:
  /// May be called again after a failure. The prices are those of the static data; the store may have its
  /// own.
  virtual void Start(const std::vector<StoreProduct>& wanted, IStoreListener& listener) = 0;
  virtual void Buy(const std::string& id) = 0;
  /// Hands over all that is paid and not confirmed, at each call.
  virtual void Deliver() = 0;
  /// The player has got it.
  virtual void Confirm(const StoreProduct& product) = 0;
};

}  // namespace bank

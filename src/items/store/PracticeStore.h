#pragma once

#include "engine/Task.h"
#include "items/store/IStore.h"

class JsonFields;

namespace bank {

/// Stands in for the app store on a machine that has none: it asks the player whether he pays, and takes
/// nothing. What he puts off is paid by the next start of the program. Only the practice server takes its
/// receipts.
class PracticeStore final : public IStore {
 public:
  void Start(const std::vector<StoreProduct>& wanted, IStoreListener& listener) override;
  void Buy(const std::string& id) override;
  void Deliver() override;
  void Confirm(const StoreProduct& product) override;

 private:
  enum class Decision { CANCEL, PAY, LATER };
  struct Purchase {
    std::string Id;
    std::string OrderId;
    /// In Unix milliseconds.
    int64_t Time = 0;
    bool IsPaid = false;

    void Fields(JsonFields& json);
  };

  Task<> Open();
  Task<> Sell(StoreProduct product);
  Task<> DeliverPaid();
  /// With its receipt.
  StoreProduct ProductOf(const Purchase& purchase) const;
  void Save() const;

  IStoreListener* _listener = nullptr;
  std::vector<StoreProduct> _products;
  /// Those that nobody has confirmed.
  std::vector<Purchase> _purchases;
};

}  // namespace bank

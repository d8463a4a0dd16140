#pragma once

#include "engine/Event.h"
#include "items/store/IStore.h"

namespace bank {

/// The line to the app store: one for the whole program, while games come and go.
class UiapWrapperGoogle final : public Object, private IStoreListener {
 public:
  explicit UiapWrapperGoogle(Ref<IStore> store) : _store(std::move(store)) {}

  /// Starts the store if it isn't there, and tells of it once it is: at once if an earlier game has started
  /// it.
  void Validate(const std::vector<StoreProduct>& productDefinitions);
  /// Throws before the store is there.
  IStore& Controller() const;
  bool IsInit() const { return _state == State::INITIALISED; }

  Event<const std::vector<StoreProduct>&> InitEvent;
  Event<const InitializationFailureData&> InitFailedEvent;
  Event<> DisconnectAtInitializeEvent;
  Event<const StoreProduct&> ProcessPurchaseEvent;
  Event<const StoreProduct&, const PurchaseFailureDescription&> PurchaseFailedEvent;
  Event<const StoreProduct&> DeferredPurchaseEvent;

 private:
  enum class State { NOT_INITIALISED, INITIALISING, INITIALISED };

  void OnInitialized(const std::vector<StoreProduct>& products) override;
  void OnInitializeFailed(const InitializationFailureData& failure) override;
  void HandleServiceDisconnect() override { DisconnectAtInitializeEvent(); }
  void ProcessPurchase(const StoreProduct& product) override { ProcessPurchaseEvent(product); }
  void OnPurchaseFailed(const StoreProduct& product, const PurchaseFailureDescription& failure) override;
  void OnPurchaseDeferred(const StoreProduct& product) override { DeferredPurchaseEvent(product); }

  const Ref<IStore> _store;
  State _state = State::NOT_INITIALISED;
  std::vector<StoreProduct> _products;
  /// Purchases that failed while no game was there, for the next one.
  std::vector<std::pair<StoreProduct, PurchaseFailureDescription>> _untoldFailures;
};

}  // namespace bank

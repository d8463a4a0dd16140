/*
 * Passes the store's reports on as events and remembers whether the store is there. Validate leads
 * to InitEvent, either through the store or straight from the remembered products.
 */
#include "items/store/UiapWrapperGoogle.h"

#include <stdexcept>

#include "engine/EnumNames.h"

namespace bank {

std::string InitializationFailureData::ToString() const {
  return "Reason: " + std::string(EnumName(Reason)) + ", Details: " + Details;
}

void UiapWrapperGoogle::Validate(const std::vector<StoreProduct>& productDefinitions) {
  // While the store is still starting, a further call does nothing, as InitEvent is yet to come.
  if (_state == State::NOT_INITIALISED) {
    _state = State::INITIALISING;
    _store->Start(productDefinitions, *this);
  } else if (_state == State::INITIALISED) {
    OnInitialized(std::vector(_products));
  }
}

IStore& UiapWrapperGoogle::Controller() const {
  if (!IsInit()) {
    throw std::runtime_error("The store isn't there");
  }
  return *_store;
}

void UiapWrapperGoogle::OnInitialized(const std::vector<StoreProduct>& products) {
  // Set before the event, so that its handlers can already use Controller.
  _state = State::INITIALISED;
  _products = products;
  InitEvent(products);
  // The list is emptied first, since a failure that again finds no handler is added to it during
  // the loop.
  for (const auto& [product, failure] : std::exchange(_untoldFailures, {})) {
    OnPurchaseFailed(product, failure);
  }
}

void UiapWrapperGoogle::OnInitializeFailed(const InitializationFailureData& failure) {
  _state = State::NOT_INITIALISED;
  InitFailedEvent(failure);
}

void UiapWrapperGoogle::OnPurchaseFailed(const StoreProduct& product,
                                         const PurchaseFailureDescription& failure) {
  if (PurchaseFailedEvent.IsEmpty()) {
    _untoldFailures.emplace_back(product, failure);
  } else {
    PurchaseFailedEvent(product, failure);
  }
}

}  // namespace bank

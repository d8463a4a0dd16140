/*
 * Keeps one factory for each billing provider; `Add()` replaces an earlier one with the same id.
 */
#include "session/billing/AbstractControllerFactory.h"

#include <map>

namespace bank {

namespace {

std::map<BillingProviderId, std::unique_ptr<AbstractControllerFactory>>& Factories() {
  // Built on first use, so sources may register during static initialization, in whatever order
  // they are initialized.
  static std::map<BillingProviderId, std::unique_ptr<AbstractControllerFactory>> factories;
  return factories;
}

}  // namespace

bool BillingRoutes::Add(BillingProviderId id, std::unique_ptr<AbstractControllerFactory> factory) {
  Factories()[id] = std::move(factory);
  return true;
}

AbstractControllerFactory* BillingRoutes::Find(BillingProviderId id) {
  const auto found = Factories().find(id);
  return found == Factories().end() ? nullptr : found->second.get();
}

}  // namespace bank

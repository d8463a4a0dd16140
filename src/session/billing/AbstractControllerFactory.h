#pragma once

#include <memory>

#include "framework/BillingProviderId.h"
#include "session/billing/AbstractBillingController.h"

class IAuthTokenSource;
class IGame;

namespace bank {

/// Makes what belongs to one way of paying: its controller, with the model.
class AbstractControllerFactory {
 public:
  virtual ~AbstractControllerFactory() = default;
  /// Throws if the static data lack what it needs.
  virtual Ref<AbstractBillingController> Create(const Ref<IAuthTokenSource>& authTokenSource,
                                                const Ref<IGame>& game, const Ref<BillingEvents>& events,
                                                const Ref<CurrencyConverter>& currencyConverter) = 0;
};

/// The ways to pay. Each makes itself known in its own source:
///
///     const bool IS_KNOWN = BillingRoutes::Add(BillingProviderId::Uiap,
///     std::make_unique<ControllerFactory>());
class BillingRoutes {
 public:
  static bool Add(BillingProviderId id, std::unique_ptr<AbstractControllerFactory> factory);
  /// None if it isn't known.
  static AbstractControllerFactory* Find(BillingProviderId id);
};

}  // namespace bank

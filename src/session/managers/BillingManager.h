#pragma once

#include "engine/motion/Tween.h"
#include "framework/app/GameManager.h"
#include "framework/BillingProviderId.h"

class IAuthTokenSource;

namespace bank {
class AbstractBillingController;
class AbstractBillingModel;
class BillingEvents;
class IPurchaseProcess;
}  // namespace bank

/// How the player pays for real money: in the store or in the web bank. The choice holds for as long as the
/// game runs.
class BillingManager final : public GameManager {
 public:
  /// Where the device keeps the choice, as a `BillingProviderId`.
  static constexpr const char* PREFERENCE = "defaultBillingId";

  using GameManager::GameManager;
  ~BillingManager() override;

  // None in a program that knows no way to pay.

  const Ref<bank::BillingEvents>& Events() const { return _events; }
  const Ref<bank::AbstractBillingModel>& Model() const { return _model; }
  const Ref<bank::IPurchaseProcess>& PurchaseProcess() const { return _purchaseProcess; }

 private:
  void Start() override;
  void End() override;
  void SetupMvc();
  Ref<bank::AbstractBillingController> MakeController(BillingProviderId id,
                                                      const Ref<IAuthTokenSource>& tokens);
  void HandleTimeout();

  Ref<bank::BillingEvents> _events;
  Ref<bank::AbstractBillingModel> _model;
  Ref<bank::AbstractBillingController> _controller;
  Ref<bank::IPurchaseProcess> _purchaseProcess;
  Tween _timeout;
};

#pragma once

#include "engine/Object.h"
#include "framework/BillingProviderId.h"

class IGame;

namespace bank {

class AbstractBillingController;
class BankOptionData;

/// What happens when the player buys an option for real money.
class IPurchaseProcess {
 public:
  virtual void Run(const Ref<BankOptionData>& option) = 0;

 protected:
  ~IPurchaseProcess() = default;
};

/// He pays in the only way there is.
class DefaultPurchaseProcess final : public Object, public IPurchaseProcess {
 public:
  explicit DefaultPurchaseProcess(Ref<AbstractBillingController> controller)
      : _controller(std::move(controller)) {}

  void Run(const Ref<BankOptionData>& option) override;

 private:
  const Ref<AbstractBillingController> _controller;
};

/// He may pay in the store or in the web bank. The game runs with one of them: the other one takes a new
/// game.
class PurchaseProcess final : public Object, public IPurchaseProcess {
 public:
  /// Who may pay in the web bank is told by the requirement; 0 for everybody.
  PurchaseProcess(uint32_t requirementId, Ref<IGame> game, Ref<AbstractBillingController> controller);

  void Run(const Ref<BankOptionData>& option) override;

 private:
  bool CheckRequirement(const Ref<BankOptionData>& option);
  void Select(BillingProviderId id, const Ref<BankOptionData>& option);
  void ShowSwitchDialog(BillingProviderId id, const Ref<BankOptionData>& option);
  void ConfirmSelectBillingCallback(BillingProviderId id, const Ref<BankOptionData>& option);
  BillingProviderId CurrentProviderId() const;

  const uint32_t _requirementId;
  const Ref<IGame> _game;
  const Ref<AbstractBillingController> _controller;
};

}  // namespace bank

#pragma once

#include "session/bank/AbstractBillingModel.h"
#include "session/billing/AbstractBillingController.h"

namespace protocol::services {
class ProtoGetPaymentDataAns;
}

namespace bank {

/// Sells for real money in the web bank. Whatever the bank itself answers, a purchase is over when the game
/// server says so.
class ZnBillingController final : public AbstractBillingController {
 public:
  using AbstractBillingController::AbstractBillingController;

  void BuyOption(const Ref<BankOptionData>& option) override;

 private:
  void HandleRun() override;
  /// Also after a lost line, during which money may have been spent.
  void RequestFirstData() override;
  void HandleStop() override { _isAsking = false; }
  void HandleRequestsDropped() override;
  void RefPayHandler(const Ref<BankOptionData>& option,
                     const Shared<protocol::services::RefPayEvt>& msg) override;

  void HandleBalance(double balance);
  void HandleExternalMoneyChanged(double balance);
  void HandlePaymentData(AnswerToken<protocol::services::ProtoGetPaymentDataAns>& token,
                         const Ref<BankOptionData>& option);
  void HandleStatus(const ZNBillingVo::PaymentStatusChangedResponse& response,
                    const Ref<BankOptionData>& option);

  /// The server prepares a purchase.
  bool _isAsking = false;
};

}  // namespace bank

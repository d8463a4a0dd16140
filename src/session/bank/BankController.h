#pragma once

#include "framework/AbstractController.h"
#include "session/bank/BankModel.h"

namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::services {
class ProtoEvaluatePaymentRewardsAns;
class ProtoGetActivePromotionsAns;
class ProtoPaymentRewardsChangedEvt;
}  // namespace protocol::services

namespace bank {

class BillingEvents;
class IPurchaseProcess;

/// Keeps what is on sale up to date, and buys: the one way for every feature that sells something.
class BankController final : public AbstractController<BankModel, BankEvents> {
 public:
  BankController(Ref<BankModel> model, Ref<BankEvents> events, Ref<BillingEvents> billingEvents,
                 Ref<IPurchaseProcess> purchaseProcess);
  ~BankController() override;
  void Dispose() override;

  /// Asks what is on sale. While it is being asked, another call does nothing.
  void RequestAvailableOptions();
  void RequestActivePromotions();
  /// Finds out what is in a parcel, if that isn't known.
  void GetOptionArtikuls(const Ref<BankOptionData>& option);

  /// What costs real money goes through the store, and the billing's events tell how it ends. All else is
  /// exchanged at once; while that is under way, another press on it does nothing. The player is told in
  /// either case.
  void BuyOption(const Ref<BankOptionData>& option);

  /// Of new offers, on the bank's button.
  void SetEpNotifications(int32_t value);

 private:
  void RequestFirstData() override { RequestAvailableOptions(); }
  void HandleRequestsDropped() override;
  void HandleStop() override;
  void HandleOptions(AnswerToken<protocol::services::ProtoEvaluatePaymentRewardsAns>& token);
  void ListenToChanges();
  void HandleOfferMayHaveChanged();
  void HandleRewardsChanged(const Shared<protocol::services::ProtoPaymentRewardsChangedEvt>& news);
  void HandlePurchase(const Ref<BankOptionData>& option, bool wasPurchased);
  void HandlePromotions(AnswerToken<protocol::services::ProtoGetActivePromotionsAns>& token);
  void HandleOptionArtikuls(AnswerToken<protocol::services::ProtoGetOptionArtikulsAns>& token,
                            uint32_t optionId);
  void HandleExchanged(AnswerToken<protocol::ProtoDefaultAns>& token, const Ref<BankOptionData>& option);

  Ref<BillingEvents> _billingEvents;
  Ref<IPurchaseProcess> _purchaseProcess;
  bool _isRequestingOptions = false;
  std::vector<Ref<BankOptionData>> _exchanges;
};

}  // namespace bank

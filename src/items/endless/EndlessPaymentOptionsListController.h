#pragma once

#include "framework/AbstractController.h"
#include "framework/time/DelayedCall.h"
#include "items/endless/EndlessPaymentOptionsListModel.h"

namespace bank {
class BankController;
class BillingEvents;
}  // namespace bank

/// Asks the server for the endless list, takes cards, and offers those that are left once more when its time
/// is over.
class EndlessPaymentOptionsListController final
    : public AbstractController<EndlessPaymentOptionsListModel, EndlessPaymentOptionsListEvents> {
 public:
  /// Without bank and billing nothing can be bought.
  EndlessPaymentOptionsListController(Ref<EndlessPaymentOptionsListModel> model,
                                      Ref<EndlessPaymentOptionsListEvents> events,
                                      Ref<bank::BankController> bank, Ref<bank::BillingEvents> billingEvents);
  ~EndlessPaymentOptionsListController() override;
  void Dispose() override;

  /// Opens the window as soon as the server has told what is in it.
  void RequestForShow();
  void UpdateOptions();
  /// False, and nothing happens, if it isn't this card's turn or if it is being paid for already.
  bool TryBuy(const CardData& card);
  /// If this list has cheaper cards, it shows them from now on.
  void ApplyDiscount(const EndlessPaymentOptionListData& listData);
  /// The last chance is over.
  void Reset();

 private:
  using Answer = protocol::services::ProtoGetEndlessPaymentOptionsAns;

  void OnMade() override;
  void HandleRun() override;
  void RequestFirstData() override { UpdateOptions(); }
  void HandleStop() override;
  void HandleOptions(AnswerToken<Answer>& token);
  void HandleProductsChanged();
  void TellOptionsChanged();
  bool TryToPlanDiscountOffer();
  void HandleDiscountOffer();
  void ShowDiscountOffer();
  void HandlePurchase(const Ref<bank::BankOptionData>& option);
  /// Without a list it looks whether there is one by now.
  void HandleListMayHaveCome();

  Ref<bank::BankController> _bank;
  Ref<bank::BillingEvents> _billingEvents;
  Ref<BackTime::DelayedCall> _discountOfferInvoker;
  Ref<PopupScheduleManager::Args> _discountPopup;
};

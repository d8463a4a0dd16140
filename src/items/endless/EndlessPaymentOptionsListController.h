#pragma once

#include "framework/AbstractController.h"
#include "framework/time/DelayedCall.h"
#include "items/endless/EndlessPaymentOptionsListModel.h"

/// Asks the server for the endless list, takes cards, and offers those that are left once more when its time
/// is over.
class EndlessPaymentOptionsListController final
    : public AbstractController<EndlessPaymentOptionsListModel, EndlessPaymentOptionsListEvents> {
 public:
  using AbstractController::AbstractController;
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
  void HandleLoggedInAgain() override;
  void HandleOptions(AnswerToken<Answer>& token);
  void HandleProductsChanged();
  void TellOptionsChanged();
  bool TryToPlanDiscountOffer();
  void HandleDiscountOffer();
  void ShowDiscountOffer();
  void HandlePurchase(const Ref<bank::BankOptionData>& option);
  /// Without a list it looks whether there is one by now.
  void HandleListMayHaveCome();

  Ref<BackTime::DelayedCall> _discountOfferInvoker;
  Ref<PopupScheduleManager::Args> _discountPopup;
};

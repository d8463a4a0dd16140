/*
 * Pays for an option in one of two ways and reports a status to the callback. RunPurchase chooses:
 * if the balance will do, the player confirms in a window and the bank is asked to draw the money;
 * otherwise a page of the bank opens for the missing amount. Requests to the bank are answered
 * through tokens, each with one handler for an answer and one for a failure.
 */
#include "items/store/ZenthraBankPageBillingProvider.h"

#include <cmath>
#include <limits>

#include "data/player/UserData.h"
#include "engine/io/Json.h"
#include "framework/app/IApp.h"
#include "items/bank/BankConfirmBuyOptionWindow.h"
#include "items/store/ZenthraBankWindow.h"
#include "protocol/DicOptions.pb.h"
#include "ui/windows/PopupController.h"

namespace bank {

namespace {

void Tell(const IBillingProvider::StatusCallback& callback,
          ZNBillingVo::PaymentStatusChangedResponse::Status status) {
  ZNBillingVo::PaymentStatusChangedResponse response;
  response.SetStatus(status);
  callback(response);
}

}  // namespace

void ZenthraBankPageBillingProvider::GetBalance(Callback<void(double)> callback) {
  _bankService->GetBalance()->AddHandlers({this, &ZenthraBankPageBillingProvider::HandleBalance, callback},
                                          {this, &ZenthraBankPageBillingProvider::HandleNoBalance, callback});
}

void ZenthraBankPageBillingProvider::HandleBalance(ZenthraBankService::Token<GetBalanceResponse>& token,
                                                   const Callback<void(double)>& callback) {
  // An answer can carry an error too: a code below 0 is treated like no answer, while 0 and above
  // yield the balance.
  if (token.Result().error_code < 0) {
    HandleNoBalance(callback);
  } else {
    callback(token.Result().balance);
  }
}

void ZenthraBankPageBillingProvider::HandleNoBalance(const Callback<void(double)>& callback) {
  callback(std::numeric_limits<double>::quiet_NaN());
}

void ZenthraBankPageBillingProvider::RunPurchase(const Ref<AbstractBillingModel>& model,
                                                 const Ref<BankOptionData>& option,
                                                 const std::string& payload, StatusCallback callback) {
  // Only the page is given the payload; drawing from the balance goes without it.
  if (model->IsCanBuyWithDrawMoney(*option)) {
    BankConfirmBuyOptionWindow::Show(
        option, {this, &ZenthraBankPageBillingProvider::RunPurchaseWhitDraw, model, callback});
  } else {
    OpenPage(*model, *option, payload);
    // Told as soon as the page is open, before the player can have paid there.
    Tell(callback, Status::Unknown);
  }
}

void ZenthraBankPageBillingProvider::RunPurchaseWhitDraw(const Ref<BankOptionData>& option,
                                                         const Ref<AbstractBillingModel>& model,
                                                         const StatusCallback& callback) {
  // The player may confirm after Dispose has let go of the service. Nothing is drawn then, and the
  // callback isn't called.
  if (!_bankService) {
    return;
  }
  // The request takes a list, here with the one chosen option.
  const std::vector options = {OptionItemRequest{.service_id = option->OptionId(),
                                                 .service_name = option->EventPromoDescription,
                                                 .other_price = option->ExtPrice.ExtPriceValue,
                                                 .currency_code = model->CurrencyCode(),
                                                 .isPromo = option->BaseOption->is_discount()}};
  _bankService->DrawMoney(ToJson(options))
      ->AddHandlers({this, &ZenthraBankPageBillingProvider::HandleDrawn, callback},
                    {this, &ZenthraBankPageBillingProvider::HandleNotDrawn, callback});
}

void ZenthraBankPageBillingProvider::HandleDrawn(ZenthraBankService::Token<DrawMoneyResponse>& token,
                                                 const StatusCallback& callback) {
  // The request itself went through, but the bank can still have refused, which its Result tells.
  Tell(callback, token.Result().Result ? Status::Success : Status::Fail);
}

void ZenthraBankPageBillingProvider::HandleNotDrawn(ZenthraBankService::Token<DrawMoneyResponse>& token,
                                                    const StatusCallback& callback) {
  // Without an answer the money may have been taken all the same.
  const bool isKnown = token.Fault().state == HttpState::FINISHED;
  Tell(callback, isKnown ? Status::Fail : Status::Unknown);
}

void ZenthraBankPageBillingProvider::OpenPage(const AbstractBillingModel& model, const BankOptionData& option,
                                              const std::string& payload) const {
  // Asks only for what the balance lacks, rounded to hundredths to drop the remains of binary
  // fractions: a price of 9.99 with a balance of 2.50 gives 7.49.
  const OpenPaymentWindowRequestPurchase purchase{
      .amount = std::round((option.ExtPrice.ExtPriceValue - model.Balance) * 100) / 100,
      .currency = GetCurrencyCode(model)};
  const auto args = Make<ZenthraBankWindowArgs>();
  args->Layer = LayerId::System;
  args->Uri = ZenthraBankService::AddressWith(
      _bankPage,
      {{"uid", std::to_string(model.User()->UserId())}, {"purchase", ToJson(purchase)}, {"custom", payload}});
  IApp::Instance().PopupController().Show<ZenthraBankWindow>(args);
}

}  // namespace bank

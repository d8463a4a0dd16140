/*
 * Writes the bank balance with the name of its currency. Awake finds billing and subscribes to
 * changes, Start decides whether the view is shown, and Draw sets the text for both.
 */
#include "items/store/BankBalanceView.h"

#include <cmath>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "session/bank/AbstractBillingModel.h"
#include "session/billing/BillingEvents.h"
#include "session/managers/BillingManager.h"
#include "ui/elements/DropIn.h"

COMPONENT(BankBalanceView);

void BankBalanceView::Awake() {
  // If billing or its events are missing, _billing stays null and Start hides the view.
  const auto billing = Game::Find<BillingManager>();
  if (billing && billing->Events()) {
    _billing = billing;
    Listen(_billing->Events(), &bank::BillingEvents::BalanceChanged, {this, &BankBalanceView::Draw});
  }
}

void BankBalanceView::Start() {
  const auto model = _billing ? _billing->Model() : nullptr;
  const bool isShown =
      model && model->IsPurchasesAvailable() && model->IsBalanceSupported() && model->Balance > 0;
  _view->GetObject().SetActive(isShown);
  if (!isShown) {
    return;
  }
  Draw();
  DropIn(*_view, _tweens);
}

void BankBalanceView::Draw() {
  const auto model = _billing->Model();
  // Only the word form uses the rounded balance: 4.7 is declined as 5.
  _balance->SetText(StringUtils::GetNumberStringWithSpaces(model->Balance) + " " +
                    StringExt::GetDeclension(model->CurrencyTitle(), std::nearbyint(model->Balance)));
}

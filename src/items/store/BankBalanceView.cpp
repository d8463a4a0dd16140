#include "items/store/BankBalanceView.h"

#include <cmath>

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "session/bank/AbstractBillingModel.h"
#include "session/billing/BillingEvents.h"
#include "session/managers/BillingManager.h"

COMPONENT(BankBalanceView);

void BankBalanceView::Awake() {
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
  constexpr float DURATION = 0.5f;
  constexpr Vector2 ABOVE{0, 100};
  RectTransform& rect = _view->GetRect();
  const Vector2 place = rect.AnchoredPosition();
  _view->SetAlpha(0);
  rect.SetAnchoredPosition(place + ABOVE);
  _tweens.StopAllTweens();
  _tweens.AddTween(Tween::Alpha(_view, 1, DURATION).Ease(Ease::OUT_QUAD));
  _tweens.AddTween(Tween::AnchoredMove(rect, place, DURATION).Ease(Ease::OUT_QUAD));
}

void BankBalanceView::Draw() {
  const auto model = _billing->Model();
  _balance->SetText(StringUtils::GetNumberStringWithSpaces(model->Balance) + " " +
                    StringExt::GetDeclension(model->CurrencyTitle(), std::nearbyint(model->Balance)));
}

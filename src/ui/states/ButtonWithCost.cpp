/*
 * A button tied to a price: it can be clicked while the price is open, and turns grey once the
 * price has been closed for 0.3 seconds. _turningGrey is the change still waiting and _isGrey the
 * one that has happened; an open price undoes both.
 */
#include "ui/states/ButtonWithCost.h"

#include "engine/ui/RectTransform.h"

namespace {

/// Most answers come sooner: the buttons would only flicker.
constexpr float GREY_AFTER = 0.3f;

}  // namespace

void ButtonWithCost::Awake() {
  Button::Awake();
  Listen(_price, &IPriceView::ChangedEvent, {this, &ButtonWithCost::HandlePriceChanged});
}

void ButtonWithCost::OnEnable() {
  Button::OnEnable();
  // What waited ended when it was switched off.
  _turningGrey = nullptr;
  HandlePriceChanged();
}

void ButtonWithCost::OnPointerClick(PointerData&) {
  // Accept comes last, so it is only asked when a click could count, and its refusal drops the
  // click.
  if (IsUsable() && _price->IsOpen() && _price->Accept()) {
    Click();
  }
}

void ButtonWithCost::HandlePriceChanged() {
  const bool isOpen = _price->IsOpen();
  // Another closed price during the wait doesn't start the delay again.
  if (!isOpen && !_isGrey && !_turningGrey) {
    _turningGrey = StartRoutine(TurnGrey());
  } else if (isOpen && (_isGrey || _turningGrey)) {
    if (const auto waiting = std::exchange(_turningGrey, nullptr)) {
      waiting->Stop();
    }
    _isGrey = false;
    ShowState();
  }
}

Task<> ButtonWithCost::TurnGrey() {
  co_await Seconds(GREY_AFTER);
  _turningGrey = nullptr;
  _isGrey = true;
  ShowState();
}

void ButtonWithCost::ShowState() {
  Button::ShowState();
  // Laid over what the base has just drawn; the effect is read first so that its other fields are
  // kept.
  if (_isGrey && IsLive()) {
    DrawEffect effect = GetRect().Effect();
    effect.grey = 0.8f;
    effect.light = 0.85f;
    effect.scale = 1;
    GetRect().SetEffect(effect);
  }
}

COMPONENT_INTERFACE(IPriceView);
COMPONENT(ButtonWithCost);

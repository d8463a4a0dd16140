/*
 * Draws one card of a list and passes presses on through the callbacks in its arguments. While the
 * card isn't selected, a button covers it and asks for selection; selecting hides that cover, so
 * the buy button can be reached.
 */
#include "items/bank/BankOptionListElement.h"

#include "engine/motion/Tween.h"

void BankOptionListElement::Awake() {
  BankOptionView::Awake();
  Listen(_button, &Button::ClickedEvent, {this, &BankOptionListElement::HandlePressed});
  _selectedImage->GetObject().SetAsFirstSibling();
}

void BankOptionListElement::Init(Ref<BankOptionListElementArgs> args) {
  _args = std::move(args);
  SetData(_args->ViewArgs);
}

void BankOptionListElement::OnDestroy() {
  BankOptionView::OnDestroy();
  // They call the window that the card stands in.
  _args = nullptr;
}

void BankOptionListElement::SetSelected(bool isSelected) {
  // Ends a fade that is still running, lest two of them set the same alpha.
  Tween::KillAll(_selectedImage->GetObject());
  Tween::Alpha(_selectedImage, isSelected ? 1 : 0, 0.3f);
  _button->GetObject().SetActive(!isSelected);
}

void BankOptionListElement::BuyButtonClickHandler() {
  // Held in a local because OnDestroy empties the field, which would leave nothing to call if the
  // base handler led to that.
  const auto args = _args;
  BankOptionView::BuyButtonClickHandler();
  args->BuyButtonClickHandler(args->ViewArgs->BankOptionData);
}

COMPONENT(BankOptionListElement);

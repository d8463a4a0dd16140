/*
 * Writes a price out in words and answers whether it can be paid, leaving wording, check and
 * refusal to the calls in PriceCalls.
 */
#include "ui/states/PriceText.h"

#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"

PriceCalls& PriceCalls::Get() {
  static PriceCalls calls;
  return calls;
}

void PriceText::Init(const Ref<IBalanceSource>& balance, const std::shared_ptr<const Money>& price) {
  _balance = balance;
  _price = price;
  const std::string text = price ? PriceCalls::Get().ToText(*price) : std::string();
  _text->SetText(text);
  GetObject().SetActive(!text.empty());
  GetRect().SetLook(CanPay() ? "price" : "priceBad");
}

bool PriceText::Accept() {
  if (CanPay()) {
    return true;
  }
  // Without a price CanPay is true, so _price is set here.
  PriceCalls::Get().Refuse(_balance, *_price);
  return false;
}

COMPONENT(PriceText);

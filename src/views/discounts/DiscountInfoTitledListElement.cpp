/*
 * Shows a discount's share as a percentage, and its remaining time if the discount has data.
 * `OnInit` sets the visibility of both parts each time, so a row can be filled again.
 */
#include "views/discounts/DiscountInfoTitledListElement.h"

#include "engine/text/Format.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "protocol/Common.pb.h"
#include "session/discounts/DiscountArgs.h"

DiscountInfoTitledListElementArgs::DiscountInfoTitledListElementArgs(Ref<IDiscountArgs> discount)
    : Discount(std::move(discount)) {}
DiscountInfoTitledListElementArgs::~DiscountInfoTitledListElementArgs() = default;

void DiscountInfoTitledListElement::OnInit(const Ref<DiscountInfoTitledListElementArgs>& args) {
  const double share = args->Discount->Value().money_game();
  // A share of 1 or more hides the number.
  _value->GetObject().SetActive(share < 1);
  // Two steps: the localized tag first turns into `{0}%`, then `Format` puts the number there. A
  // share of 0.25 passes 25.
  _value->SetText(StringExt::Format(
      StringExt::ReplaceTag(GameLocalization::GetValue("DISCOUNTS/UPGRADE_LIST/DISCOUNT_BLOCK_VALUE"),
                            "value", "{0}%"),
      {share * 100}));
  const auto& discount = args->Discount->Data();
  _backtimeRow->SetActive(static_cast<bool>(discount));
  if (discount) {
    _backtime->SetBackTime(discount->BackTime);
  }
}

COMPONENT(DiscountInfoTitledListElement);

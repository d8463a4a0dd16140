/*
 * Shows or hides the discount mark and turns a click into the button's two events.
 */
#include "ui/elements/IndexButtonBasic.h"

#include "engine/ui/CanvasGroup.h"
#include "ui/elements/CounterAutoHide.h"

void IndexButtonBasic::Setup(const std::vector<Ref<IDiscountArgs>>& discounts) {
  _discountWidget->SetActive(!discounts.empty());
}

void IndexButtonBasic::OnPointerClick(PointerData& data) {
  // Keeps the button alive until the end, should a handler let go of it.
  const Ref<IndexButtonBasic> alive(this);
  ClickEvent(*this);
  ResolveEvent(*this);
  OnPointerExit(data);
}

COMPONENT(IndexButtonBasic);

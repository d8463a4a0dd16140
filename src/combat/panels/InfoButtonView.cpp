/*
 * Fires the template's event on touch, then raises the guide's.
 */
#include "combat/panels/InfoButtonView.h"

COMPONENT(InfoButtonView);

void InfoButtonView::OnPointerDown(PointerData&) {
  _onDownEvt();
  ResolveEvent(*this);
}

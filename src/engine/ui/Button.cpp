/*
 * Turns a pointer's click or a direct call into ClickedEvent while the button is usable.
 */
#include "engine/ui/Button.h"

void Button::Click() {
  if (IsUsable()) {
    ClickedEvent();
  }
}

void Button::OnPointerClick(PointerData&) { Click(); }

COMPONENT(Button);
OPERATION(Button, Click);
OPERATION(Button, SetInteractable);

/*
 * Finds the toggle that is on; `Start` switches on the first joined one, raising its event, where
 * one is required.
 */
#include "engine/ui/ToggleGroup.h"

#include "engine/ui/Toggle.h"

Ref<Toggle> ToggleGroup::ActiveToggle() const {
  for (Toggle* toggle : _toggles) {
    if (toggle->IsOn()) {
      return toggle;
    }
  }
  return {};
}

void ToggleGroup::Start() {
  if (!_allowsNone && !_toggles.empty() && !ActiveToggle()) {
    Ref<Toggle>(_toggles.front())->SetIsOn(true);
  }
}

COMPONENT(ToggleGroup);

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

void ToggleGroup::SetAllOff(bool tells) {
  const bool allowedNone = _allowsNone.Get();
  _allowsNone = true;
  for (const auto& toggle : std::vector<Ref<Toggle>>(_toggles.begin(), _toggles.end())) {
    toggle->Set(false, tells);
  }
  _allowsNone = allowedNone;
}

void ToggleGroup::Start() {
  if (!_allowsNone && !_toggles.empty() && !ActiveToggle()) {
    Ref<Toggle>(_toggles.front())->SetIsOn(true);
  }
}

COMPONENT(ToggleGroup);

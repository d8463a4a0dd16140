/*
 * Keeps a row of spell buttons in which one shared placeholder marks the free places. `Awake`
 * makes that placeholder, so it has to run before buttons are made or searched.
 */
#include "combat/panels/SpellsDisplay.h"

#include <algorithm>

#include "combat/core/CombatSpellData.h"

COMPONENT_INTERFACE(ICombatSpellDisplay);
COMPONENT(SpellsDisplay);

void SpellsDisplay::Awake() { _fakeData = Make<FakeCombatSpellData>(); }

void SpellsDisplay::SetCount(int32_t value) {
  value = std::max(value, 0);
  if (value == Count()) {
    return;
  }
  // Another count rebuilds the whole row, and the spells in it are lost.
  for (const auto& button : std::exchange(_currentButtons, {})) {
    button->GetObject().Destroy();
  }
  for (int32_t i = 0; i < value; ++i) {
    const auto button = _spellTemplate.Make(*this);
    button->SetData(_fakeData);
    button->GetObject().SetName(std::to_string(i));
    _currentButtons.push_back(button);
  }
}

Ref<CombatSpellButton> SpellsDisplay::GetNexButton() const {
  // Compares by identity with the placeholder. The place isn't reserved: until the button gets a
  // spell, the next call returns it again.
  const auto found = std::ranges::find(_currentButtons, _fakeData, &CombatSpellButton::Data);
  return found == _currentButtons.end() ? Ref<CombatSpellButton>() : *found;
}

void SpellsDisplay::Reset() {
  for (const auto& button : _currentButtons) {
    button->SetData(_fakeData);
  }
}

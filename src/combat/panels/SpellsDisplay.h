/*
 * Declares the row of spell places, whose count is simply the number of its buttons. A place is
 * free while its button holds the shared placeholder, so no separate list of free places is
 * needed.
 */
#pragma once

#include "combat/panels/CombatSpellButton.h"
#include "combat/panels/ICombatSpellDisplay.h"

/// A row of places for spells.
class SpellsDisplay final : public Component, public ICombatSpellDisplay {
 public:
  int32_t Count() const override { return static_cast<int32_t>(_currentButtons.size()); }
  void SetCount(int32_t value) override;
  Ref<CombatSpellButton> GetNexButton() const override;
  void Reset() override;

  void Awake() override;

 private:
  Template<CombatSpellButton> _spellTemplate{"_spellTemplate"};
  std::vector<Ref<CombatSpellButton>> _currentButtons;
  /// Stands in every empty place.
  Ref<CombatSpellData> _fakeData;
};

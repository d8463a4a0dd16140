#include "combat/panels/CombatSpellButton.h"

#include <stdexcept>

const Ref<CombatSpellData>& CombatSpellButton::Data() const {
  throw std::logic_error("CombatSpellButton::Data is still to come");
}
void CombatSpellButton::SetData(const Ref<CombatSpellData>&) {}
void CombatSpellButton::UpdateEnabled() {}
void CombatSpellButton::UpdateSelected() {}
void CombatSpellButton::UpdateCooldown() {}
void CombatSpellButton::UpdateCount() {}
void CombatSpellButton::UpdateStrobe() {}
void CombatSpellButton::UpdateUserBalanceChanged() {}
void CombatSpellButton::ValidateManaPrice() {}

#include "combat/panels/SpellFieldFigure.h"

#include <stdexcept>

const Ref<CombatSpellData>& SpellFieldFigure::Spell() const {
  throw std::logic_error("SpellFieldFigure::Spell is still to come");
}
void SpellFieldFigure::SetSpell(const Ref<CombatSpellData>&) {}
COMPONENT(SpellFieldFigure);

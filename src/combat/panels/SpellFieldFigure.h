#pragma once

#include "engine/scene/Component.h"

class CombatSpellData;

/// The cells that a spell would hit.
class SpellFieldFigure final : public Component {
 public:
  const Ref<CombatSpellData>& Spell() const;
  /// None hides it.
  void SetSpell(const Ref<CombatSpellData>& value);

  /// The pointer was let go on it.
  Event<> OnPointerUp;
};

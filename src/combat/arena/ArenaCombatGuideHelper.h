#pragma once

#include "engine/scene/Component.h"

class OneOnOneCombatView;

/// Lets hints point at a spell from the player's first turn on: earlier there is no button that he could
/// press. Stands on the view of the fight.
class ArenaCombatGuideHelper final : public Component {
 public:
  void Start() override;

 private:
  void Begin();
  void CheckTurn();

  /// Beside it: a counted reference would hold all of the fight's scene for ever.
  Weak<OneOnOneCombatView> _combatView;
};

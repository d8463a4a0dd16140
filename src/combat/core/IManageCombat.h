#pragma once

#include "engine/Object.h"

class AbstractCombatView;

/// A fight as its scene sees it.
class IManageCombat {
 public:
  /// The scene hands its view over when it starts. Throws if it is another mode's.
  virtual void SetView(Ref<AbstractCombatView> view) = 0;

 protected:
  ~IManageCombat() = default;
};

#pragma once

#include "engine/Object.h"

class CombatSpellButton;

/// The places for the buttons of spells, or for those of elixirs.
class ICombatSpellDisplay {
 public:
  virtual int32_t Count() const = 0;
  virtual void SetCount(int32_t value) = 0;
  /// The first free place; none if all are taken.
  virtual Ref<CombatSpellButton> GetNexButton() const = 0;
  /// Frees all places.
  virtual void Reset() = 0;

 protected:
  ~ICombatSpellDisplay() = default;
};

#pragma once

#include "engine/scene/Component.h"

class CombatSpellData;

/// Shows a spell and casts it. It follows its data when it is told to.
class CombatSpellButton : public Component {
 public:
  const Ref<CombatSpellData>& Data() const;
  void SetData(const Ref<CombatSpellData>& value);

  void UpdateEnabled();
  void UpdateSelected();
  void UpdateCooldown();
  void UpdateCount();
  /// Flashes if the data asks for it.
  void UpdateStrobe();
  void UpdateUserBalanceChanged();
  void ValidateManaPrice();

  /// Of an enabled button only.
  Event<const Ref<CombatSpellData>&> OnClickEvent;
};

#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Collider.h"
#include "ui/elements/PlayerInput.h"

class CombatSpellData;

/// The cells that a spell would hit, about the one that it is aimed at. Letting the pointer go on that cell
/// casts the spell.
class SpellFieldFigure final : public Component, public IInputReleaseHandler {
 public:
  const Ref<CombatSpellData>& Spell() const { return _spell; }
  /// None hides it.
  void SetSpell(const Ref<CombatSpellData>& value);

  /// The pointer was let go on it.
  Event<> OnPointerUp;

  void HandlePressRelease(IPlayerInput&) override { OnPointerUp(); }

  void Awake() override;

 private:
  void ShowCells();

  Authored<BoxCollider> _collider{"_collider"};
  Authored<SceneObject> _cells{"_cells"};
  Template<SpriteRenderer> _cell{"_cell"};
  Template<SpriteRenderer> _centerCell{"_centerCell"};
  Ref<CombatSpellData> _spell;
};

#pragma once

#include "engine/scene/Authored.h"
#include "ui/IGuideTarget.h"

/// Beside a guide target that stands on a card: hints light the whole card, and the hand points at the
/// target. `with="GuideTargetView GuideTargetCard" Id="monster.attack" card="#card"`
class GuideTargetCard final : public Component, public IOverrideGuideGraphicPointerPosition {
 public:
  /// For one that code has made.
  void SetCard(SceneObject& card) { _givenCard = Ref<SceneObject>(&card); }
  /// What the card covers of the screen.
  Rect ScreenRect() const;
  Vector2 GetPosition() const override;

 private:
  Authored<SceneObject> _card{"_card", Field::MAY_MISS};
  Weak<SceneObject> _givenCard;
};

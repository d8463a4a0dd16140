/*
 * Measures the card on the screen and the way from its middle to the target's, which is where the
 * hand points.
 */
#include "ui/guide/GuideTargetCard.h"

#include "engine/ui/RectTransform.h"

Rect GuideTargetCard::ScreenRect() const {
  // A card given by code goes before the authored one; with neither, the target's own rectangle
  // serves and the offset is zero.
  SceneObject* card = _givenCard ? _givenCard.Get() : _card.Get();
  return (card ? card->GetRect() : GetRect()).WorldRect();
}

Vector2 GuideTargetCard::GetPosition() const {
  const RectTransform& rect = GetRect();
  // Both centres are converted before the subtraction, so the offset is in this object's units and
  // not in the screen's.
  return rect.FromScreen(rect.WorldRect().Center()) - rect.FromScreen(ScreenRect().Center());
}

COMPONENT(GuideTargetCard);

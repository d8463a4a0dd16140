/*
 * Makes a view transparent and lifts it 100 units, then starts two half-second tweens back to full
 * alpha and its former position; they run in the caller's container, whose earlier tweens are
 * stopped first.
 */
#include "ui/elements/DropIn.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "framework/TweenContainer.h"

void DropIn(CanvasGroup& view, TweenContainer& tweens) {
  constexpr float DURATION = 0.5f;
  constexpr Vector2 ABOVE{0, 100};
  RectTransform& rect = view.GetRect();
  const Vector2 place = rect.AnchoredPosition();
  view.SetAlpha(0);
  rect.SetAnchoredPosition(place + ABOVE);
  tweens.StopAllTweens();
  tweens.AddTween(Tween::Alpha(view, 1, DURATION).Ease(Ease::OUT_QUAD));
  tweens.AddTween(Tween::AnchoredMove(rect, place, DURATION).Ease(Ease::OUT_QUAD));
}

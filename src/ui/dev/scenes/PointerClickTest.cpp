/*
 * Fits a polygon collider to the bounds of the sprite beside it, so that presses there reach the
 * two log handlers.
 */
#include "ui/dev/scenes/PointerClickTest.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Collider.h"
#include "framework/Debug.h"

COMPONENT(PointerClickTest);

void PointerClickTest::Awake() {
  auto collider = Get<PolygonCollider>();
  if (collider) {
    // Its points go.
    Debug::Log("Remove old polygon collider");
  } else {
    collider = GetObject().Add<PolygonCollider>();
  }
  Debug::Log("Add polygon collider");
  const Rect area = Get<SpriteRenderer>()->LocalBounds();
  // The corners go round the rectangle; in another order the edges would cross. The bounds are
  // read once, so a later change of sprite doesn't move them.
  collider->SetPoints({area.Min(), {area.Right(), area.y}, area.Max(), {area.x, area.Top()}});
}

void PointerClickTest::OnPointerClick(PointerData&) { Debug::Log("click on pointer area"); }
void PointerClickTest::OnPointerDown(PointerData&) { Debug::Log("On mouse down!!!"); }

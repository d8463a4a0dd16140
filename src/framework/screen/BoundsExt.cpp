/*
 * Projects the middle of world bounds to the screen; ToRect takes that position and replaces the
 * size by the distance between two projected corners.
 */
#include "framework/screen/BoundsExt.h"

#include <cmath>

#include "engine/draw/Camera.h"

Rect BoundsExt::ToRect(const Rect& bounds, float z, const Camera& camera) {
  const Rect place = ToRectFor2D(bounds, z, camera);
  const Vector3 low = camera.ToScreen({bounds.x, bounds.y, z});
  const Vector3 high = camera.ToScreen({bounds.Right(), bounds.Top(), z});
  // The absolute value keeps the size positive even if the projection swaps the corners.
  return {place.x, place.y, std::abs(high.x - low.x), std::abs(high.y - low.y)};
}

Rect BoundsExt::ToRectFor2D(const Rect& bounds, float z, const Camera& camera) {
  const Vector3 center = camera.ToScreen({bounds.Center().x, bounds.Center().y, z});
  return {center.x, center.y, bounds.width, bounds.height};
}

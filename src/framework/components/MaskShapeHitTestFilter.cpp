/*
 * Decides on a hit by asking the mask about the screen point.
 */
#include "framework/components/MaskShapeHitTestFilter.h"

#include "engine/ui/ShapeMask.h"

COMPONENT(MaskShapeHitTestFilter);

bool MaskShapeHitTestFilter::IsHitAllowed(Vector2 screenPoint) const {
  return _mask->IsInside(screenPoint, true, _threshold);
}

#pragma once

#include "engine/Geometry.h"

class Camera;

/// Where something in the world is on the screen. The result's position is the middle of it, not a corner.
/// `bounds` lie in the world at the depth `z`, as `Renderer::WorldBounds` gives them.
namespace BoundsExt {

/// Its size in pixels.
Rect ToRect(const Rect& bounds, float z, const Camera& camera);
/// Its size as it is in the world.
Rect ToRectFor2D(const Rect& bounds, float z, const Camera& camera);

}  // namespace BoundsExt

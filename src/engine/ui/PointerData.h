#pragma once

#include <cstdint>

#include "engine/Geometry.h"
#include "engine/Object.h"

class SceneObject;

/// What one finger does, from its press to its release. All handlers get the same record and may change it.
struct PointerData {
  int32_t id = 0;
  /// On the screen, in pixels from the lower left corner.
  Vector2 position;
  Vector2 pressPosition;
  /// Moved since the last notice.
  Vector2 delta;
  /// The topmost object under the finger, and the one that got the press.
  Ref<SceneObject> hoveredObject;
  Ref<SceneObject> pressedObject;
  /// The object whose handler took the click; a relay may put its own here.
  Ref<SceneObject> clickedObject;
  /// Whether the release will click. A handler of the release or of a lost selection may decide otherwise; a
  /// finger that scrolls clears it.
  bool isEligibleForClick = false;
  bool isDragging = false;
};

#pragma once

#include "engine/scene/Component.h"

/// What draws the eye to a hole in the shade. Its object stands on the middle of the hole.
class AbstractGuideOutline : public Component {
 public:
  /// Of what it surrounds.
  virtual void HandleSizeChanged(Vector2 size) = 0;
  virtual void StartAnimation(float delay) = 0;
  virtual void StopAnimation() = 0;
};

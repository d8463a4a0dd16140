#pragma once

#include "engine/scene/Component.h"

/// Loops the animation of its object as soon as that wakes; without one it does nothing.
class PlayGameAnimationOnAwake final : public Component {
 public:
  void Awake() override;
};

/// Loops the animation of its object from the first frame on; without one it fails.
class PlayOnStart final : public Component {
 public:
  void Start() override;
};

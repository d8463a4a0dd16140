#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Graphic;

/// Turns its object between two angles, like the arrow of a fold.
class AnimateRotation final : public Component {
 public:
  void Rotate(bool isEnabled);

 private:
  Authored<float> _rotationDuration{"_rotationDuration", 0.3f};
  /// Degrees.
  Authored<float> _enabledRotation{"_enabledRotation", 0};
  Authored<float> _disabledRotation{"_disabledRotation", -90};
  Tween _rotationTween;
};

/// Lets its object float up and down.
class WaveAnimation final : public Component {
 public:
  void Awake() override;
  void Update() override;

 private:
  Authored<float> _speed{"_speed", 1};
  Authored<float> _amount{"_amount", 4};
  float _initHeight = 0;
};

/// Turns its object over every now and then, while something is awaited.
class AwaitingReceiveDataTween final : public Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 private:
  Tween _sequence;
};

/// Lets a shine sweep over a picture, again and again.
class ShineEffect final : public Component {
 public:
  void Update() override;

 private:
  Authored<float> _speed{"_speed", 1};
  Authored<Graphic> _image{"_image"};
  float _timer = 0;
};

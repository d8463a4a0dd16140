#pragma once

#include "engine/motion/ParticleGraphic.h"
#include "engine/scene/Authored.h"

/// Snow that falls over the screen, calmly or in the wind.
class SnowFxView final : public Component {
 public:
  void Show(bool windy);
  void Hide();
  /// The flakes stay behind when the camera moves by `step`.
  void OnCameraMoved(Vector3 step);

  void Awake() override;

 private:
  ParticleGraphic& CurrentParticles() const { return _isWindyNow ? *_particlesWindy : *_particlesDefault; }

  Authored<ParticleGraphic> _particlesDefault{"_particlesDefault"};
  Authored<ParticleGraphic> _particlesWindy{"_particlesWindy"};
  Vector2 _default;
  Vector2 _windy;
  bool _isWindyNow = false;
};

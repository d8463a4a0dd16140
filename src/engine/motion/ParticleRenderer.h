#pragma once

#include "engine/draw/Renderer.h"
#include "engine/motion/Particles.h"

/// Particles in the world. A texture "_MainTex" among its properties counts before the template's picture.
class ParticleRenderer : public Renderer, public Particles {
 public:
  void OnEnable() override { HandleEnabled(); }
  void OnDisable() override { HandleDisabled(); }
  void Update() override { Advance(); }
  Rect LocalBounds() const override { return Bounds(); }
  void Paint(Painter& painter) const override;

 private:
  const Component& Self() const override { return *this; }
};

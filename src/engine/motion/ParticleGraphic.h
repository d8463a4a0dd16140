#pragma once

#include "engine/motion/Particles.h"
#include "engine/ui/Graphic.h"

/// Particles on the canvas, masked and ordered like other graphics. They start from the pivot of its
/// rectangle and let the pointer through.
class ParticleGraphic : public Graphic, public Particles {
 public:
  ParticleGraphic() : Graphic(false) {}

  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void Draw(Painter& painter) override;

 private:
  const Component& Self() const override { return *this; }
};

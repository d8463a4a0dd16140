/*
 * Steps particles each frame while they run and draws them tinted with the graphic's colour.
 */
#include "engine/motion/ParticleGraphic.h"

#include "engine/scene/Operation.h"

void ParticleGraphic::OnEnable() {
  Graphic::OnEnable();
  HandleEnabled();
}

void ParticleGraphic::OnDisable() {
  HandleDisabled();
  Graphic::OnDisable();
}

void ParticleGraphic::Update() {
  // Asked before the step, so the frame that removes the last particle still repaints.
  if (IsRunning()) {
    Advance();
    MarkForPainting();
  }
}

void ParticleGraphic::Draw(Painter& painter) {
  Painter::Saved saved(painter);
  painter.Tint(GetColor());
  PaintParticles(painter);
}

COMPONENT(ParticleGraphic);
OPERATION(ParticleGraphic, Play);
OPERATION(ParticleGraphic, Stop);

#include "engine/motion/ParticleRenderer.h"

void ParticleRenderer::Paint(Painter& painter) const {
  Ref<Texture> texture = Properties().GetTexture("_MainTex");
  if (!texture && GetMaterial()) {
    texture = GetMaterial()->MainTexture();
  }
  PaintParticles(painter, texture.Get());
}

COMPONENT(ParticleRenderer);

/*
 * Paints particles with a texture from the renderer's properties, else the material's, else leaves
 * the picture to PaintParticles.
 */
#include "engine/motion/ParticleRenderer.h"

#include "engine/scene/Operation.h"

void ParticleRenderer::Paint(Painter& painter) const {
  Ref<Texture> texture = Properties().GetTexture("_MainTex");
  if (!texture && GetMaterial()) {
    texture = GetMaterial()->MainTexture();
  }
  PaintParticles(painter, texture.Get());
}

COMPONENT(ParticleRenderer);
OPERATION(ParticleRenderer, Play);
OPERATION(ParticleRenderer, Stop);

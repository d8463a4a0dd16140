/*
 * Dresses the particle systems of a bursting stone in its colour and pictures, starts them, and
 * sends the object back to its pool after a set time. The skin provider decides whether a burst
 * figure or flying shards stand for the stone.
 */
#include "combat/field/StoneParticles.h"

#include "engine/motion/FigureRenderer.h"
#include "engine/motion/ParticleRenderer.h"
#include "engine/motion/Tween.h"

using protocol::combat::StonesTypes;

void IStoneParticles::ReturnAfter(float seconds) {
  DelayedCall(seconds, [this] { ReturnToPool(); }).RealTime().Link(*this);
}

void StoneParticles::SpawnParticles(StonesTypes stoneType, StoneSkinProvider& skin) {
  skin.SetupParticleMaterialProps(stoneType, *_outline);
  const auto burst = skin.TryGetBurst(stoneType);
  // Set even when there is none, so that a reused object doesn't keep the figure of an earlier
  // stone.
  _burst->SetFigure(burst);
  if (burst) {
    _burst->Play(_isOwn ? "own" : "rival", false);
  } else {
    skin.SetupShardsMaterialProps(stoneType, *_shards);
    _shards->Play();
  }
  const Color color = skin.GetColor(stoneType);
  for (const auto* colored : {&_outline, &_particles, &_whiteSmoke}) {
    (*colored)->SetStartColor(color);
  }
  for (const auto* each : {&_particles, &_particles2, &_whiteSmoke, &_waves, &_outline}) {
    (*each)->Play();
  }
  ReturnAfter(_duration);
}

void StoneParticlesOld::SpawnParticles(StonesTypes stoneType, StoneSkinProvider& skin) {
  _particleSystem->SetStartColor(skin.GetColor(stoneType));
  _particleSystem->Play();
  ReturnAfter(_lifeDuration);
}

COMPONENT_INTERFACE(IStoneParticles);
COMPONENT(StoneParticles);
COMPONENT(StoneParticlesOld);

#pragma once

#include "combat/field/StoneSkinProvider.h"
#include "engine/scene/Authored.h"
#include "framework/pools/IPoolElement.h"

class FigureRenderer;

/// How a stone bursts. It goes back to its pool by itself.
class IStoneParticles : public Component, public IPoolElement<IStoneParticles> {
 public:
  virtual void SpawnParticles(protocol::combat::StonesTypes stoneType, StoneSkinProvider& skin) = 0;
  /// Those that the opponent destroys burst more quietly.
  virtual void SetOwn(bool) {}
  /// Whether its pieces are seen in the stone's place from the first moment on.
  virtual bool ShowsStone() const { return false; }

 protected:
  void ReturnAfter(float seconds);
};

/// The stone flies apart in pieces, with sparks, smoke and a flash in its colour.
class StoneParticles final : public IStoneParticles {
 public:
  void SpawnParticles(protocol::combat::StonesTypes stoneType, StoneSkinProvider& skin) override;
  void SetOwn(bool isOwn) override { _isOwn = isOwn; }
  bool ShowsStone() const override { return true; }

 private:
  Authored<FigureRenderer> _burst{"_burst"};
  Authored<ParticleRenderer> _shards{"_shards"};
  Authored<ParticleRenderer> _particles{"_particles"};
  Authored<ParticleRenderer> _particles2{"_particles2"};
  Authored<ParticleRenderer> _whiteSmoke{"_whiteSmoke"};
  Authored<ParticleRenderer> _waves{"_waves"};
  Authored<ParticleRenderer> _outline{"_outline"};
  Authored<float> _duration{"_duration", 0.5f};
  bool _isOwn = true;
};

/// Only sparks, for players who have switched the animations of fights off.
class StoneParticlesOld final : public IStoneParticles {
 public:
  void SpawnParticles(protocol::combat::StonesTypes stoneType, StoneSkinProvider& skin) override;

 private:
  Authored<ParticleRenderer> _particleSystem{"_particleSystem"};
  Authored<float> _lifeDuration{"_lifeDuration", 0.5f};
};

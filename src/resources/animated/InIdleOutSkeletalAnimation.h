#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class GameSkeletalUiAnimation;
class IGameAnimation;
class Motions;
class Particles;
class Text;

/// An effect in three phases: it comes, stays, and goes. Its holder fills in the label.
class InIdleOutSkeletalAnimation : public Component {
 public:
  void StartAnimation();
  void FinishAnimation();
  /// With everything below them; prepared motions call these too.
  void StartParticleAnimations();
  void StopParticleAnimations();

  Authored<Text> TextLabel{"TextLabel", Field::MAY_MISS};
  AuthoredList<::Particles> Particles{"Particles"};

 private:
  void HandleStarted(IGameAnimation&);

  Authored<GameSkeletalUiAnimation> _animation{"_animation", Field::MAY_MISS};
  Authored<Motions> _animator{"_animator", Field::MAY_MISS};
};

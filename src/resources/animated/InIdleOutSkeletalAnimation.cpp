/*
 * Takes an effect through its phases on a skeletal animation, an animator, or both, whichever is
 * assigned. StartAnimation plays "start" once, and its completion brings HandleStarted, which goes
 * over to the "idle" loop. FinishAnimation plays "end" once and leaves it there. The animator only
 * gets a trigger for each of the two calls, and particles are started and stopped separately.
 */
#include "resources/animated/InIdleOutSkeletalAnimation.h"

#include "engine/motion/Motions.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Operation.h"
#include "engine/ui/Text.h"
#include "resources/animations/FigureAnimation.h"

void InIdleOutSkeletalAnimation::StartAnimation() {
  if (_animation) {
    _animation->CompleteEvent.AddOnce({this, &InIdleOutSkeletalAnimation::HandleStarted});
    _animation->Play("start", false);
  }
  if (_animator) {
    _animator->Trigger("Start");
  }
}

void InIdleOutSkeletalAnimation::HandleStarted(IGameAnimation&) {
  if (_animation) {
    _animation->CompleteEvent -= {this, &InIdleOutSkeletalAnimation::HandleStarted};
    _animation->Play("idle", true);
  }
}

void InIdleOutSkeletalAnimation::FinishAnimation() {
  if (_animation) {
    // The effect may be finished while "start" still runs. A handler left subscribed would then
    // answer the completion of "end" and bring the idle loop back.
    _animation->CompleteEvent -= {this, &InIdleOutSkeletalAnimation::HandleStarted};
    _animation->Play("end", false);
  }
  if (_animator) {
    _animator->Trigger("Finish");
  }
}

void InIdleOutSkeletalAnimation::StartParticleAnimations() {
  for (const auto& particles : Particles.All()) {
    particles->Play();
  }
}

void InIdleOutSkeletalAnimation::StopParticleAnimations() {
  for (const auto& particles : Particles.All()) {
    particles->Stop();
  }
}

OPERATION(InIdleOutSkeletalAnimation, StartParticleAnimations);
OPERATION(InIdleOutSkeletalAnimation, StopParticleAnimations);
COMPONENT(InIdleOutSkeletalAnimation);

/*
 * Raises CompleteEvent after _duration seconds of real time when a looped play is asked for.
 */
#include "resources/animations/GameSimpleEngineAnimation.h"

#include "engine/motion/Tween.h"

void GameSimpleEngineAnimation::Play(bool loop) {
  if (loop) {
    DelayedCall(_duration, {this, &GameSimpleEngineAnimation::HandleEnd}).RealTime().Link(*this);
  }
}

COMPONENT(GameSimpleEngineAnimation);

/*
 * Finds the IGameAnimation on the component's own object and plays its default animation in a
 * loop, either in Awake or in Start.
 */
#include "resources/animations/PlayByItself.h"

#include "resources/animations/IGameAnimation.h"

void PlayGameAnimationOnAwake::Awake() {
  if (auto animation = Get<IGameAnimation>()) {
    animation->Play(true);
  }
}

void PlayOnStart::Start() {
  auto animation = Get<IGameAnimation>();
  if (!animation) {
    throw std::runtime_error("Component IGameAnimation Not Found! on " + GetObject().Name());
  }
  animation->Play(true);
}

COMPONENT(PlayGameAnimationOnAwake);
COMPONENT(PlayOnStart);

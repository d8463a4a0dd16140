#pragma once

#include "engine/motion/Tween.h"
#include "engine/Subscriptions.h"
#include "session/audio/AudioController.h"

/// Lets the player hear what the controller plays. Music fades in and out.
class AudioSourceMediator final : public Object {
 public:
  explicit AudioSourceMediator(Ref<AudioController> controller) : _controller(std::move(controller)) {}

  void Dispose() override;

 protected:
  void OnMade() override;

 private:
  void HandleInit();
  void HandlePlaySoundEvent(const Ref<AudioClip>& clip);
  void HandlePlayMusicEvent(const Ref<AudioClip>& clip);
  void HandleStopMusicEvent();
  void HandleFadedOut();

  Ref<AudioController> _controller;
  Subscriptions _subscriptions;
  Tween _fade;
};

/*
 * Declares the audio manager that owns the controller and its mediator; both getters hand out the
 * same controller, which is null before `Start` and after `End`.
 */
#pragma once

#include "session/audio/AudioSourceMediator.h"
#include "session/managers/AudioManager.h"

/// The sound and music of a running game.
class Audio : public AudioManager {
 public:
  using AudioManager::AudioManager;

  Ref<AudioController> Controller() const override { return _controller; }
  Ref<IGameAudio> GameAudio() const override { return _controller; }

 protected:
  void Start() override;
  void End() override;
  virtual Ref<AudioModel> MakeModel() const;

 private:
  Ref<AudioController> _controller;
  Ref<AudioSourceMediator> _mediator;
};

#pragma once

#include "engine/scene/Authored.h"
#include "framework/AbstractViewMediator.h"
#include "session/audio/AudioController.h"

class AudioControlViewMediator;
class Toggle;

/// The player's switches for effects and music: `<AudioControls/>` stands wherever he may want them.
class AudioControlsView final : public Component {
 public:
  Toggle& SoundFX() const { return *_soundFX; }
  Toggle& Music() const { return *_music; }

  void Start() override;
  void OnDestroy() override;

 private:
  Authored<Toggle> _soundFX{"_soundFX"};
  Authored<Toggle> _music{"_music"};
  Ref<AudioControlViewMediator> _mediator;
};

/// Shows the player's settings on the switches, and follows them.
class AudioControlViewMediator final
    : public AbstractCozyViewMediator<AudioModel, AudioEvents, AudioController, AudioControlsView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<AudioControlsView>& view) override;
};

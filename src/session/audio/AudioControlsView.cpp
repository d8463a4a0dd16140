#include "session/audio/AudioControlsView.h"

#include "data/player/UserSettings.h"
#include "engine/ui/Toggle.h"
#include "framework/app/Game.h"
#include "session/audio/AudioController.h"
#include "session/managers/AudioManager.h"

namespace {

/// None without a game.
Ref<AudioController> Controller() {
  const auto game = Game::Instance();
  const auto manager = game ? game->Get<AudioManager>() : Ref<AudioManager>();
  return manager ? manager->Controller() : Ref<AudioController>();
}

}  // namespace

void AudioControlsView::Start() {
  if (const auto controller = Controller()) {
    const auto settings = controller->Model()->UserSettings->Settings();
    _soundFX->SetIsOnSilently(settings->SoundEnabled);
    _music->SetIsOnSilently(settings->MusicEnabled);
  }
  Listen(_soundFX, &Toggle::ChangedEvent, {this, &AudioControlsView::HandleSoundFXChanged});
  Listen(_music, &Toggle::ChangedEvent, {this, &AudioControlsView::HandleMusicChanged});
}

void AudioControlsView::HandleSoundFXChanged(bool isOn) {
  if (const auto controller = Controller()) {
    controller->SetSoundFXEnabled(isOn);
  }
}

void AudioControlsView::HandleMusicChanged(bool isOn) {
  if (const auto controller = Controller()) {
    controller->SetMusicEnabled(isOn);
  }
}

COMPONENT(AudioControlsView);

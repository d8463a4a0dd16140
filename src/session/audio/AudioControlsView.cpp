/*
 * Ties the two switches to the audio controller for as long as the component lives. `Start` makes
 * the mediator, which copies the settings to the switches and then passes each change to the
 * controller.
 */
#include "session/audio/AudioControlsView.h"

#include "data/player/UserSettings.h"
#include "engine/ui/Toggle.h"
#include "framework/app/Game.h"
#include "session/managers/AudioManager.h"

void AudioControlsView::Start() {
  const auto manager = Game::Find<AudioManager>();
  // Without a running controller there is no mediator, and the switches change nothing.
  if (const auto controller = manager ? manager->Controller() : Ref<AudioController>()) {
    _mediator = Make<AudioControlViewMediator>(controller->Model(), controller->Events(), controller);
    _mediator->SetView(Ref<AudioControlsView>(this));
  }
}

void AudioControlsView::OnDestroy() {
  if (const auto mediator = std::exchange(_mediator, {})) {
    mediator->Dispose();
  }
}

void AudioControlViewMediator::SetupView(const Ref<AudioControlsView>& view) {
  const auto settings = Model()->UserSettings->Settings();
  // Set silently and before listening, so that showing a setting does not write it back.
  view->SoundFX().SetIsOnSilently(settings->SoundEnabled);
  view->Music().SetIsOnSilently(settings->MusicEnabled);
  Listen(view->SoundFX(), &Toggle::ChangedEvent, {Controller(), &AudioController::SetSoundFXEnabled});
  Listen(view->Music(), &Toggle::ChangedEvent, {Controller(), &AudioController::SetMusicEnabled});
}

COMPONENT(AudioControlsView);

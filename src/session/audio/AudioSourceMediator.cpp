/*
 * Carries the controller's events over to the engine's sound. It subscribes when made, starts the
 * main theme on init, and keeps a single fade that each start or stop of music replaces.
 */
#include "session/audio/AudioSourceMediator.h"

#include "engine/sound/Sound.h"

namespace {

constexpr float FADE_IN_SECONDS = 0.2f;
constexpr float FADE_OUT_SECONDS = 0.3f;

Tween Fade(float volume, float seconds) {
  // Begins at the present volume and not at a fixed one, so a fade that cuts another short makes
  // no jump.
  return Tween::Number(Sound::Get(), Sound::Get().MusicVolume(), volume, seconds, &Sound::SetMusicVolume);
}

}  // namespace

void AudioSourceMediator::OnMade() {
  const auto events = _controller->Events();
  _subscriptions.Listen(events, &AudioEvents::InitEvent, {this, &AudioSourceMediator::HandleInit});
  _subscriptions.Listen(events, &AudioEvents::PlaySoundEvent,
                        {this, &AudioSourceMediator::HandlePlaySoundEvent});
  _subscriptions.Listen(events, &AudioEvents::PlayMusicEvent,
                        {this, &AudioSourceMediator::HandlePlayMusicEvent});
  _subscriptions.Listen(events, &AudioEvents::StopMusicEvent,
                        {this, &AudioSourceMediator::HandleStopMusicEvent});
}

void AudioSourceMediator::Dispose() {
  // The handlers must be gone before the controller is, as `HandleInit` uses it unchecked.
  _subscriptions.Clear();
  _controller = nullptr;
}

void AudioSourceMediator::HandleInit() { _controller->PlayMusic(PlayLists::MAIN_THEME); }

void AudioSourceMediator::HandlePlaySoundEvent(const Ref<AudioClip>& clip) { Sound::Get().PlayEffect(clip); }

void AudioSourceMediator::HandlePlayMusicEvent(const Ref<AudioClip>& clip) {
  // A fade-out still under way would end in `HandleFadedOut` and stop the new music.
  _fade.Kill();
  Sound::Get().SetMusic(clip);
  Sound::Get().PlayMusic();
  _fade = Fade(Sound::FULL, FADE_IN_SECONDS);
}

void AudioSourceMediator::HandleStopMusicEvent() {
  _fade.Kill();
  // The music itself stops only after the fade, or nothing of the fade would be heard.
  _fade = Fade(Sound::SILENT, FADE_OUT_SECONDS).OnComplete({this, &AudioSourceMediator::HandleFadedOut});
}

void AudioSourceMediator::HandleFadedOut() { Sound::Get().StopMusic(); }

/*
 * Keeps the chosen music clip and its volume, and leaves starting, ending and loudness to the
 * virtual methods of the derived class.
 */
#include "engine/sound/Sound.h"

#include <algorithm>
#include <cmath>

void Sound::SetMusic(Ref<AudioClip> clip) {
  if (_music != clip) {
    StopMusic();
    _music = std::move(clip);
  }
}

void Sound::PlayMusic() {
  if (_music) {
    StartMusic(_music);
  }
}

void Sound::StopMusic() {
  if (_music) {
    EndMusic();
  }
}

void Sound::SetMusicVolume(float decibels) {
  _musicVolume = std::isnan(decibels) ? SILENT : std::clamp(decibels, SILENT, FULL);
  // -20 dB becomes a share of 0.1; SILENT becomes exactly 0 instead of 0.0001.
  ApplyMusicVolume(_musicVolume <= SILENT ? 0 : std::pow(10.0f, _musicVolume / 20));
}

#pragma once

#include "engine/Service.h"
#include "engine/sound/AudioClip.h"

/// What the player hears: effects on top of each other, and one piece of music. Without a device all goes on
/// silently. The real one is `MixerSound`; tests look at what would have been heard.
class Sound : public Service<Sound> {
 public:
  static constexpr float SILENT = -80;
  static constexpr float FULL = 0;

  virtual ~Sound() = default;

  /// Once, beside whatever is heard already. No clip, no sound.
  virtual void PlayEffect(const Ref<AudioClip>& clip) = 0;

  /// What `PlayMusic` starts, from its beginning, and plays once. Another clip ends the one that plays.
  const Ref<AudioClip>& Music() const { return _music; }
  void SetMusic(Ref<AudioClip> clip);
  void PlayMusic();
  void StopMusic();

  /// In decibels, from SILENT to FULL:
  /// `Tween::To(Sound::Get(), &Sound::MusicVolume, &Sound::SetMusicVolume, Sound::SILENT, 0.3f)`.
  float MusicVolume() const { return _musicVolume; }
  void SetMusicVolume(float decibels);

 protected:
  virtual void StartMusic(const Ref<AudioClip>& clip) = 0;
  virtual void EndMusic() = 0;
  /// From 0 to 1.
  virtual void ApplyMusicVolume(float share) = 0;

 private:
  Ref<AudioClip> _music;
  float _musicVolume = FULL;
};

#pragma once

#include <vector>

#include "engine/sound/Sound.h"
#include "engine/Task.h"

/// Plays on the machine's sound device.
class MixerSound final : public Sound {
 public:
  MixerSound();
  ~MixerSound() override;

  void PlayEffect(const Ref<AudioClip>& clip) override;

  /// Opens the device once, or one that swallows everything if there is none. False if even that fails.
  static bool OpenDevice();

 private:
  Task<> Unpack(Ref<AudioClip> clip);
  void PlayUnpacked(const Ref<AudioClip>& clip);
  void StartMusic(const Ref<AudioClip>& clip) override;
  void EndMusic() override;
  void ApplyMusicVolume(float share) override;

  /// What each channel plays, since a clip's end would cut it off.
  std::vector<Ref<AudioClip>> _playing;
};

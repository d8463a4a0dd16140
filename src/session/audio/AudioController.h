#pragma once

#include <set>

#include "engine/Task.h"
#include "framework/AbstractController.h"
#include "session/audio/AudioModel.h"

/// Plays effects, and music list by list: a list begins with any of its tracks, the others follow in turn.
/// What the player has switched off is silent.
class AudioController final : public AbstractController<AudioModel, AudioEvents>, public IGameAudio {
 public:
  using AbstractController::AbstractController;

  /// Goes on if this list plays already.
  void PlayMusic(PlayLists playList) override;
  void PlaySound(Sounds sound) override;
  void PlaySound(const Row<protocol::dic::AssetDic>& asset) override;
  void StopMusic() override;

  // The player's settings.

  void SetSoundFXEnabled(bool isEnabled);
  void SetMusicEnabled(bool isEnabled);

 protected:
  void HandleRun() override;
  void HandleStop() override;

 private:
  void PlayAnyTrack();
  void Play(const AudioModel::AssetRow& track);
  void HandleMusicLoaded(int64_t index, const std::vector<Ref<AudioClip>>& clips,
                         const AudioModel::AssetRow& track);
  void HandleSoundLoaded(int64_t index, const std::vector<Ref<AudioClip>>& clips);
  Task<> PlayNextAfter(float seconds, AudioModel::AssetRow track);

  int64_t _loading = 0;
  Ref<Routine> _detectRoutine;
};

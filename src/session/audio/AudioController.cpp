/*
 * Turns requests for lists and effects into clips from the audio cache, and tells of them through
 * events instead of sounding them itself. A track goes from `PlayAnyTrack` through `Play` to
 * `HandleMusicLoaded`, which starts a timer of the clip's length; `PlayNextAfter` then plays the
 * next one. The model's `CurrentMusic` is the shared state that marks late answers as stale.
 */
#include "session/audio/AudioController.h"

#include <algorithm>

#include "data/player/UserSettings.h"
#include "engine/Random.h"
#include "engine/sound/AudioClip.h"
#include "protocol/DicAssets.pb.h"

void AudioController::HandleRun() { CompleteInit(); }
void AudioController::HandleStop() { StopMusic(); }

void AudioController::PlayMusic(PlayLists playList) {
  const auto model = Model();
  if (!model || (playList == model->CurrentPlayList && model->CurrentMusic)) {
    return;
  }
  // Noted even if music is off, so that `SetMusicEnabled` can later begin the right list.
  model->CurrentPlayList = playList;
  PlayAnyTrack();
}

void AudioController::PlayAnyTrack() {
  const auto model = Model();
  // Another one than now, if there is another.
  auto tracks = model->TryGetPlayListAssets(model->CurrentPlayList);
  std::erase_if(tracks, [&](const auto& track) { return track == model->CurrentMusic; });
  if (!tracks.empty()) {
    Play(tracks[static_cast<size_t>(Random::Below(static_cast<int32_t>(tracks.size())))]);
  } else if (model->CurrentMusic) {
    // A list with no other track starts the present one anew.
    Play(model->CurrentMusic);
  }
}

void AudioController::Play(const AudioModel::AssetRow& track) {
  const auto model = Model();
  if (!model->UserSettings->Settings()->MusicEnabled) {
    return;
  }
  // `track` may refer to `CurrentMusic` itself, as when `PlayAnyTrack` repeats it, and `StopMusic`
  // clears that.
  const AudioModel::AssetRow kept = track;
  if (model->CurrentMusic) {
    StopMusic();
  }
  model->CurrentMusic = kept;
  _loading = model->AudioCache->GetData({this, &AudioController::HandleMusicLoaded, kept}, {kept->path()});
}

void AudioController::HandleMusicLoaded(int64_t, const std::vector<Ref<AudioClip>>& clips,
                                        const AudioModel::AssetRow& track) {
  // The music may have been stopped or changed while the clip was loading; only the track still
  // wanted may start the timer.
  if (clips.empty() || !clips.front() || !Model() || Model()->CurrentMusic != track) {
    return;
  }
  _detectRoutine = Routine::Start(PlayNextAfter(clips.front()->Length(), track));
  Events()->PlayMusicEvent(clips.front());
}

Task<> AudioController::PlayNextAfter(float seconds, AudioModel::AssetRow track) {
  co_await Seconds(seconds);
  // This routine is the one that `_detectRoutine` names. Without the reset, `Play` would reach
  // `StopMusic`, which would stop the routine in the middle of its own work.
  _detectRoutine = nullptr;
  const auto& tracks = Model()->TryGetPlayListAssets(Model()->CurrentPlayList);
  const auto finished = std::ranges::find(tracks, track);
  if (finished != tracks.end()) {
    // In a list A, B, C, B is followed by C and C by A; a single track follows itself. A track
    // that is not in the current list has no successor, and the music ends.
    Play(finished + 1 != tracks.end() ? *(finished + 1) : tracks.front());
  }
}

void AudioController::StopMusic() {
  const auto model = Model();
  // A fight may outlive its game for a moment.
  if (!model) {
    return;
  }
  // 0 means that no request is noted, so there is nothing to cancel.
  if (const int64_t loading = std::exchange(_loading, 0)) {
    model->AudioCache->Cancel(loading);
  }
  if (const auto routine = std::exchange(_detectRoutine, {})) {
    routine->Stop();
  }
  model->CurrentMusic = {};
  Events()->StopMusicEvent();
}

void AudioController::PlaySound(Sounds sound) {
  if (const auto model = Model()) {
    PlaySound(model->TryGetSoundAsset(sound));
  }
}

void AudioController::PlaySound(const Row<protocol::dic::AssetDic>& asset) {
  const auto model = Model();
  if (asset && model && model->UserSettings->Settings()->SoundEnabled) {
    model->AudioCache->GetData({this, &AudioController::HandleSoundLoaded}, {asset->path()});
  }
}

// Effects are not tied to a current state, so several may load and sound side by side.
void AudioController::HandleSoundLoaded(int64_t, const std::vector<Ref<AudioClip>>& clips) {
  if (const auto events = Events(); events && !clips.empty() && clips.front()) {
    events->PlaySoundEvent(clips.front());
  }
}

void AudioController::SetSoundFXEnabled(bool isEnabled) {
  Model()->UserSettings->Settings()->SoundEnabled = isEnabled;
  Model()->UserSettings->CommitSettings();
}

void AudioController::SetMusicEnabled(bool isEnabled) {
  Model()->UserSettings->Settings()->MusicEnabled = isEnabled;
  // The setting comes before the playing, because `Play` reads it and would refuse while it is
  // still off.
  Model()->UserSettings->CommitSettings();
  if (isEnabled) {
    PlayAnyTrack();
  } else {
    StopMusic();
  }
}

#include "engine/sound/MixerSound.h"

#include <SDL2/SDL.h>

#include <cmath>
#include <memory>

#include "engine/io/Workers.h"
#include "engine/Log.h"
#include "engine/sound/Decoded.h"

namespace {

constexpr int CHANNELS = 32;

bool Open() { return Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) == 0; }

}  // namespace

bool MixerSound::OpenDevice() {
  static const bool isOpen = [] {
    // Without any device the sound system would only fill the console with its complaints.
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 && SDL_GetNumAudioDevices(0) != 0 && Open()) {
      return true;
    }
    Log::Info("There is no sound device");
    SDL_AudioQuit();
    return SDL_AudioInit("dummy") == 0 && Open();
  }();
  return isOpen;
}

MixerSound::MixerSound() : _playing(OpenDevice() ? static_cast<size_t>(Mix_AllocateChannels(CHANNELS)) : 0) {}

MixerSound::~MixerSound() {
  if (OpenDevice()) {
    Mix_HaltChannel(-1);
    Mix_HaltMusic();
  }
}

void MixerSound::PlayEffect(const Ref<AudioClip>& clip) {
  if (!clip || !clip->_decoded) {
    return;
  }
  if (clip->_decoded->effect) {
    PlayUnpacked(clip);
  } else {
    Routine::Start(Unpack(clip));
  }
}

Task<> MixerSound::Unpack(Ref<AudioClip> clip) {
  using Effect = std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)>;
  // A long one takes longer than a frame has. The clip may be gone before the work is.
  Effect effect = co_await Workers::Get().Run([bytes = clip->_bytes] {
    return Effect(Mix_LoadWAV_RW(AudioClip::Decoded::Source(*bytes), SDL_TRUE), Mix_FreeChunk);
  });
  if (!clip->_decoded->effect) {
    clip->_decoded->effect = effect.release();
  }
  PlayUnpacked(clip);
}

void MixerSound::PlayUnpacked(const Ref<AudioClip>& clip) {
  // With all channels busy one more effect wouldn't be told apart anyway.
  Mix_Chunk* effect = clip->_decoded->effect;
  const int channel = effect ? Mix_PlayChannel(-1, effect, 0) : -1;
  if (channel >= 0) {
    _playing[static_cast<size_t>(channel)] = clip;
  }
}

void MixerSound::StartMusic(const Ref<AudioClip>& clip) {
  if (clip->_decoded) {
    Mix_Music*& music = clip->_decoded->music;
    if (!music) {
      music = Mix_LoadMUS_RW(AudioClip::Decoded::Source(*clip->_bytes), SDL_TRUE);
    }
    Mix_PlayMusic(music, 0);
  }
}

void MixerSound::EndMusic() {
  if (OpenDevice()) {
    Mix_HaltMusic();
  }
}

void MixerSound::ApplyMusicVolume(float share) {
  if (OpenDevice()) {
    Mix_VolumeMusic(static_cast<int>(std::lround(share * MIX_MAX_VOLUME)));
  }
}

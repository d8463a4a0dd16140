/*
 * Makes a clip from the bytes of a sound file, testing once whether it can be played and how long
 * it lasts.
 */
#include "engine/sound/AudioClip.h"

#include <algorithm>

#include "engine/Log.h"
#include "engine/sound/Decoded.h"
#include "engine/sound/MixerSound.h"

AudioClip::AudioClip(std::shared_ptr<const std::string> bytes, std::string_view name)
    : _name(name), _bytes(std::move(bytes)) {}
AudioClip::~AudioClip() = default;

Ref<AudioClip> AudioClip::Read(std::shared_ptr<const std::string> bytes, std::string_view name) {
  auto clip = Make<AudioClip>(std::move(bytes), name);
  // Without a sound device nothing can be tested: the clip is returned undecoded, and its length
  // is not set here.
  if (!MixerSound::OpenDevice()) {
    return clip;
  }
  auto decoded = std::make_unique<Decoded>();
  // Only to see whether it can be played, and how long it is: each open stream takes some 50 KB.
  const std::unique_ptr<Mix_Music, decltype(&Mix_FreeMusic)> music(
      Mix_LoadMUS_RW(decoded->Source(*clip->_bytes), SDL_TRUE), Mix_FreeMusic);
  if (!music) {
    Log::Warning("The sound '" + clip->_name + "' can't be read: " + Mix_GetError());
    return {};
  }
  // SDL_mixer gives a negative duration if it doesn't know it, which becomes 0.
  clip->_length = static_cast<float>(std::max(Mix_MusicDuration(music.get()), 0.0));
  clip->_decoded = std::move(decoded);
  return clip;
}

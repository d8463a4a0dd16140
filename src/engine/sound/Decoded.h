#pragma once

#include <SDL2/SDL_mixer.h>

#include <string>

#include "engine/sound/AudioClip.h"

/// What the mixer makes of a clip: a stream to play it as music, and once it was an effect all its samples.
struct AudioClip::Decoded {
  Mix_Music* music = nullptr;
  Mix_Chunk* effect = nullptr;

  Decoded() = default;
  Decoded(const Decoded&) = delete;
  /// Also ends it where it is still heard.
  ~Decoded() {
    Mix_FreeMusic(music);
    Mix_FreeChunk(effect);
  }
  static SDL_RWops* Source(const std::string& bytes) {
    return SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size()));
  }
};

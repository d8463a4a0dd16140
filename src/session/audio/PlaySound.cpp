/*
 * Forwards an effect to the game's audio, if a controller is running.
 */
#include "session/audio/PlaySound.h"

#include "framework/app/Game.h"
#include "session/managers/AudioManager.h"

void PlaySound(Sounds sound) {
  if (const auto audio = Game::Instance()->Get<AudioManager>()->GameAudio()) {
    audio->PlaySound(sound);
  }
}

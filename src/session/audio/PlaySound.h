#pragma once

#include "session/audio/IGameAudio.h"

/// In a game without sound it does nothing.
void PlaySound(Sounds sound);

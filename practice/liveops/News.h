#pragma once

#include <cstdint>

#include "practice/server/GameServer.h"

namespace practice {

/// A window with a picture, a text and a button that leads somewhere; it opens as soon as the player is idle.
/// The id is one of the `announcements`. What he hasn't read yet waits for his next login, too, and comes
/// once.
void TellNews(GameServer& server, uint64_t id);
/// It is over: whoever comes later isn't told any more.
void ForgetNews(GameServer& server, uint64_t id);

}  // namespace practice

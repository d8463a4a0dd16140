#pragma once

#include "practice/server/GameServer.h"

namespace practice {

/// Sends the rewards of those milestones that the player's counters have reached by now.
void PayMilestones(GameServer& server);

/// For who comes, and for who is there when their turns change: those that have come back begin anew, and
/// what asks only that somebody is there is paid.
void BeginEvents(GameServer& server);

}  // namespace practice

#pragma once

#include "practice/server/GameServer.h"

namespace practice {

/// Sends the rewards of those milestones that the player's counters have reached by now.
void PayMilestones(GameServer& server);

}  // namespace practice

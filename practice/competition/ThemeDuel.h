#pragma once

#include "practice/server/GameServer.h"
#include "protocol/ModCombat.pb.h"

namespace practice {

/// A fight of the event of theme duels, which is asked for like one in the arena.
void EnterThemeDuel(GameServer& server, const protocol::combat::ProtoRequestCombatCmd& request,
                    protocol::combat::ProtoRequestCombatAns& answer);

}  // namespace practice

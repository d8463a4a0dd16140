#pragma once

#include "practice/server/GameServer.h"
#include "protocol/ModPartyCombat.pb.h"

namespace practice {

/// How the fights of many begin, which are all asked for by one command. Each kind says it in its own source:
///
///     const PartyFight VORTEX(PARTY_COMBAT, [](GameServer& server, const auto& request, auto& answer)
///     {...});
class PartyFight {
 public:
  using Enter = void (*)(GameServer& server, const protocol::partycombat::ProtoRequestCombatCmd& request,
                         protocol::partycombat::ProtoRequestCombatAns& answer);
  PartyFight(protocol::combat::CombatTypes kind, Enter enter);
};

}  // namespace practice

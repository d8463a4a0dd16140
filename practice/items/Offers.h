#pragma once

#include <cstdint>

#include "practice/server/GameServer.h"
#include "protocol/Common.pb.h"

/// Special offers: what the bank sells to this player alone, for a while. What they bring comes by letter.
namespace practice {

/// Whether the player has it now. Those of no other kind are never in the bank itself.
bool IsOffered(GameServer& server, uint32_t option);
bool IsSpecialOffer(uint32_t option);
/// He has paid for it. `type`: of the `option_types`.
void GiveOffer(GameServer& server, uint32_t type, uint32_t option, const protocol::ResourceSet& amount);

}  // namespace practice

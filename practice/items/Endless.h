#pragma once

#include <cstdint>

#include "practice/server/GameServer.h"

/// Cards of the endless list, whoever sells them: the bank gives the free ones, the store all others.
namespace practice {

bool IsEndlessCard(GameServer& server, uint32_t option);
/// The player takes a free one. Returns the answer's `error_code`.
int TakeEndlessCard(GameServer& server, uint32_t option);
/// It is his, with everything that it brings: he has paid.
void GiveEndlessCard(GameServer& server, uint32_t option);

}  // namespace practice

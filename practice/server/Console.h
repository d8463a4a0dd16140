#pragma once

#include <string>

namespace practice {

class GameServer;

/// Does what somebody has typed while the game runs, such as "push MAIN NEW_LEVEL level: 7", "answer BALANCE
/// GET_USER_BALANCE balance { energy: 1 }" or "cut". Throws if it makes no sense, with what can be said.
void Obey(GameServer& server, const std::string& line);

}  // namespace practice

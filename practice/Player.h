#pragma once

namespace practice {

class GameServer;

/// Teaches the server what the one player of the practice game has: who logs in is always the same. Each
/// feature adds the answers that a first look at it needs.
void ScriptPlayer(GameServer& server);

}  // namespace practice

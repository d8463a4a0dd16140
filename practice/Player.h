#pragma once

namespace practice {

class ContentServer;
class GameServer;

/// Teaches the server what the one player of the practice game has: who logs in is always the same, and then
/// comes what the files in "player/" say.
void ScriptPlayer(GameServer& server, const ContentServer& content);

/// The answers that a first look at one feature needs, in a file of its own:
///
///     const practice::PlayerScript PETS([](practice::GameServer& server) {
///       server.On(PETS, GET_PETS, "pets { id: 1 nick: \"Rex\" }");
///     });
class PlayerScript {
 public:
  explicit PlayerScript(void (*script)(GameServer& server));
};

}  // namespace practice

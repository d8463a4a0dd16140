#pragma once

#include <cstdint>
#include <iosfwd>
#include <string_view>

namespace practice {

class ContentServer;
class GameServer;

/// Makes the server the practice game: it knows its one player, and answers what the files in "player/" say.
void ScriptPlayer(GameServer& server, ContentServer& content);

/// What one feature answers, in a file of its own:
///
///     const practice::PlayerScript PETS([](practice::GameServer& server) {
///       server.On(PETS, GET_PETS, "pets { id: 1 nick: \"Rex\" }");
///     });
class PlayerScript {
 public:
  explicit PlayerScript(void (*script)(GameServer& server));
};

/// What can be typed while the game runs, beside what `Console` knows anyway:
///
///     const practice::PlayerOrder TURN("turn", "SECONDS: how long turns last", [](auto& server, auto& words)
///     {...});
class PlayerOrder {
 public:
  using Obey = void (*)(GameServer& server, std::istream& words);
  /// `rest`: what follows the name, then ":" and what it does.
  PlayerOrder(std::string_view name, std::string_view rest, Obey obey);
};

/// What a new day changes for the player.
class PlayerDay {
 public:
  explicit PlayerDay(void (*begin)(GameServer& server));
};
/// Milliseconds until then.
uint64_t UntilTomorrow(GameServer& server);
void EndDay(GameServer& server);

}  // namespace practice

#pragma once

#include <cstdint>
#include <iosfwd>
#include <string_view>

namespace practice {

class ContentServer;
class GameServer;

/// Makes the server the practice game: it knows its one player, and answers what its features say.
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
/// The same for what concerns everybody. It may be typed before somebody has logged in, a `PlayerOrder` not.
class ServerOrder {
 public:
  ServerOrder(std::string_view name, std::string_view rest, PlayerOrder::Obey obey);
};

/// What a new day changes for the player.
class PlayerDay {
 public:
  explicit PlayerDay(void (*begin)(GameServer& server));
};
/// Milliseconds until the next one.
uint64_t UntilTomorrow(GameServer& server);
void EndDay(GameServer& server);

/// What happens when the player comes to an isle, also when he comes back there after a lost line. Its `type`
/// is one of the `LocationTypes`, the id its owner's. The client has heard by then that he is there.
class PlayerArrival {
 public:
  explicit PlayerArrival(void (*greet)(GameServer& server, int type, uint64_t id));
};
void Arrive(GameServer& server, int type, uint64_t id);

}  // namespace practice

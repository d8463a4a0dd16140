#pragma once

#include <chrono>
#include <concepts>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "practice/server/Frames.h"
#include "practice/server/Handler.h"
#include "practice/server/RememberedClass.h"
#include "practice/server/WorldClock.h"

/// What stands in for the servers, for one player on this machine: in tests inside their process, beside the
/// client when it is played.
namespace practice {

class Identity;

/// What the game server does wrong, as long as it is set.
struct Faults {
  /// Answers and pushes leave only so much later.
  std::chrono::milliseconds delay{0};
  /// Sends each packet in pieces of so many bytes; 0 in one.
  size_t pieceSize = 0;
  /// Takes connections, yet never answers the handshake.
  bool isMute = false;
  /// Sent as it is to everybody who comes, before any command.
  std::string greeting;
  /// Reads commands and answers none; `Release` answers them after all.
  bool isHolding = false;
};

/// Whatever lasts: work on a building, a monster's absence, a season. It ends with this object, so keep it
/// with what it belongs to; a new one in its place stops the old one.
class Timer {
 public:
  /// Milliseconds, as answers and pushes tell it; 0 when it is over.
  uint64_t Left() const;
  /// Since when it is over; its call comes later if the game was away.
  std::chrono::milliseconds Late() const;
  /// Its call is still to come, even if the time is over.
  bool IsOn() const;

 private:
  friend class GameServer;
  struct Task;
  std::shared_ptr<Task> _task;
};

/// A game server on a port of loopback, with TLS and a thread of its own. Every command is answered: by its
/// handler if it has one, else with an empty message, which says that all is well.
///
///     GameServer server;
///     server.On(BALANCE, GET_USER_BALANCE, "balance { money_game: 100 }");
///     connection->SetUri(server.Uri());
///     ...
///     server.Push(BALANCE, ENERGY_CHANGED, energy);
///
/// All of it may be called from any thread, also from a handler. Handlers run on the server's thread, one at
/// a time: what they share with the test, the test reads after the answer has come.
class GameServer {
 public:
  /// Port 0: a free one. Servers that one client trusts share an identity.
  explicit GameServer(uint16_t port = 0, std::shared_ptr<const Identity> identity = {});
  ~GameServer();

  std::string Uri() const;
  /// The PEM file that a client has to trust. It is valid for "localhost" only and goes with the server.
  const std::filesystem::path& Certificate() const;

  /// The answer from now on, in text form: `server.On(BALANCE, GET_USER_BALANCE, "balance { energy: 25 }")`.
  void On(int module, int command, const std::string& answer);
  /// The same, until `Heal` brings back the usual answer.
  void OnForNow(int module, int command, const std::string& answer);
  /// The handler takes the request and fills the answer: `[](const Request& request, Answer& answer) {...}`,
  /// or the answer alone; in front of them it may take the server. A fault in it closes the line.
  template <class F>
  requires(!std::convertible_to<F, std::string>) void On(int module, int command, F handler) {
    SetHandler(module, command, MakeHandler(*this, std::move(handler)));
  }

  /// To the present player. From a handler it leaves before the answer. False if he isn't there to hear it.
  bool Push(int module, int push, const google::protobuf::Message& message);
  bool Push(int module, int push, std::string_view content = {});
  /// Behind the answer that is being made.
  void PushBehind(int module, int push, const google::protobuf::Message& message);

  /// Whom the server works for: in a handler who has asked, in what he has put off still him, else whoever
  /// has logged in last. 0 if nobody has, as in most tests.
  uint64_t Player() const;
  /// Who asks is this player from now on, under the session that comes back.
  std::string LogIn(uint64_t player);
  /// Sends away whoever isn't logged in, but for the commands that are free.
  void AskForSession(std::function<bool(int module, int command)> isFree);

  /// Runs it on the server's thread and waits for it.
  void Do(const std::function<void()>& work);
  /// The same for this player, whoever is there.
  void DoFor(uint64_t player, const std::function<void()>& work);
  /// The same for each player who is there.
  void DoForPresent(const std::function<void()>& work);
  /// With no delay it runs once this is answered, in the order of the calls; for the same player.
  void Later(std::chrono::milliseconds delay, std::function<void()> call);
  /// The call comes when the time is over, for the same player, even if he has gone meanwhile. `SetPace`
  /// shortens it.
  [[nodiscard]] Timer After(std::chrono::milliseconds time, std::function<void()> call);
  /// The same at this moment, whatever the pace.
  [[nodiscard]] Timer At(WorldClock::time_point due, std::function<void()> call);
  /// Whatever lasts takes so many times less from now on; below 1, longer.
  void SetPace(double pace);
  /// Lets so much time pass, as if the computer had slept: what is due then comes, and all lines end.
  void Sleep(std::chrono::milliseconds time);

  /// The present player's one object of this class, made when somebody first asks for it, from the server if
  /// it takes one. It lasts as long as the server, or longer if it is kept, which `Keeping.h` tells. It
  /// belongs to the server's thread.
  template <class T>
  T& Remembered() {
    return Remembered<T>(Player());
  }
  /// Another player's, or `EVERYBODY`'s.
  template <class T>
  T& Remembered(uint64_t player) {
    return *static_cast<T*>(Remember(player, *detail::CLASS<T>, [&]() -> std::shared_ptr<void> {
      if constexpr (std::constructible_from<T, GameServer&>) {
        return std::make_shared<T>(*this);
      } else {
        return std::make_shared<T>();
      }
    }));
  }
  static constexpr uint64_t EVERYBODY = ~uint64_t{0};
  /// Goes on with the game in this file, if there is one, and keeps it there from now on: after
  /// `ScriptPlayer`. Throws if it can't be read. `tell` is called for the player once his game can't be kept
  /// any more, as on a full disk, and once it can again.
  void Keep(const std::filesystem::path& file, std::function<void(bool isKept)> tell = {});

  void SetFaults(const Faults& faults);
  /// Carries out the next one of these commands, and ends its line before the answer.
  void LoseAnswer(int module, int command);
  /// Ends the line at the next one of these commands, as if it had never arrived.
  void LoseCommand(int module, int command);
  /// Ends all that was done to the server: faults, answers for now, held commands and refused lines.
  void Heal();
  /// Answers what was held back, the oldest first, and holds nothing any more.
  void Release();
  /// Sends bytes as they are, whole packets or rubbish.
  void SendRaw(std::string bytes);
  /// Ends all lines behind what was sent, without a word.
  void Cut();
  /// The same as a fault of the network: the client is told that the line is broken.
  void Reset();
  /// Tells the client why (a `protocol::system::DisconnectCode`), then ends all lines.
  void Disconnect(int code);
  /// Takes no new connections until `Accept`.
  void Refuse();
  void Accept();

  /// What has arrived so far.
  std::vector<Command> Received() const;
  /// How many lines got through the handshake so far.
  int ConnectionCount() const;

 private:
  class Line;
  struct State;

  void SetHandler(int module, int command, Handler handler);
  void* Remember(uint64_t player, const RememberedClass& known,
                 const std::function<std::shared_ptr<void>()>& make);

  const std::unique_ptr<State> _state;
};

}  // namespace practice

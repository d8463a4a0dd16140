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

#include "practice/Frames.h"
#include "practice/Handler.h"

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
  /// The handler takes the request and fills the answer: `[](const Request& request, Answer& answer) {...}`,
  /// or the answer alone. A fault in it closes the line.
  template <class F>
  requires(!std::convertible_to<F, std::string>) void On(int module, int command, F handler) {
    SetHandler(module, command, MakeHandler(std::move(handler)));
  }

  /// To everybody who is connected.
  void Push(int module, int push, const google::protobuf::Message& message);
  void Push(int module, int push, std::string_view content = {});

  void SetFaults(const Faults& faults);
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

  const std::unique_ptr<State> _state;
};

}  // namespace practice

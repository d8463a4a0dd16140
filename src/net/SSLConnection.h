#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "net/ConnectionState.h"
#include "net/PacketDecoder.h"

/// What has happened on a line since it last told.
struct LineNews {
  bool IsOpened = false;
  std::vector<Received> Packets;
  /// It has ended by itself; nothing follows.
  std::optional<ConnectionStateReason> ClosedBy;
};

/// One encrypted line to the server, from connecting to its end.
class SSLConnection {
 public:
  virtual ~SSLConnection() = default;

  /// Writes a frame behind the earlier ones. The answer to the command becomes a message like `answerType`,
  /// which may be none.
  virtual void Send(uint32_t commandIndex, const google::protobuf::Message* answerType,
                    std::string frame) = 0;
  /// Takes back what it has told, to free it on its own thread: freeing it elsewhere makes that thread wait.
  virtual void Discard(std::vector<Received> packets) = 0;
  /// Ends it at once, even while it connects. Of this end it tells nothing.
  virtual void Close() = 0;
};

/// Makes lines, and runs them all on one thread of its own, which touches no `Object`.
class SSLConnector {
 public:
  SSLConnector(std::filesystem::path trustedCertificates, std::chrono::milliseconds silence);
  ~SSLConnector();

  /// `tell` runs on the main thread, once for each piece of news, in their order. It is dropped on any
  /// thread.
  std::shared_ptr<SSLConnection> Connect(const std::string& uri, std::function<void(LineNews&)> tell);

 private:
  class Network;
  class Line;
  const std::shared_ptr<Network> _network;
  std::thread _thread;
};

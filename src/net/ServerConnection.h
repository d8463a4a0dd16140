#pragma once

#include <chrono>
#include <filesystem>
#include <map>
#include <memory>
#include <vector>

#include "engine/Service.h"
#include "engine/Task.h"
#include "net/IServerConnection.h"

class ILowResponseAbilityMonitor;
class SSLConnection;
class SSLConnector;
struct LineNews;

/// The client's one line to the game server. The application makes it and keeps it until its end; it owns the
/// thread that reads and writes.
///
/// Answers, pushes and states arrive on the main thread in the order in which they happened, never inside a
/// call of `Run`, `Stop` or `Push`.
class ServerConnection final : public Object, public IServerConnection, public Service<ServerConnection> {
 public:
  /// The server speaks only when asked: what it says sooner after the handshake is no beginning of a session.
  static constexpr std::chrono::milliseconds SILENCE{10};

  /// `trustedCertificates`: a PEM file that is trusted beside the device's own authorities.
  explicit ServerConnection(std::filesystem::path trustedCertificates = {},
                            std::chrono::milliseconds silence = SILENCE);
  ~ServerConnection() override;

  const std::string& Uri() const override { return _uri; }
  void SetUri(std::string uri) override { _uri = std::move(uri); }
  void SetMonitor(Ref<ILowResponseAbilityMonitor> monitor) override { _monitor = std::move(monitor); }
  double SilentSeconds() const override { return _silentSeconds; }
  double SecondsSinceAnswer() const override { return _secondsSinceAnswer; }
  void Run() override;
  void Stop() override;

  ConnectionState CurrentState() const override { return _state; }
  Event<const ConnectionState&>& OnStateChangedEvent() override { return _onStateChangedEvent; }
  /// Dropped unless the line is open.
  void Push(Ref<SrvCommand> command) override;
  void AddServiceEventHandler(int16_t serviceId, ServiceEventHandler handler) override;
  void RemoveServiceEventHandler(int16_t serviceId, const ServiceEventHandler& handler) override;

  /// How much the server still owes: answers, or the line itself.
  size_t AwaitedCount() const;
  /// How many answers have come so far.
  size_t AnswerCount() const { return _answerCount; }

 private:
  struct Line {
    std::shared_ptr<SSLConnection> connection;
    std::map<uint32_t, Ref<SrvCommand>> awaitingAnswer;
  };

  void Close(ConnectionStateReason reason);
  void TellLater(ConnectionState state, int64_t endedRun = 0);
  void HandleNews(int64_t run, LineNews& news);
  void Dispatch(const SrvAnswer& push);
  void StopWatching();

  // Both end with the run, and so need not keep the connection.
  static Task<> EndOverdue(ServerConnection* self);
  static Task<> WatchLatency(ServerConnection* self, int64_t run);

  const std::unique_ptr<SSLConnector> _connector;
  const std::shared_ptr<ServerConnection*> _self;  // for the lines, whose news may come after the end
  std::string _uri;
  ConnectionState _state;
  Event<const ConnectionState&> _onStateChangedEvent;
  std::map<int16_t, std::vector<ServiceEventHandler>> _serviceEventHandlers;
  Ref<ILowResponseAbilityMonitor> _monitor;
  std::map<int64_t, Line> _lines;  // by run; also a closed one until its end is told
  int64_t _run = 0;                // none while closed
  int64_t _lastRun = 0;
  size_t _answerCount = 0;
  double _silentSeconds = 0;
  double _secondsSinceAnswer = 0;
  Ref<Routine> _watch;
};

#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "engine/Task.h"
#include "framework/app/IBaseManager.h"
#include "net/manager/IConnectionManage.h"
#include "net/manager/ServerConnectionDelay.h"

class AppScope;
class ConnectionInformer;
class DefaultSystemDisconnectResolver;
class IPlatformConfigurationProvider;
class IRecoveryConnection;
class IServerConnection;
class LowResponseAbilityMonitor;
class Ping;
class ServiceFactory;
class SystemService;
struct ConnectionState;
namespace protocol::system {
enum DisconnectCode : int;
}

/// Where the manager finds what it works with. It lives as long as the application.
struct ConnectionSurroundings {
  const IPlatformConfigurationProvider* Configuration = nullptr;
  Ref<::AppScope> AppScope;
  /// The application's one line, not connected yet.
  Ref<IServerConnection> Connection;
};

/// Keeps the client connected to the game server: connects at the start, after each loss and when the player
/// is moved to another server, and tells the player how it stands. It also makes the services, which are
/// there from its `Init` on.
///
/// It is ready when the server has been reached for the first time.
class ConnectionManager final : public Object, public IBaseManager, public IConnectionManage {
 public:
  /// The function is called by `Init`.
  explicit ConnectionManager(std::function<ConnectionSurroundings()> surroundings);
  ~ConnectionManager() override;

  void Init() override;
  /// Leaves the line as it is.
  void Deinit() override;
  std::string Name() const override { return "ConnectionManager"; }

  void RunConnect() override;
  void ReConnect(Callback<void()> callback) override;
  void ReConnect(std::string uri, Callback<void()> callback) override;

  ServerConnectionDelay& ConnectionDelay() { return _delay; }

  // From `Init` to `Deinit`.
  IServerConnection& Connection() const { return *_connection; }
  /// To know how long the server takes, or to keep it awake.
  ::Ping& Ping() const { return *_ping; }
  IRecoveryConnection& RecoveryConnection() const { return *_recoveryConnection; }
  /// Whose configuration comes with the static data.
  LowResponseAbilityMonitor& LatencyMonitor() const { return *_latencyMonitor; }

 private:
  Task<> Connect(int32_t delay);
  void HandleConnectionStateEvent(const ConnectionState& state);
  bool IsOpen() const;
  void HandleClose();
  void HandleOpen();
  void Recover();
  void StopListeningToServer();
  void HandleConnectionClosedEvent(protocol::system::DisconnectCode code);
  void HandleServerReadyToStopEvent();
  void HandleLatencyMonitorTestRunEvent(double avgLatency);

  const std::function<ConnectionSurroundings()> _surroundings;
  Ref<AppScope> _scope;
  Ref<IServerConnection> _connection;
  std::unique_ptr<ServiceFactory> _services;
  Ref<::Ping> _ping;
  Ref<LowResponseAbilityMonitor> _latencyMonitor;
  Ref<ConnectionInformer> _informer;
  Ref<IRecoveryConnection> _recoveryConnection;
  Ref<DefaultSystemDisconnectResolver> _disconnectResolver;

  ServerConnectionDelay _delay;
  /// Since the start or the last `ReConnect`.
  bool _hasBeenOpen = false;
  /// The attempt that waits for its time.
  Ref<Routine> _connecting;
  std::deque<Callback<void()>> _awaitingOpen;
};

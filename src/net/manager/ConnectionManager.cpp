/*
 * Keeps the game connected to its server, from Init to Deinit. Init gathers the connection and its
 * helpers, attaches the handlers and starts connecting; from then on the connection's state events
 * drive everything. An open line is either announced as new or recovered, then pinged and listened
 * to; a closed one is left to the disconnect resolver, which is given this manager. Callers of
 * ReConnect wait in _awaitingOpen, and as long as somebody waits there, a closed line is connected
 * again. Deinit undoes Init, and a null _connection marks the time outside the two.
 */
#include "net/manager/ConnectionManager.h"

#include "engine/Log.h"
#include "engine/text/Uri.h"
#include "framework/bus/AppScope.h"
#include "framework/config/CuratorData.h"
#include "framework/config/IPlatformConfigurationProvider.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "net/IServerConnection.h"
#include "net/latency/LowResponseAbilityMonitor.h"
#include "net/manager/ConnectionInformer.h"
#include "net/manager/DefaultSystemDisconnectResolver.h"
#include "net/manager/Ping.h"
#include "net/manager/SessionCalls.h"
#include "net/PlayerNotices.h"
#include "net/services/ServiceFactory.h"
#include "net/services/SystemService.h"
#include "net/SrvCommand.h"
#include "protocol/ModSystem.pb.h"
#include "protocol/Names.h"

namespace {

/// A server that can't be reached for so many seconds is said to be under maintenance.
constexpr double CONNECT_TIMEOUT_TO_WARNING = 8;

// The curator's endpoint comes first; without a curator, or while it has no data, the configured
// one is used.
std::string FindEndpoint(const IPlatformConfigurationProvider& configuration) {
  const auto curator = configuration.TryGetCurator();
  const CuratorData* data = curator ? curator->Data() : nullptr;
  return data ? data->Endpoint.ToString() : configuration.Config().EndpointUri;
}

void LogTarget(const IServerConnection& connection, int32_t pingTimeout) {
  const std::string line(80, '+');
  Debug::Log(line);
  Debug::Log("CONNECT TO: {} Ping: {} Read: {} Write: {}", connection.Uri(), pingTimeout,
             IServerConnection::READ_TIMEOUT, IServerConnection::WRITE_TIMEOUT);
  Debug::Log(line);
}

void LogState(const IServerConnection& connection, const ConnectionState& state) {
  const std::string& message = state.Reason.Message;
  Debug::Log("CONNECTION_STATE_CHANGED: {} Read: {} Write: {}  State: {}  Message: {}", connection.Uri(),
             IServerConnection::READ_TIMEOUT, IServerConnection::WRITE_TIMEOUT, state.ToString(),
             message.empty() ? "None" : message);
}

}  // namespace

ConnectionManager::ConnectionManager(std::function<ConnectionSurroundings()> surroundings)
    : _surroundings(std::move(surroundings)) {}
ConnectionManager::~ConnectionManager() = default;

void ConnectionManager::Init() {
  // Asked for anew at each Init, so a restart doesn't reuse the connection and scope that Deinit
  // let go. Only those two are moved out below; the configuration is still needed at the end.
  ConnectionSurroundings surroundings = _surroundings();
  const ConfigRecord& config = surroundings.Configuration->Config();
  _scope = std::move(surroundings.AppScope);
  _connection = std::move(surroundings.Connection);
  // Deinit leaves the old factory in place. It is destroyed first because a plain assignment would
  // build the new one while the old one still lived.
  _services.reset();
  _services = std::make_unique<ServiceFactory>(_connection, _scope);
  _ping = Make<::Ping>(_connection, config.PingTimeout);
  // Where nobody logs in there is no session to bring back.
  if (const auto& make = SessionCalls::Get().MakeRecoveryConnection) {
    _recoveryConnection = make();
  }
  _disconnectResolver = Make<DefaultSystemDisconnectResolver>();

  const auto endpoint = Uri::Parse(config.EndpointUri);
  _latencyMonitor =
      Make<LowResponseAbilityMonitor>("https://" + (endpoint ? endpoint->host : "") + "/test_app/");
  _latencyMonitor->TestRunEvent += {this, &ConnectionManager::HandleLatencyMonitorTestRunEvent};
  _connection->SetMonitor(_latencyMonitor);
  // Attached before RunConnect, so the first change of state isn't missed.
  _connection->OnStateChangedEvent() += {this, &ConnectionManager::HandleConnectionStateEvent};
  _informer = Make<ConnectionInformer>(CONNECT_TIMEOUT_TO_WARNING, _latencyMonitor, _disconnectResolver);

  // Makes the first open raise InitCompleteEvent rather than try to recover a session.
  _hasBeenOpen = false;
  _connection->SetUri(FindEndpoint(*surroundings.Configuration));
  LogTarget(*_connection, config.PingTimeout);
  RunConnect();
}

void ConnectionManager::Deinit() {
  // Nothing to undo before Init or after an earlier Deinit.
  if (!_connection) {
    return;
  }
  // A routine still waiting out its delay would call Run on a connection that is null by then.
  if (const auto connecting = std::exchange(_connecting, {})) {
    connecting->Stop();
  }
  // Whoever still waits for an open line is dropped without being called.
  _awaitingOpen.clear();
  // The handlers are detached before the helpers are disposed of and set to null, because they use
  // them without a test.
  StopListeningToServer();
  _latencyMonitor->TestRunEvent -= {this, &ConnectionManager::HandleLatencyMonitorTestRunEvent};
  _connection->OnStateChangedEvent() -= {this, &ConnectionManager::HandleConnectionStateEvent};
  _connection->SetMonitor({});
  _informer->Dispose();
  _latencyMonitor->Dispose();
  _ping->Dispose();
  if (_recoveryConnection) {
    _recoveryConnection->Dispose();
  }
  _informer = nullptr;
  _latencyMonitor = nullptr;
  _ping = nullptr;
  _recoveryConnection = nullptr;
  _disconnectResolver = nullptr;
  _connection = nullptr;
  _scope = nullptr;
}

void ConnectionManager::RunConnect() {
  // Several paths may ask for a connection after the same close. The first one starts the routine
  // and the others end here, as they do if the line isn't closed or Deinit has run.
  if (!_connection || _connecting || _connection->CurrentState().State != ConnectionStates::CLOSE) {
    return;
  }
  const int32_t delay = _delay.GetDelay();
  Debug::Log("RunConnect Delay: {}", delay);
  _connecting = Routine::Start(Connect(delay));
  // Raised after the delay has been read, so it applies to the next attempt and not to this one.
  _delay.IncreaseCommon();
}

Task<> ConnectionManager::Connect(int32_t delay) {
  co_await RealSeconds(delay);
  // Cleared before Run, because a close that follows must find no routine pending, or RunConnect
  // would refuse the next attempt.
  _connecting = nullptr;
  _connection->Run();
}

// Treats the next line as a new one: the open raises InitCompleteEvent, and the reason for an
// earlier disconnect is forgotten. The callback is queued before Stop, since HandleClose connects
// again only if it finds somebody waiting.
void ConnectionManager::ReConnect(Callback<void()> callback) {
  _hasBeenOpen = false;
  _disconnectResolver->SetCode({});
  _awaitingOpen.push_back(std::move(callback));
  if (_connection->CurrentState().State == ConnectionStates::CLOSE) {
    // After some ends nobody else connects again.
    RunConnect();
  } else {
    // What follows its end connects again.
    _connection->Stop();
  }
}

// Once the game is initialized, the move delay starts over with each move; before that, moves from
// server to server add up, which slows down a chain of them. The address is set first so that the
// next Run uses it.
void ConnectionManager::ReConnect(std::string uri, Callback<void()> callback) {
  if (SessionCalls::Get().IsGameInit()) {
    _delay.ResetMove();
  }
  _delay.IncreaseMove();
  _connection->SetUri(std::move(uri));
  ReConnect(std::move(callback));
}

void ConnectionManager::HandleConnectionStateEvent(const ConnectionState& state) {
  LogState(*_connection, state);
  // The informer comes first, so on a close its TryNotify precedes the Resolve in HandleClose. It
  // is guarded because a failing notice must not keep the state from being handled below.
  Guarded([&] { _informer->SetState(state); });
  switch (state.State) {
    case ConnectionStates::CLOSE:
      HandleClose();
      break;
    case ConnectionStates::OPEN:
      HandleOpen();
      break;
    case ConnectionStates::PENNDING_OPEN:
      // A new attempt must not inherit the reason why the previous line ended.
      _disconnectResolver->SetCode({});
      break;
  }
}

void ConnectionManager::HandleClose() {
  StopListeningToServer();
  // The session id is shared by all commands and ended with the line.
  SrvCommand::SessionId.clear();
  _ping->Stop();
  // The resolver may connect again through this manager or even shut it down; RunConnect below
  // copes with both.
  _disconnectResolver->Resolve(*this);
  if (!_awaitingOpen.empty()) {
    // Whatever the server said meanwhile, somebody has asked for a connection.
    RunConnect();
  }
}

// Also false after Deinit, so it can be asked after calling listeners that may have ended
// everything.
bool ConnectionManager::IsOpen() const {
  return _connection && _connection->CurrentState().State == ConnectionStates::OPEN;
}

void ConnectionManager::HandleOpen() {
  // The line has opened, so the delay that grew with the attempts starts over.
  _delay.ResetCommon();
  // Whoever is told must not keep the line from being looked after.
  Guarded([&] {
    // After Init the first open raises InitCompleteEvent, and the next one, after a dropped line,
    // recovers. ReConnect clears the flag, so the open after it counts as a first one again.
    if (std::exchange(_hasBeenOpen, true)) {
      Recover();
    } else {
      InitCompleteEvent(*this);
    }
  });
  if (!IsOpen()) {
    return;  // they have asked for another one
  }
  _ping->Run();
  const auto system = ServiceFactory::GetService<SystemService>();
  system->ConnectionClosedEvent.AddOnce({this, &ConnectionManager::HandleConnectionClosedEvent});
  system->ServerReadyToStopEvent.AddOnce({this, &ConnectionManager::HandleServerReadyToStopEvent});
  // A callback may ask for another connection itself. It is therefore taken off the queue before
  // it runs, and IsOpen is asked again each round; those left over wait for the next open. Each is
  // guarded so that one failure doesn't cost the others their turn.
  while (IsOpen() && !_awaitingOpen.empty()) {
    const Callback<void()> callback = std::move(_awaitingOpen.front());
    _awaitingOpen.pop_front();
    Guarded([&] { callback(); });
  }
}

// After a successful login the player is told that the session is being restored; without one,
// only a recovery that has a Game is resolved.
void ConnectionManager::Recover() {
  const int32_t successLoginCount = SessionCalls::Get().SuccessLoginCount();
  if (successLoginCount > 0) {
    Debug::Log("RUN_UPDATE_SIGNIN_RECORD_AND_LOGIN_AFTER_CONNECTION_OPEN {}", successLoginCount);
    PlayerNotices::Get().ShowToast(ToastTheme::Info, GameLocalization::GetValue("RUN_RECONNECT"));
    _recoveryConnection->Resolve();
  } else if (_recoveryConnection && _recoveryConnection->Game) {
    // A stranger's: nobody can be logged in again.
    _recoveryConnection->Resolve();
  }
}

// Deinit also comes here when the line has never opened and the handlers were never added.
void ConnectionManager::StopListeningToServer() {
  const auto system = ServiceFactory::GetService<SystemService>();
  system->ConnectionClosedEvent -= {this, &ConnectionManager::HandleConnectionClosedEvent};
  system->ServerReadyToStopEvent -= {this, &ConnectionManager::HandleServerReadyToStopEvent};
}

void ConnectionManager::HandleConnectionClosedEvent(protocol::system::DisconnectCode code) {
  // Whoever has left already isn't sent away: it would only hear an old server's last word.
  if (_awaitingOpen.empty()) {
    _disconnectResolver->SetCode(code);
  }
  Debug::Log("REMOTE_SERVER_CLOSE_CONNECTION DisconnectCode: {}", protocol::ProgramName(code));
  _ping->Stop();
  // The code has to be set by now, since the close that follows leads to Resolve.
  _connection->Stop();
}

void ConnectionManager::HandleServerReadyToStopEvent() { _informer->TryNotifyServerReadyToStop(); }

// Passes the waiting time that called for a test on to whoever listens in the application's scope.
void ConnectionManager::HandleLatencyMonitorTestRunEvent(double avgLatency) {
  _scope->LatencyMonitorEvent.Publish([&](auto& args) { args.StartTestAvgLatency = avgLatency; });
}

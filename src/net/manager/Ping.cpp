/*
 * Sends pings at a fixed interval from one routine, which ends by itself when the line is no
 * longer open. After that `Run` has to be called again.
 */
#include "net/manager/Ping.h"

#include "net/IServerConnection.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/SrvCommand.h"

Ping::Ping(Ref<IServerConnection> connection, int32_t intervalMilliseconds)
    : _connection(std::move(connection)), _interval(intervalMilliseconds / 1000.0) {}

void Ping::Dispose() {
  Stop();
  // Only after `Stop`, because `KeepAlive` reads the connection in each round.
  _connection = nullptr;
}

void Ping::Run() {
  if (!_connection) {
    throw std::logic_error("Ping is disposed");
  }
  if (!_routine || _routine->IsEnded()) {
    _routine = Routine::Start(KeepAlive());
  }
}

void Ping::Stop() {
  if (const auto routine = std::exchange(_routine, {})) {
    routine->Stop();
  }
}

Task<> Ping::KeepAlive() {
  while (_connection->CurrentState().State == ConnectionStates::OPEN) {
    // Waits before it sends: with 1500 milliseconds the first ping goes out 1.5 seconds after
    // `Run`.
    co_await RealSeconds(_interval);
    TrySend();
  }
}

Ref<AnswerToken<protocol::main::ProtoPingAns>> Ping::TrySend() {
  if (SrvCommand::SessionId.empty()) {
    return {};
  }
  return ServiceFactory::GetService<MainService>()->Ping();
}

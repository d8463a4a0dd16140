/*
 * Asks the boot service for the game server again when the connection keeps closing, and points
 * the connection at the answer.
 */
#include "app/boot/ServerSearch.h"

#include "app/boot/CuratorDataProvider.h"
#include "framework/Debug.h"
#include "net/ConnectionState.h"
#include "net/IServerConnection.h"

namespace {

constexpr int ATTEMPTS_BEFORE_ASKING = 3;

}  // namespace

ServerSearch::ServerSearch(Ref<CuratorDataProvider> curator, Ref<IServerConnection> connection)
    : _curator(std::move(curator)), _connection(connection) {}

// Closes number 3, 6, 9 and so on start an Ask, unless the last one is still running; an OPEN
// begins the count anew.
void ServerSearch::HandleState(const ConnectionState& state) {
  if (state.State == ConnectionStates::OPEN) {
    _failures = 0;
  } else if (state.State == ConnectionStates::CLOSE && ++_failures % ATTEMPTS_BEFORE_ASKING == 0 &&
             (!_asking || _asking->IsEnded())) {
    _asking = Routine::Start(Ask());
  }
}

Task<> ServerSearch::Ask() {
  std::optional<CuratorData> data = co_await _curator->AskOnce();
  const Ref<IServerConnection> connection = _connection;
  // Checked after the wait, during which the connection may have opened or gone.
  if (!data || !connection || connection->CurrentState().State == ConnectionStates::OPEN) {
    co_return;
  }
  Debug::Log("The boot service names the game server anew: {0}", data->Endpoint.ToString());
  connection->SetUri(data->Endpoint.ToString());
  // Must come before Commit, which stores what is set here.
  _curator->SetData(std::move(*data));
  _curator->Commit();
}

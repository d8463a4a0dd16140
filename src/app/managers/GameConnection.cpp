/*
 * Registers the connection manager and says how its connection is put together. The registration
 * happens while static objects are initialised; configuration, bus and connection are fetched only
 * when the inner function is called. By then the configuration manager must have its provider and
 * the bus must exist.
 */
#include "app/AppParts.h"
#include "app/boot/CuratorDataProvider.h"
#include "app/boot/ServerSearch.h"
#include "app/managers/ConfigurationManager.h"
#include "app/managers/EventBusManager.h"
#include "framework/app/IApp.h"
#include "framework/EventBus.h"
#include "net/manager/ConnectionManager.h"
#include "net/ServerConnection.h"
#include "resources/GameResourcesManager.h"

namespace {

/// Without the line there is mostly no content server either.
void TellReachable(const ConnectionState& state) {
  if (state.State == ConnectionStates::OPEN) {
    GameResourcesManager::RetryEvent()("");
  }
}

Ref<IServerConnection> MakeConnection(const IApp& app) {
  const auto connection = Make<ServerConnection>(AppParts::Get().TrustedCertificates);
  // Without a curator there is no boot service to ask again, so no search is attached.
  if (const auto curator =
          As<CuratorDataProvider>(app.Get<ConfigurationManager>()->Provider().TryGetCurator())) {
    // The connection's event keeps the search alive, and the search holds the connection only
    // weakly, so the two don't keep each other for ever.
    connection->OnStateChangedEvent() +=
        {Make<ServerSearch>(curator, connection), &ServerSearch::HandleState};
  }
  connection->OnStateChangedEvent() += &TellReachable;
  return connection;
}

const bool IS_KNOWN = AppParts::AddManager<ConnectionManager>("ConnectionManager", [](IApp& app) {
  // Captures the application by reference, so it has to outlive the manager.
  return Make<ConnectionManager>([&app] {
    return ConnectionSurroundings{.Configuration = &app.Get<ConfigurationManager>()->Provider(),
                                  .AppScope = app.Get<EventBusManager>()->EventBus()->AppScope,
                                  .Connection = MakeConnection(app)};
  });
});

}  // namespace

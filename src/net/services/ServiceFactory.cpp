/*
 * Keeps the connection and scope that GetService hands to new services, and disposes of the
 * services at its end.
 */
#include "net/services/ServiceFactory.h"

#include "framework/bus/AppScope.h"
#include "net/IConnection.h"

ServiceFactory::ServiceFactory(Ref<IConnection> connection, Ref<AppScope> scope)
    : _connection(std::move(connection)), _scope(std::move(scope)) {}

ServiceFactory::~ServiceFactory() {
  for (const auto& [type, service] : _services) {
    service->Dispose();
  }
}

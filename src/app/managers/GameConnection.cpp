#include "app/AppParts.h"
#include "app/managers/ConfigurationManager.h"
#include "app/managers/EventBusManager.h"
#include "framework/app/IApp.h"
#include "framework/EventBus.h"
#include "net/manager/ConnectionManager.h"
#include "net/ServerConnection.h"

namespace {

const bool IS_KNOWN = AppParts::Add(&AppParts::ConnectionManager, [](IApp& app) {
  return Make<ConnectionManager>([&app] {
    return ConnectionSurroundings{.Configuration = &app.ConfigurationManager().Provider(),
                                  .AppScope = app.EventBusManager().EventBus()->AppScope,
                                  .Connection = Make<ServerConnection>(AppParts::Get().TrustedCertificates)};
  });
});

}  // namespace

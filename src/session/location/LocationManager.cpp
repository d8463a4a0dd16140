/*
 * Reports the current isle once at the start and again at each change. The manager is ready after
 * the first answer, or at once in a game without a world model. Reports under way are kept in
 * _reports until they are answered or the manager ends.
 */
#include "session/location/LocationManager.h"

#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/Completed.h"
#include "net/manager/ConnectionManager.h"
#include "net/manager/SessionCalls.h"
#include "net/services/LocationService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/Common.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"

namespace {
const bool IS_KNOWN = GameManagers::Add<LocationManager>("LocationManager");
}

void LocationManager::Start() {
  const auto world = Game()->Get<WorldManager>();
  if (!world->Model()) {
    ReportReady();  // there are no isles in this game
    return;
  }
  Listen(world->Events(), &world::WorldControllerEvents::CurrentIsleChangedEvent,
         {this, &LocationManager::Report});
  // Reading the id throws if no isle is current, so the world must have one by now.
  Report();
}

Ref<OpToken<>> LocationManager::Send() const {
  const auto model = Game()->Get<WorldManager>()->Model();
  return ServiceFactory::GetService<LocationService>()->ChangeLocation(model->CurrentLocationType(),
                                                                       model->GetCurrentLocationId());
}

void LocationManager::Report() {
  const Ref<OpToken<>> report = Send();
  _reports.Add(report);
  report->AddResultHandler({this, &LocationManager::HandleAnswer});
}

void LocationManager::HandleAnswer(OpToken<>& token) {
  _reports.Remove(token);
  // From the first answer on, the connection's recovery can reach this manager; End takes the
  // pointer back.
  Game()->Application().Get<ConnectionManager>()->RecoveryConnection().Location = this;
  ReportReady();
}

// Sent outside of _reports and without HandleAnswer, so it doesn't touch readiness.
Task<> LocationManager::ForwardLocation() {
  // Whatever becomes of it: what comes next doesn't depend on it.
  co_await Completed(Send());
}

void LocationManager::End() {
  _reports.Dispose();
  Game()->Application().Get<ConnectionManager>()->RecoveryConnection().Location = nullptr;
}

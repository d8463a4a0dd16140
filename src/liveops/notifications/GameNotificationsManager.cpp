/*
 * Builds the settings feature from the player's data and the tables, then sets its controller
 * running.
 */
#include "liveops/notifications/GameNotificationsManager.h"

#include "data/tables/IDictProvider.h"
#include "framework/app/GameManagers.h"
#include "session/user/UserManager.h"

namespace notifications {

namespace {
const bool IS_KNOWN = GameManagers::Add<GameNotificationsManager>("GameNotificationsManager");
}

void GameNotificationsManager::Start() {
  const Dicts dicts = Game()->Get<IDictProvider>()->D();
  _feature.Build(Make<GameNotificationsModel>(Game()->Get<UserManager>()->User(), dicts), Game());
  // Hooked up before `Run`, so that an `InitEvent` published during it isn't missed.
  ReadyAt(_feature.Events, &GameNotificationsEvents::InitEvent);
  _feature.Controller->Run();
}

}  // namespace notifications

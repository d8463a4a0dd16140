/*
 * Registers the manager by name and, on start, builds the live events for the user and runs them
 * before reporting ready.
 */
#include "liveops/events/GdEventsManager.h"

#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IGame.h"
#include "session/user/UserManager.h"

namespace {
const bool IS_KNOWN = GameManagers::Add<GdEventsManager>("GdEventsManager");
}

void GdEventsManager::Start() {
  _feature.Build(Make<liveevents::GdEventsModel>(Game(), Game()->Get<UserManager>()->User()));
  Controller()->Run();
  ReportReady();
}

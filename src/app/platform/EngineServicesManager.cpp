/*
 * Starts the engine's services in a routine and reports the manager ready when `AwaitStart`
 * returns. That is bounded in time, so a silent service delays the application's start but doesn't
 * stop it.
 */
#include "app/platform/EngineServicesManager.h"

#include "app/AppParts.h"
#include "app/platform/OutsideServices.h"

void EngineServicesManager::Init() { _starting = Routine::Start(Start()); }

Task<> EngineServicesManager::Start() {
  co_await OutsideServices::AwaitStart(
      Name(), [] { return OutsideServices::Get().InitEngineServices("production"); });
  InitCompleteEvent(*this);
}

void EngineServicesManager::Deinit() {
  // Stopped before the end is reported, so that a start still under way can't announce the manager
  // ready afterwards.
  if (_starting) {
    std::exchange(_starting, nullptr)->Stop();
  }
  DeinitCompleteEvent(*this);
}

namespace {
const bool IS_KNOWN = AppParts::AddManager<EngineServicesManager>(
    "EngineServicesManager", [](IApp&) { return Make<EngineServicesManager>(); });
}

/*
 * Carries out an update that the server demands: it asks the store, runs the immediate update if
 * that is allowed, and otherwise shows a dialog that leads to the store.
 */
#include "app/update/AppUpdateRequired.h"

#include "app/platform/OutsideServices.h"
#include "engine/Engine.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/FeatureCalls.h"

Task<> AppUpdateRequired::Work() {
  const AppUpdateCheck check = co_await AppUpdateCheck::Run();
  if (!check.Info || !check.Info->IsAvailable() || !check.Info->IsImmediateAllowed) {
    AppUpdateDialogs::ShowStore(
        GameLocalization::GetValue("INAPP_UPDATE/GOOGLE/UPDATE_NOT_AVAIL_DIALOG/DESCRIPTION"));
    co_return;
  }
  const auto request = OutsideServices::Get().AppUpdates->Start(*check.Info, AppUpdateType::IMMEDIATE);
  co_await AwaitAppUpdate(request);
  // Only a player who cancels makes the client quit; other outcomes just end the work.
  if (request->Error == AppUpdateErrorCode::ErrorUserCanceled) {
    Engine::Get().Quit();
  }
}

namespace {
const bool IS_KNOWN = [] {
  FeatureCalls::Get().RequireAppUpdate = [] { Make<AppUpdateRequired>()->Run(); };
  return true;
}();
}  // namespace

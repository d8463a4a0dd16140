/*
 * Sets the hook for the start of the client: where a store service exists, it asks once for the
 * state of the update and completes one that is already downloaded.
 */
#include "app/update/AppUpdateInstall.h"

#include "app/AppParts.h"
#include "app/platform/OutsideServices.h"
#include "framework/Debug.h"

Task<> AppUpdateInstall::Work() {
  const AppUpdateCheck check = co_await AppUpdateCheck::Run();
  if (check.Info && check.Info->Status == AppUpdateStatus::Downloaded) {
    co_await InstallAppUpdate();
  } else {
    Debug::LogWarning("AppUpdateInstall Downloaded Update Install Skip {} ",
                      check.Info ? check.Info->ToString() : std::string());
  }
}

namespace {
// The constant exists for its initializer, which sets the hook.
const bool IS_KNOWN = [] {
  AppParts::Get().RunAppUpdate = [](IApp&) {
    if (OutsideServices::Get().AppUpdates) {
      Make<AppUpdateInstall>()->Run();
    }
  };
  return true;
}();
}

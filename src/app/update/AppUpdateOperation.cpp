/*
 * The steps that the update operations share: asking the store, waiting for a request, running
 * once and sending the player to the store. A request is polled: AwaitAppUpdate looks at its
 * IsDone once a frame until the store's side has set it.
 */
#include "app/update/AppUpdateOperation.h"

#include <fmt/format.h>

#include "app/platform/AppStore.h"
#include "app/platform/OutsideServices.h"
#include "engine/EnumNames.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "ui/windows/DialogWindow.h"

bool AppUpdateInfo::IsAvailable() const {
  // An update that the client has already begun counts too, so that it can be taken up again.
  return Availability == UpdateAvailability::UpdateAvailable ||
         Availability == UpdateAvailability::DeveloperTriggeredUpdateInProgress;
}

std::string AppUpdateInfo::ToString() const {
  return fmt::format("{} {}", EnumName(Availability), EnumName(Status));
}

Task<> AwaitAppUpdate(Ref<AppUpdateRequest> request) {
  while (!request->IsDone) {
    co_await NextFrame();
  }
}

Task<AppUpdateCheck> AppUpdateCheck::Run() {
  AppUpdateCheck check;
  const auto updates = OutsideServices::Get().AppUpdates;
  if (!updates) {
    check.ErrorCode = AppUpdateErrorCode::ErrorApiNotAvailable;
    co_return check;
  }
  const auto request = updates->GetInfo();
  co_await AwaitAppUpdate(request);
  // A request may end without an error and yet without info. Then Info stays empty while ErrorCode
  // is NoError, so callers must test Info and not the code.
  if (request->Error == AppUpdateErrorCode::NoError && request->Info) {
    check.Info = request->Info;
    Debug::Log("AppUpdateCheck Info: {} Status: {}", check.Info->ToString(), EnumName(check.Info->Status));
  } else {
    check.ErrorCode = request->Error;
    Debug::LogError("AppUpdateCheck Error: {}", EnumName(check.ErrorCode));
  }
  co_return check;
}

void AppUpdateOperation::Run() {
  if (_isRun) {
    throw std::logic_error(std::string(_name) + " Already Run");
  }
  // Set before the work starts, so that a Run called from inside Work already throws.
  _isRun = true;
  _routine = Routine::Start(Work());
}

void AppUpdateOperation::Stop() {
  if (_routine) {
    // The member is emptied before the routine is stopped, so a nested Stop finds nothing left to
    // do.
    std::exchange(_routine, nullptr)->Stop();
  }
  _isRun = false;
}

void AppUpdateDialogs::ShowStore(std::string description) {
  const auto args = Make<AlertArgs>();
  args->Description = std::move(description);
  // Relies on AlertArgs bringing at least one button of its own.
  args->Buttons.front().ButtonCallback = [](BaseWindow<>&) { AppStore::OpenAppPage(); };
  DialogWindow::Show(args);
}

void AppUpdateDialogs::ShowInstallFailure(AppUpdateErrorCode error) {
  ShowStore(StringExt::ReplaceTag(
      GameLocalization::GetValue("INAPP_UPDATE/GOOGLE/INSTALL_COMPLETION_FAILED/DESCRIPTION"), "error_msg",
      EnumName(error)));
}

Task<> InstallAppUpdate() {
  // Needs the store service, which isn't tested here. Callers come here after a check that
  // returned info, and that takes the service.
  const auto request = OutsideServices::Get().AppUpdates->Complete();
  co_await AwaitAppUpdate(request);
  // If it had worked, the store would have ended this client.
  AppUpdateDialogs::ShowInstallFailure(request->Error);
}

/*
 * Runs the optional update as a loop that sleeps until _wantedEvent. Work asks the store, sets up
 * the view and waits; each event then either downloads or installs. HandleClick chooses by the
 * present status between raising the event, a toast and a dialog whose confirmation raises it. A
 * failed download leads to a new check, while a failed check ends the work.
 */
#include "app/update/AppUpdateRecommended.h"

#include "app/platform/OutsideServices.h"
#include "engine/EnumNames.h"
#include "framework/app/IApp.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/DialogWindow.h"

AppUpdateRecommended::AppUpdateRecommended(IApp& app, Ref<IAppUpdateView> view,
                                           std::function<bool()> isRecommended)
    : AppUpdateOperation("AppUpdateRecommended"),
      _app(app),
      _view(std::move(view)),
      _isRecommended(std::move(isRecommended)) {}

Task<> AppUpdateRecommended::Work() {
  for (;;) {
    // Without a request GetStatus falls back on _info, and HandleConfirmed lets a new download
    // begin.
    _download = nullptr;
    _view->SetShown(false);
    const AppUpdateCheck check = co_await AppUpdateCheck::Run();
    if (!check.Info) {
      Debug::LogError("AppUpdateRecommended AppUpdate_Check Complete Error: {}", EnumName(check.ErrorCode));
      co_return;
    }
    _info = *check.Info;
    _view->SetShown(_info.IsAvailable() && _isRecommended());
    _info.Status == AppUpdateStatus::Downloaded ? _view->ShowReadyToInstall() : _view->ShowIdle();

    // A first event with nothing downloaded runs Download; if that returns true, the next event
    // finds Downloaded and installs. After a failed installation it waits here again. False leaves
    // for the outer loop and a fresh check.
    for (bool isGood = true; isGood;) {
      co_await Raised(_wantedEvent);
      if (GetStatus() == AppUpdateStatus::Downloaded) {
        co_await InstallAppUpdate();
      } else {
        isGood = co_await Download();
      }
    }
  }
}

Task<bool> AppUpdateRecommended::Download() {
  Debug::Log("AppUpdate_Download {}", _info.ToString());
  // The member lets clicks see the status while this routine works with its own reference.
  const auto download = _download = OutsideServices::Get().AppUpdates->Start(_info, AppUpdateType::FLEXIBLE);
  const auto isLost = [&] {
    return download->Status == AppUpdateStatus::Canceled || download->Status == AppUpdateStatus::Unknown;
  };
  _view->ShowInProgress();
  while (!download->IsDone) {
    _view->SetValue(download->DownloadProgress);
    co_await NextFrame();
    // Tested only after a frame has passed: a new request's status is Unknown by default, which
    // counts as lost and would end the download before it began.
    if (isLost()) {
      break;
    }
  }
  Debug::Log(
      "AppUpdate_Download Process After Done Download.IsDone: {} Download.Status: {} Download.Error: {} ",
      download->IsDone, EnumName(download->Status), EnumName(download->Error));
  if (isLost() || download->Status == AppUpdateStatus::Failed) {
    co_return false;
  }
  _view->ShowReadyToInstall();
  co_return true;
}

void AppUpdateRecommended::HandleClick() {
  Debug::Log("AppUpdate_Click Entry point UpdateInfo: {} Download.Status: {}", _info.ToString(),
             _download ? EnumName(_download->Status) : "");
  switch (GetStatus()) {
    case AppUpdateStatus::Downloaded:
      _wantedEvent();
      break;
    case AppUpdateStatus::Downloading:
      _app.ToastController().Show(ToastTheme::Info,
                                  GameLocalization::GetValue("INAPP_UPDATE/GOOGLE/DOWNLOADING_PROCESS"));
      break;
    case AppUpdateStatus::Pending:
      _app.ToastController().Show(ToastTheme::Info,
                                  GameLocalization::GetValue("INAPP_UPDATE/GOOGLE/PENDING_PROCESS"));
      break;
    default:
      // Any other status, such as Unknown before the first download, asks the player first.
      ShowWindowAboutRecommendedAppUpdate();
  }
}

void AppUpdateRecommended::ShowWindowAboutRecommendedAppUpdate() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GameLocalization::GetValue("INFORMATION");
  args->Description = GameLocalization::GetValue("CLIENT_VERSION_CONTROL/RECOMMENDED_UPDATE");
  args->Buttons.push_back({.Label = GameLocalization::GetValue("UPDATE"),
                           .ButtonCallback = {this, &AppUpdateRecommended::HandleConfirmed}});
  DialogWindow::Show(args);
}

void AppUpdateRecommended::HandleConfirmed() {
  // A dialog may be confirmed late, when a download has been started from another one. As long as
  // a request is held, no second one is wanted.
  if (_download) {
    Debug::LogWarning("AppUpdate Download Skipped. Reason: Download already running");
  } else {
    _wantedEvent();
  }
}

void AppUpdateRecommended::Dispose() {
  // The routine is stopped first because it uses the view, which is given up next.
  Stop();
  if (_view) {
    std::exchange(_view, nullptr)->ClickedEvent -= {this, &AppUpdateRecommended::HandleClick};
  }
  _download = nullptr;
}

#pragma once

#include <functional>

#include "app/update/AppUpdateOperation.h"

class IApp;

/// Where a screen offers the player an update, and shows how far it is.
class IAppUpdateView {
 public:
  virtual void SetShown(bool isShown) = 0;
  virtual void ShowIdle() = 0;
  virtual void ShowReadyToInstall() = 0;
  virtual void ShowInProgress() = 0;
  /// From 0 to 1.
  virtual void SetValue(float progress) = 0;

  Event<> ClickedEvent;

 protected:
  ~IAppUpdateView() = default;
};

/// Offers an update that the player may take or leave. It is downloaded while the game goes on and installed
/// when the player says so.
class AppUpdateRecommended final : public AppUpdateOperation {
 public:
  /// `isRecommended` is what the server said at the login.
  AppUpdateRecommended(IApp& app, Ref<IAppUpdateView> view, std::function<bool()> isRecommended);

  void Dispose() override;

 protected:
  void OnMade() override { _view->ClickedEvent += {this, &AppUpdateRecommended::HandleClick}; }

 private:
  Task<> Work() override;
  /// False if it has failed or the player has ended it.
  Task<bool> Download();
  AppUpdateStatus GetStatus() const { return _download ? _download->Status : _info.Status; }
  void HandleClick();
  void ShowWindowAboutRecommendedAppUpdate();
  void HandleConfirmed();

  IApp& _app;
  Ref<IAppUpdateView> _view;
  std::function<bool()> _isRecommended;

  AppUpdateInfo _info;
  /// Under way or done; none after one that failed.
  Ref<AppUpdateRequest> _download;
  /// The player wants the next step: the download, then the installation.
  Event<> _wantedEvent;
};

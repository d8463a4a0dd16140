#pragma once

#include "app/update/IAppUpdates.h"
#include "engine/Task.h"

/// What the store says of updates, or why it says nothing.
struct AppUpdateCheck {
  static Task<AppUpdateCheck> Run();

  std::optional<AppUpdateInfo> Info;
  AppUpdateErrorCode ErrorCode = AppUpdateErrorCode::NoError;
};

/// Brings the client up to date in one of several ways. It keeps itself alive while it works.
class AppUpdateOperation : public Object {
 public:
  /// Once: throws until the operation is stopped, also after its work has ended.
  void Run();
  void Stop();

 protected:
  explicit AppUpdateOperation(const char* name) : _name(name) {}

  virtual Task<> Work() = 0;

 private:
  const char* const _name;
  bool _isRun = false;
  Ref<Routine> _routine;
};

namespace AppUpdateDialogs {

/// Sends the player to the store.
void ShowStore(std::string description);
void ShowInstallFailure(AppUpdateErrorCode error);

}  // namespace AppUpdateDialogs

/// Installs what was downloaded, and tells the player if that fails.
Task<> InstallAppUpdate();
Task<> AwaitAppUpdate(Ref<AppUpdateRequest> request);

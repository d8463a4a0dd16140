#pragma once

#include <optional>
#include <string>

#include "engine/Object.h"

// The members' names and values are those of the store's update service; players and logs see the names.

enum class AppUpdateStatus {
  Unknown,
  Pending,
  Downloading,
  Downloaded,
  Installing,
  Installed,
  Failed,
  Canceled
};

enum class UpdateAvailability {
  Unknown,
  UpdateNotAvailable,
  UpdateAvailable,
  DeveloperTriggeredUpdateInProgress
};

enum class AppUpdateErrorCode {
  NoError,
  NoErrorPartiallyAllowed,
  ErrorUnknown,
  ErrorApiNotAvailable,
  ErrorInvalidRequest,
  ErrorUpdateUnavailable,
  ErrorUpdateNotAllowed,
  ErrorDownloadNotPresent,
  ErrorUpdateInProgress,
  ErrorInternalError,
  ErrorUserCanceled,
  ErrorUpdateFailed,
  ErrorPlayStoreNotFound,
  ErrorAppNotOwned
};

/// Flexible: loaded while the game runs, installed later. Immediate: the store covers the game until it is
/// done.
enum class AppUpdateType { FLEXIBLE, IMMEDIATE };

struct AppUpdateInfo {
  /// There is an update, or one is on its way.
  bool IsAvailable() const;
  std::string ToString() const;

  UpdateAvailability Availability = UpdateAvailability::Unknown;
  AppUpdateStatus Status = AppUpdateStatus::Unknown;
  bool IsImmediateAllowed = false;
};

/// Something that the store was asked to do; it writes here how that goes.
class AppUpdateRequest final : public Object {
 public:
  bool IsDone = false;
  AppUpdateErrorCode Error = AppUpdateErrorCode::NoError;
  AppUpdateStatus Status = AppUpdateStatus::Unknown;
  float DownloadProgress = 0;  // 0 to 1
  /// The answer to `GetInfo`.
  std::optional<AppUpdateInfo> Info;
};

/// Updates of the client by its store, while it runs.
class IAppUpdates {
 public:
  virtual Ref<AppUpdateRequest> GetInfo() = 0;
  virtual Ref<AppUpdateRequest> Start(const AppUpdateInfo& info, AppUpdateType type) = 0;
  /// Installs what was downloaded.
  virtual Ref<AppUpdateRequest> Complete() = 0;

 protected:
  ~IAppUpdates() = default;
};

#pragma once

#include "app/update/AppUpdateOperation.h"

/// At the start of the client: installs an update that an earlier run has downloaded.
class AppUpdateInstall final : public AppUpdateOperation {
 public:
  AppUpdateInstall() : AppUpdateOperation("AppUpdateInstall") {}

 private:
  Task<> Work() override;
};

#pragma once

#include "app/update/AppUpdateOperation.h"

/// For a client that the server finds too old: has the store update it at once, or sends the player there.
class AppUpdateRequired final : public AppUpdateOperation {
 public:
  AppUpdateRequired() : AppUpdateOperation("AppUpdateRequired") {}

 private:
  Task<> Work() override;
};

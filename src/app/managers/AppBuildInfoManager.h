#pragma once

#include "framework/app/IBaseManager.h"

/// Tells which build of the client runs: the log, the player and the server.
class AppBuildInfoManager final : public Object, public IBaseManager {
 public:
  void Init() override;
  void Deinit() override { DeinitCompleteEvent(*this); }
  std::string Name() const override { return "AppBuildInfoManager"; }

  /// "1.2.3", or nothing if the build doesn't say.
  std::string GetVersion() const;
  /// What the player sees of it: "V: 1.2.3".
  std::string GetText() const;
};

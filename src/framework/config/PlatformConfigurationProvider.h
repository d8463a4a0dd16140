#pragma once

#include "framework/config/IPlatformConfigurationProvider.h"

/// Reads the configuration from "cfg.txt" in the data folder, if a developer has put one there, else from the
/// one that the client ships with. The running application has one; who needs the configuration earlier makes
/// another.
class PlatformConfigurationProvider final : public Object, public IPlatformConfigurationProvider {
 public:
  static constexpr const char* CFG_FILE_PATH = "cfg.txt";

  Task<> Run();
  /// Forgets the record and the boot data; the launch variables stay.
  void Dispose() override;

  const ConfigRecord& Config() const override { return _config; }
  const ::LaunchAppVars& LaunchAppVars() const override { return _launchAppVars; }
  Task<> UpdateLaunchAppVars() override { co_return; }
  void SetCurator(Ref<ICuratorDataProvider> curator) override;
  void SetAuthData(const std::string& cdnPath) override;
  Ref<ICuratorDataProvider> TryGetCurator() const override;

 private:
  ConfigRecord _config;
  ::LaunchAppVars _launchAppVars;
  Ref<ICuratorDataProvider> _curator;
};

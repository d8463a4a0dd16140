/*
 * Run fills the record and the launch variables from one of two sources; until then both hold
 * their defaults, so it has to finish before anyone relies on them. A login may later replace the
 * content server in the record. The boot data is only kept here for others and isn't touched by
 * Run.
 */
#include "framework/config/PlatformConfigurationProvider.h"

#include "engine/io/Assets.h"
#include "engine/io/Files.h"
#include "framework/config/CuratorData.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "framework/Debug.h"

Task<> PlatformConfigurationProvider::Run() {
  if (Files::Get().Exists(CFG_FILE_PATH)) {
    // A local file means local servers: none of the services around the game.
    ConfigRecord config;
    // Parsing goes into a local record, so a failed attempt leaves nothing half filled in the
    // member.
    if (FromJson(Files::Get().ReadNow(CFG_FILE_PATH).value_or(""), config)) {
      _config = std::move(config);
      _launchAppVars = {};
      co_return;
    }
    Debug::LogError("{0} can't be read: the built-in configuration takes its place", CFG_FILE_PATH);
  }
  const auto& asset = Assets::Get().Settings<ConfigurationDataAsset>(ResourcesConfigPaths::Configuration);
  _config = asset.Record;
  _launchAppVars = asset.LaunchAppVars;
}

void PlatformConfigurationProvider::Dispose() {
  _config = {};
  _curator = nullptr;
}

void PlatformConfigurationProvider::SetCurator(Ref<ICuratorDataProvider> curator) {
  _curator = std::move(curator);
}

void PlatformConfigurationProvider::SetAuthData(const std::string& cdnPath) {
  if (!cdnPath.empty()) {
    _config.CdnUri = cdnPath;
  }
}

Ref<ICuratorDataProvider> PlatformConfigurationProvider::TryGetCurator() const { return _curator; }

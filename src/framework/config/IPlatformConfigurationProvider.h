#pragma once

#include <string>

#include "engine/Task.h"
#include "framework/config/ConfigRecord.h"

class ICuratorDataProvider;

/// The client's configuration. Whoever wants the game server asks the boot data first:
/// `if (auto curator = provider.TryGetCurator()) ... else provider.Config().EndpointUri`.
class IPlatformConfigurationProvider {
 public:
  virtual ~IPlatformConfigurationProvider() = default;

  virtual const ConfigRecord& Config() const = 0;
  virtual const ::LaunchAppVars& LaunchAppVars() const = 0;
  /// For platforms that are told their launch variables from outside.
  virtual Task<> UpdateLaunchAppVars() = 0;
  virtual void SetCurator(Ref<ICuratorDataProvider> curator) = 0;
  /// After each login, with the content server that the answer names; an empty one changes nothing.
  virtual void SetAuthData(const std::string& cdnPath) = 0;
  /// None if no boot data applies.
  virtual Ref<ICuratorDataProvider> TryGetCurator() const = 0;
};

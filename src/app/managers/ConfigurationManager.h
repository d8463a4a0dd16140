#pragma once

#include "engine/Task.h"
#include "framework/app/IBaseManager.h"
#include "framework/config/IPlatformConfigurationProvider.h"

class CuratorDataProvider;
class IApp;
class PlatformConfigurationProvider;
struct Uri;

/// Gives the client its configuration and finds its game server. In this order: one that the link names by
/// which the client was opened, the boot service's, the configured one.
class ConfigurationManager final : public Object, public IBaseManager {
 public:
  explicit ConfigurationManager(IApp& application);
  ~ConfigurationManager() override;

  void Init() override;
  void Deinit() override;
  std::string Name() const override { return "ConfigurationManager"; }

  /// Whether the configuration has been read. The boot data come later.
  bool IsRead() const { return _isRead; }
  /// There from `Init` on; the boot data when the manager is ready.
  IPlatformConfigurationProvider& Provider() const;

 private:
  Task<> Load();
  Ref<CuratorDataProvider> FindCurator() const;
  void HandleCuratorCompleteEvent(ICuratorDataProvider& curator);
  void HandleForAnalyticCuratorCompleteEvent(ICuratorDataProvider& curator);

  IApp& _application;
  Ref<PlatformConfigurationProvider> _provider;
  Ref<Routine> _loading;
  bool _isRead = false;
};

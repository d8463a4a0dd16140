#pragma once

#include <vector>

#include "analytics/IAnalyticsService.h"
#include "app/analytics/AnalyticsManager.h"

/// Names a player by his id, and the device where nobody is known yet.
class DeviceIDProvider final : public IDeviceIDProvider {
 public:
  std::string GetDeviceId(const std::string& userId) const override;
};

/// Starts the services and attaches to each the listeners that it wants to hear.
class AnalyticsServiceProvider final : public Object, public IAnalyticsServiceProvider {
 public:
  AnalyticsServiceProvider(std::string userId, std::string serverName)
      : _userId(std::move(userId)), _serverName(std::move(serverName)) {}

  void SetupListeners(IAnalyticsListenerProvider& listeners) override;
  void Dispose() override;

 private:
  const std::string _userId;
  const std::string _serverName;
  const DeviceIDProvider _deviceIDProvider;
  std::vector<Ref<IAnalyticsService>> _services;
};

#pragma once

#include "analytics/IAnalyticsApi.h"
#include "engine/Object.h"

/// Names the device to the services.
class IDeviceIDProvider {
 public:
  virtual std::string GetDeviceId(const std::string& userId) const = 0;

 protected:
  ~IDeviceIDProvider() = default;
};

/// Where records end. Disposing its object ends it.
class IAnalyticsService : public IAnalyticsApi {
 public:
  /// Once, before any listener reaches it.
  virtual void Init(const std::string& userId, const std::string& serverName,
                    const IDeviceIDProvider& deviceIDProvider) = 0;

 protected:
  ~IAnalyticsService() = default;
};

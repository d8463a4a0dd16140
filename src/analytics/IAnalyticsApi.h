#pragma once

#include "framework/EventProperties.h"

/// What a listener tells an analytics service. Each service does what it has a use for.
class IAnalyticsApi {
 public:
  virtual void SetUserPropertyOnce(std::string_view property, const EventProperty& value) = 0;
  virtual void SetUserProperty(std::string_view property, const EventProperty& value) = 0;
  /// To a number.
  virtual void AddUserProperty(std::string_view property, const EventProperty& value) = 0;
  virtual void LogEvent(std::string_view eventTheme, std::string_view eventName,
                        const EventProperties& properties) = 0;
  virtual void LogRevenue(std::string_view productId, int32_t quantity, double price,
                          const EventProperties& properties) = 0;

 protected:
  ~IAnalyticsApi() = default;
};

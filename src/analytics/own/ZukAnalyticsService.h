#pragma once

#include "analytics/IAnalyticsService.h"

/// Hands the listeners' events to the game's own analytics, with the server's time.
class ZukAnalyticsService final : public Object, public IAnalyticsService {
 public:
  void Init(const std::string&, const std::string&, const IDeviceIDProvider&) override {}
  void SetUserPropertyOnce(std::string_view property, const EventProperty& value) override {
    SetUserProperty(property, value);
  }
  void SetUserProperty(std::string_view property, const EventProperty& value) override;
  void LogEvent(std::string_view eventTheme, std::string_view eventName,
                const EventProperties& properties) override;
  // It has no use for these.
  void AddUserProperty(std::string_view, const EventProperty&) override {}
  void LogRevenue(std::string_view, int32_t, double, const EventProperties&) override {}

 private:
  int64_t GetEventTime();

  /// The client has been told how far the device's clock is off.
  bool _globalTimeIsActual = false;
};

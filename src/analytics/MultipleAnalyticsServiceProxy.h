#pragma once

#include <vector>

#include "analytics/IAnalyticsService.h"

/// Tells several services the same, in the order in which they were added. One that fails is logged; the
/// others hear it all the same.
class MultipleAnalyticsServiceProxy final : public IAnalyticsApi {
 public:
  /// A service that is there already is told once.
  void Add(Ref<IAnalyticsService> service);
  void Remove(const Ref<IAnalyticsService>& service);
  void Clear() { _services.clear(); }

  void SetUserPropertyOnce(std::string_view property, const EventProperty& value) override;
  void SetUserProperty(std::string_view property, const EventProperty& value) override;
  void AddUserProperty(std::string_view property, const EventProperty& value) override;
  void LogEvent(std::string_view eventTheme, std::string_view eventName,
                const EventProperties& properties) override;
  void LogRevenue(std::string_view productId, int32_t quantity, double price,
                  const EventProperties& properties) override;

 private:
  template <class Call>
  void TellAll(const Call& call) const;

  std::vector<Ref<IAnalyticsService>> _services;
};

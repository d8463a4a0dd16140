// The services that want to know which advertisement pays. They take texts only, and few events.

#include "analytics/AnalyticsParts.h"
#include "app/platform/OutsideServices.h"
#include "framework/PropertyText.h"

namespace {

// Builds a new set under the same names and leaves the given one alone, as other services may read
// it too.
EventProperties TextsOf(const EventProperties& properties) {
  EventProperties texts;
  for (const auto& [name, value] : properties) {
    texts.Set(name, PropertyText(value));
  }
  return texts;
}

// For properties an event can't do without: a missing one throws `std::invalid_argument` instead
// of giving a default. The result refers to the value inside `properties` and mustn't outlive
// them.
const EventProperty& Get(const EventProperties& properties, std::string_view name) {
  const EventProperty* value = properties.Find(name);
  return value ? *value : throw std::invalid_argument("There is no " + std::string(name));
}

/// Users have no properties there.
class TrackerAnalyticsService : public Object, public IAnalyticsService {
 public:
  void Init(const std::string&, const std::string&, const IDeviceIDProvider&) override {}
  void SetUserPropertyOnce(std::string_view, const EventProperty&) override {}
  void SetUserProperty(std::string_view, const EventProperty&) override {}
  void AddUserProperty(std::string_view, const EventProperty&) override {}
};

// Sends each event it is given. The theme is dropped, so equal names from two themes can't be told
// apart there.
class AppsFlyerAnalyticsService final : public TrackerAnalyticsService {
 public:
  void LogEvent(std::string_view, std::string_view eventName, const EventProperties& properties) override {
    OutsideServices::Get().AppsFlyer->SendEvent(eventName, TextsOf(properties));
  }
  // Product, quantity and price aren't read from the arguments; they arrive only if `properties`
  // hold them too.
  void LogRevenue(std::string_view, int32_t, double, const EventProperties& properties) override {
    OutsideServices::Get().AppsFlyer->SendEvent("af_purchase", TextsOf(properties));
  }
};

// Lets three events through, each by its own call of the tracker, and ignores the rest.
class MyTrackerAnalyticsService final : public TrackerAnalyticsService {
 public:
  void LogEvent(std::string_view, std::string_view eventName, const EventProperties& properties) override {
    IMyTracker& tracker = *OutsideServices::Get().MyTracker;
    if (eventName == "login") {
      // The id is given twice, as an argument of its own and among the texts. An event without it
      // throws before anything is sent.
      tracker.TrackLoginEvent(PropertyText(Get(properties, "game_user_id")), TextsOf(properties));
    } else if (eventName == "registration") {
      tracker.TrackRegistrationEvent(PropertyText(Get(properties, "game_user_id")), TextsOf(properties));
    } else if (eventName == "level_changed") {
      // The level is the one value passed as a number; among the texts it appears once more as
      // text.
      tracker.TrackLevelEvent(PropertyNumber<int32_t>(Get(properties, "level")), TextsOf(properties));
    }
  }
  void LogRevenue(std::string_view, int32_t, double, const EventProperties& properties) override {
    OutsideServices::Get().MyTracker->TrackEvent("Revenue", TextsOf(properties));
  }
};

// `&&` stops at the first false, so the second service is added only if adding the first gave
// true.
const bool ARE_KNOWN = AnalyticsParts::AddService<AppsFlyerAnalyticsService>("AppsFlyerAnalyticsService") &&
                       AnalyticsParts::AddService<MyTrackerAnalyticsService>("MyTrackerAnalyticsService");

}  // namespace

/*
 * Passes what a listener tells on to the services in the list. The methods of the API only wrap
 * their arguments in a lambda, which TellAll runs on one service at a time.
 */
#include "analytics/MultipleAnalyticsServiceProxy.h"

#include "engine/Log.h"

void MultipleAnalyticsServiceProxy::Add(Ref<IAnalyticsService> service) {
  // A second Add of the same service changes nothing: it keeps its first place in the order.
  if (std::ranges::find(_services, service) == _services.end()) {
    _services.push_back(std::move(service));
  }
}

void MultipleAnalyticsServiceProxy::Remove(const Ref<IAnalyticsService>& service) {
  // Removing a service that isn't in the list does nothing.
  std::erase(_services, service);
}

// A template may stay out of the header here, since only the methods below call it.
template <class Call>
void MultipleAnalyticsServiceProxy::TellAll(const Call& call) const {
  // This walks the list itself, not a copy, so a service mustn't add or remove one while it is
  // being told.
  for (const auto& service : _services) {
    // The guard sits inside the loop, so that a failure ends one service's call and not the round.
    Guarded([&] { call(*service); });
  }
}

void MultipleAnalyticsServiceProxy::SetUserPropertyOnce(std::string_view property,
                                                        const EventProperty& value) {
  TellAll([&](IAnalyticsService& service) { service.SetUserPropertyOnce(property, value); });
}

void MultipleAnalyticsServiceProxy::SetUserProperty(std::string_view property, const EventProperty& value) {
  TellAll([&](IAnalyticsService& service) { service.SetUserProperty(property, value); });
}

void MultipleAnalyticsServiceProxy::AddUserProperty(std::string_view property, const EventProperty& value) {
  TellAll([&](IAnalyticsService& service) { service.AddUserProperty(property, value); });
}

void MultipleAnalyticsServiceProxy::LogEvent(std::string_view eventTheme, std::string_view eventName,
                                             const EventProperties& properties) {
  TellAll([&](IAnalyticsService& service) { service.LogEvent(eventTheme, eventName, properties); });
}

void MultipleAnalyticsServiceProxy::LogRevenue(std::string_view productId, int32_t quantity, double price,
                                               const EventProperties& properties) {
  TellAll([&](IAnalyticsService& service) { service.LogRevenue(productId, quantity, price, properties); });
}

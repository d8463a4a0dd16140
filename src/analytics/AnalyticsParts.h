#pragma once

#include <functional>
#include <map>
#include <string>

#include "analytics/AbstractAnalyticsListener.h"

/// The listeners and services that analytics can start, by name. Each makes itself known in its own source:
///
///     const bool IS_KNOWN = AnalyticsParts::AddListener<GiftsAnalyticsListener>("GiftsAnalyticsListener");
///
/// `AnalyticsServiceProvider` knows which listener reaches which service, and leaves out what isn't there.
struct AnalyticsParts {
  std::map<std::string, std::function<Ref<AbstractAnalyticsListener>(IAnalyticsListenerProvider&)>> Listeners;
  std::map<std::string, std::function<Ref<IAnalyticsService>()>> Services;

  static AnalyticsParts& Get();

  template <class T>
  static bool AddListener(std::string name) {
    return Get()
        .Listeners
        .try_emplace(std::move(name),
                     [](IAnalyticsListenerProvider& provider) -> Ref<AbstractAnalyticsListener> {
                       return provider.GetAnalyticsListener<T>();
                     })
        .second;
  }
  template <class T>
  static bool AddService(std::string name) {
    return Get()
        .Services.try_emplace(std::move(name), []() -> Ref<IAnalyticsService> { return Make<T>(); })
        .second;
  }
};

/*
 * Starts the analytics services if a maker for them is registered, and keeps one listener per
 * class. Init makes the provider and hands it this object, through which it can ask GetListener
 * for the listeners that it needs. Deinit disposes of the provider first and then of the
 * listeners.
 */
#include "app/analytics/AnalyticsManager.h"

#include <algorithm>

#include "app/AppParts.h"
#include "app/managers/ConfigurationManager.h"
#include "app/managers/EventBusManager.h"
#include "engine/device/Device.h"
#include "framework/app/IApp.h"
#include "framework/config/CuratorData.h"
#include "framework/EventBus.h"

void AnalyticsManager::Init() {
  if (const auto& make = AppParts::Get().AnalyticsServiceProvider) {
    _analyticsServiceProvider = make(Device::Get().Id(), GetServerName());
    _analyticsServiceProvider->SetupListeners(*this);
  }
  InitCompleteEvent(*this);
}

std::string AnalyticsManager::GetServerName() const {
  const auto curator = _application.Get<ConfigurationManager>()->Provider().TryGetCurator();
  return curator && curator->Data() ? curator->Data()->Server : std::string();
}

Ref<IAnalyticsListener> AnalyticsManager::GetListener(std::type_index type,
                                                      const std::function<Ref<IAnalyticsListener>()>& make) {
  const auto found =
      std::ranges::find(_analyticsListeners, type, &decltype(_analyticsListeners)::value_type::first);
  if (found != _analyticsListeners.end()) {
    return found->second;
  }
  const auto listener = make();
  // The bus comes first, since Init subscribes to it. The listener is kept only once both calls
  // have returned.
  listener->SetEventBus(_application.Get<EventBusManager>()->EventBus());
  listener->Init();
  _analyticsListeners.emplace_back(type, listener);
  return listener;
}

void AnalyticsManager::Deinit() {
  if (_analyticsServiceProvider) {
    // Each member is emptied before its objects are disposed, so a second Deinit finds nothing
    // left and only raises the event.
    std::exchange(_analyticsServiceProvider, nullptr).CountedObject()->Dispose();
  }
  for (const auto& [type, listener] : std::exchange(_analyticsListeners, {})) {
    listener.CountedObject()->Dispose();
  }
  DeinitCompleteEvent(*this);
}

namespace {
const bool IS_KNOWN = AppParts::AddManager<AnalyticsManager>(
    "AnalyticsManager", [](IApp& app) { return Make<AnalyticsManager>(app); });
}

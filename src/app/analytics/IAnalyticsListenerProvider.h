#pragma once

#include <functional>
#include <typeindex>

#include "engine/Object.h"

class EventBus;

/// Turns events of the bus into calls of analytics services.
class IAnalyticsListener {
 public:
  virtual void SetEventBus(Ref<EventBus> eventBus) = 0;
  /// Subscribes it; `Dispose` of its object ends that.
  virtual void Init() = 0;

 protected:
  ~IAnalyticsListener() = default;
};

/// Gives out the one listener of each class, made, with its bus and subscribed:
/// `provider.GetAnalyticsListener<ShopAnalyticsListener>()->AddService(service)`.
class IAnalyticsListenerProvider {
 public:
  template <class T>
  Ref<T> GetAnalyticsListener() {
    return As<T>(GetListener(typeid(T), [] { return Ref<IAnalyticsListener>(Make<T>()); }));
  }

 protected:
  ~IAnalyticsListenerProvider() = default;
  virtual Ref<IAnalyticsListener> GetListener(std::type_index type,
                                              const std::function<Ref<IAnalyticsListener>()>& make) = 0;
};

#pragma once

#include "analytics/MultipleAnalyticsServiceProxy.h"
#include "app/analytics/IAnalyticsListenerProvider.h"
#include "engine/Log.h"
#include "engine/Subscriptions.h"
#include "framework/bus/AbstractEventBusScope.h"
#include "framework/EventBus.h"

namespace protocol {
class ResourceSet;
namespace consts {
enum Resources : int;
}
}  // namespace protocol

/// Turns the bus's events of one area into records of the services that are attached to it. Most listeners
/// are a table, which `Init` writes down row by row:
///
///     void GiftsAnalyticsListener::Init() {
///       On(Bus().GiftsScope, &GiftsScope::GiftSendEvent, "gift_send",
///          [](const auto& args, EventProperties& properties) { properties.Set("gift_id", args.GiftId); });
///     }
///
/// and which `tests/analytics/ListenerTable.h` plays. `AnalyticsParts::AddListener` makes a listener known.
/// A fault in a row costs its own record and is logged.
class AbstractAnalyticsListener : public Object, public IAnalyticsListener {
 public:
  void SetEventBus(Ref<EventBus> eventBus) final { _eventBus = std::move(eventBus); }
  virtual void AddService(Ref<IAnalyticsService> service) { _analyticsProxy.Add(std::move(service)); }
  virtual void RemoveService(const Ref<IAnalyticsService>& service) { _analyticsProxy.Remove(service); }
  /// Ends its subscriptions and forgets its services.
  void Dispose() override;

 protected:
  /// The word that all its records carry: "gifts".
  virtual std::string_view Theme() const = 0;

  EventBus& Bus() const { return *_eventBus; }
  IAnalyticsApi& AnalyticsServiceProxy() { return _analyticsProxy; }
  void LogEvent(std::string_view name, const EventProperties& properties = {}) {
    _analyticsProxy.LogEvent(Theme(), name, properties);
  }

  /// A row: the event, the record's name, and what fills its properties from the event's arguments.
  template <class Scope, class Args, class Fill>
  void On(const Ref<Scope>& scope, BusEvent<Args> Scope::*event, std::string name, Fill fill) {
    On(scope, event, [this, name = std::move(name), fill = std::move(fill)](const Args& args) {
      EventProperties properties;
      fill(args, properties);
      LogEvent(name, properties);
    });
  }
  /// A record without properties.
  template <class Scope, class Args>
  void On(const Ref<Scope>& scope, BusEvent<Args> Scope::*event, const char* name) {
    On(scope, event, [this, name = std::string(name)] { LogEvent(name); });
  }
  /// An event that takes more than a row: `On(Bus().UserScope, &UserScope::LevelUpEvent,
  /// [this](const auto& args) { ... })`. The handler may do without the arguments.
  template <class Scope, class Args, class Handler>
  void On(const Ref<Scope>& scope, BusEvent<Args> Scope::*event, Handler handler) {
    // The event keeps the listener, like every subscriber, until it is disposed.
    const Ref<AbstractAnalyticsListener> self(this);
    if constexpr (std::is_void_v<Args>) {
      _subscriptions.Listen(scope, event, [self, handler = std::move(handler)] { Guarded(handler); });
    } else {
      _subscriptions.Listen(scope, event, [self, handler = std::move(handler)](const Args& args) {
        Guarded([&] {
          if constexpr (std::is_invocable_v<const Handler&>) {
            handler();
          } else {
            handler(args);
          }
        });
      });
    }
  }

  /// Now, in UTC: "2024-03-05T14:07:09".
  static std::string GetDateString();
  /// Now, in seconds since 1970.
  static int64_t GetTs();
  /// "crystals", "diamonds" ...
  static std::string GetResourceAnalyticsName(protocol::consts::Resources resource);
  /// The amounts above 0, as "price_crystals" and so on for the prefix "price_".
  static void AppendResourceSetToProperties(EventProperties& properties, const protocol::ResourceSet& price,
                                            std::string_view prefix);

 private:
  MultipleAnalyticsServiceProxy _analyticsProxy;
  Ref<EventBus> _eventBus;
  Subscriptions _subscriptions;
};

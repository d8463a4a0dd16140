#pragma once

#include <gtest/gtest.h>

#include "analytics/AbstractAnalyticsListener.h"
#include "engine/testing/TestEngine.h"

/// What a service was told: {"gifts/gift_send", {{"gift_id", 7u}}} for a record, and for the other calls
/// {"SetUserProperty", {{"nick", "Lumi"}}} or {"LogRevenue 1023 1 4.99", {...}}.
struct AnalyticsCall {
  std::string what;
  EventProperties properties;

  bool operator==(const AnalyticsCall&) const = default;
};
/// Each value with its kind, since 7 isn't 7u.
void PrintTo(const AnalyticsCall& call, std::ostream* out);

/// Keeps what it is told.
class RecordingService final : public Object, public IAnalyticsService {
 public:
  void Init(const std::string&, const std::string&, const IDeviceIDProvider&) override {}
  void SetUserPropertyOnce(std::string_view property, const EventProperty& value) override;
  void SetUserProperty(std::string_view property, const EventProperty& value) override;
  void AddUserProperty(std::string_view property, const EventProperty& value) override;
  void LogEvent(std::string_view eventTheme, std::string_view eventName,
                const EventProperties& properties) override;
  void LogRevenue(std::string_view productId, int32_t quantity, double price,
                  const EventProperties& properties) override;

  std::vector<AnalyticsCall> calls;
};

/// Something that happens in the game, and what the listener makes of it.
struct ListenerRow {
  ListenerRow(std::function<void(EventBus&)> event, std::string what, EventProperties properties = {})
      : raise(std::move(event)), calls{{std::move(what), std::move(properties)}} {}
  /// For an event with several calls, or none.
  ListenerRow(std::function<void(EventBus&)> event, std::vector<AnalyticsCall> expected)
      : raise(std::move(event)), calls(std::move(expected)) {}

  std::function<void(EventBus&)> raise;
  std::vector<AnalyticsCall> calls;
};

/// `Raise(&EventBus::GiftsScope, &GiftsScope::GiftSendEvent, [](auto& args) { args.GiftId = 7; })`
template <class Scope, class Args, class Fill>
std::function<void(EventBus&)> Raise(const Ref<Scope> EventBus::*scope, BusEvent<Args> Scope::*event,
                                     Fill fill) {
  return [=](EventBus& bus) { ((*(bus.*scope)).*event).Publish(fill); };
}
template <class Scope, class Args>
std::function<void(EventBus&)> Raise(const Ref<Scope> EventBus::*scope, BusEvent<Args> Scope::*event) {
  return [=](EventBus& bus) { ((*(bus.*scope)).*event).Publish(); };
}

/// Raises the rows' events one after the other and compares what the listener's services hear: names, kinds
/// and order. Afterwards the disposed listener must be silent.
///
///     TEST(GiftsAnalyticsListener, TellsOfGifts) {
///       PlayTable(Make<GiftsAnalyticsListener>(),
///                 {{Raise(&EventBus::GiftsScope, &GiftsScope::GiftSendEvent,
///                         [](auto& args) { args.GiftId = 7; }),
///                   "gifts/gift_send",
///                   {{"gift_id", 7u}}}});
///     }
///
/// A `TestEngine` in the test gives the time that some properties tell.
void PlayTable(const Ref<AbstractAnalyticsListener>& listener, const std::vector<ListenerRow>& rows);

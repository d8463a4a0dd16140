/*
 * Tests what analytics listeners have in common: turning bus events into records, naming amounts
 * of resources, and passing calls on to several services. SampleListener registers small handlers
 * and goes through PlayTable like a real listener. The proxy is tested directly, with one service
 * that throws next to one that records.
 */
#include <gmock/gmock.h>

#include "analytics/AnalyticsParts.h"
#include "framework/bus/ClansScope.h"
#include "framework/bus/GiftsScope.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "tests/analytics/ListenerTable.h"

namespace {

/// One row of each kind.
class SampleListener final : public AbstractAnalyticsListener {
 public:
  // Covers a record with properties, a record without, and a handler that calls the service
  // itself. GiftSendEvent is registered twice, and the test expects the calls in the order of
  // registration.
  void Init() override {
    On(Bus().GiftsScope, &GiftsScope::GiftSendEvent, "gift_send",
       [](const auto& args, EventProperties& properties) {
         // Gift 13 makes the first handler fail before it sets a property. The second handler must
         // still report the same gift.
         if (args.GiftId == 13) {
           throw std::runtime_error("unlucky");
         }
         properties.Set("gift_id", args.GiftId);
         properties.Set("date", GetDateString());
         properties.Set("ts", GetTs());
       });
    On(Bus().ClansScope, &ClansScope::TakeGolemOutEvent, "golem_out");
    // Goes straight to the proxy, so neither the theme nor an event name appears in the call.
    On(Bus().GiftsScope, &GiftsScope::GiftSendEvent,
       [this](const auto& args) { AnalyticsServiceProxy().AddUserProperty("gifts", args.GiftId); });
  }

  using AbstractAnalyticsListener::AppendResourceSetToProperties;
  using AbstractAnalyticsListener::GetResourceAnalyticsName;

 private:
  // Becomes the part before the slash, as in sample/gift_send.
  std::string_view Theme() const override { return "sample"; }
};

std::function<void(EventBus&)> Gift(uint32_t id) {
  return Raise(&EventBus::GiftsScope, &GiftsScope::GiftSendEvent, [=](auto& args) { args.GiftId = id; });
}

TEST(AbstractAnalyticsListener, TurnsEventsIntoRecords) {
  // Supplies the fixed time: the date 2026-01-02T03:04:05, read as UTC, is 1767323045 seconds. It
  // also keeps the log that is searched for the fault below.
  TestEngine engine;
  PlayTable(Make<SampleListener>(),
            {{Gift(7),
              {{"sample/gift_send",
                {{"gift_id", 7u}, {"date", "2026-01-02T03:04:05"}, {"ts", int64_t{1767323045}}}},
               {"AddUserProperty", {{"gifts", 7u}}}}},
             {Raise(&EventBus::ClansScope, &ClansScope::TakeGolemOutEvent), "sample/golem_out"},
             // A fault costs its own record only.
             {Gift(13), "AddUserProperty", {{"gifts", 13u}}}});
  EXPECT_THAT(engine.log.at(0).text, testing::HasSubstr("unlucky"));
}

TEST(AbstractAnalyticsListener, NamesAmounts) {
  protocol::ResourceSet price;
  price.set_money_game(150);
  price.set_energy(-2);
  price.set_new_resource(1);
  EventProperties properties;
  SampleListener::AppendResourceSetToProperties(properties, price, "price_");
  // The energy of -2 is left out, and the whole amounts arrive as doubles under the prefix and the
  // analytics name: money_game 150 becomes price_crystals 150.0.
  EXPECT_EQ(properties, (EventProperties{{"price_crystals", 150.0}, {"price_onyxes", 1.0}}));
  EXPECT_EQ(SampleListener::GetResourceAnalyticsName(protocol::consts::MONEY_REAL), "diamonds");
  EXPECT_EQ(SampleListener::GetResourceAnalyticsName(protocol::consts::Resources(6)), "unknown_resource");
}

/// Fails at each record.
class BrokenService final : public Object, public IAnalyticsService {
 public:
  void Init(const std::string&, const std::string&, const IDeviceIDProvider&) override {}
  void SetUserPropertyOnce(std::string_view, const EventProperty&) override {}
  void SetUserProperty(std::string_view, const EventProperty&) override {}
  void AddUserProperty(std::string_view, const EventProperty&) override {}
  void LogEvent(std::string_view, std::string_view, const EventProperties&) override {
    throw std::runtime_error("disk full");
  }
  void LogRevenue(std::string_view, int32_t, double, const EventProperties&) override {}
};

TEST(MultipleAnalyticsServiceProxy, TellsEachServiceOnceAndOutlivesTheirFaults) {
  TestEngine engine;
  MultipleAnalyticsServiceProxy proxy;
  const auto service = Make<RecordingService>();
  // The failing service comes first, so the recorder hears the event only if the proxy goes on
  // after the exception.
  proxy.Add(Make<BrokenService>());
  proxy.Add(service);
  proxy.Add(service);
  proxy.LogEvent("a", "b", {});
  EXPECT_EQ(service->calls.size(), 1u);
  // One Remove undoes both Adds: the count stays at 1 after the second event.
  proxy.Remove(service);
  proxy.LogEvent("a", "c", {});
  EXPECT_EQ(service->calls.size(), 1u);
}

}  // namespace

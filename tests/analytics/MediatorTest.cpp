#include <gmock/gmock.h>

#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsServiceProvider.h"
#include "analytics/mediator/AnalyticsEventMediator.h"
#include "analytics/own/ZukAnalytics.h"
#include "analytics/own/ZukAnalyticsService.h"
#include "tests/analytics/ListenerTable.h"

namespace {

/// Gives out one of each, as the application does.
class Listeners final : public IAnalyticsListenerProvider {
 public:
  explicit Listeners(Ref<EventBus> bus) : _bus(std::move(bus)) {}
  ~Listeners() { _listener.CountedObject()->Dispose(); }

 private:
  Ref<IAnalyticsListener> GetListener(std::type_index,
                                      const std::function<Ref<IAnalyticsListener>()>& make) override {
    _listener = make();
    _listener->SetEventBus(_bus);
    _listener->Init();
    return _listener;
  }

  const Ref<EventBus> _bus;
  Ref<IAnalyticsListener> _listener;
};

class MediatorTest : public testing::Test {
 protected:
  MediatorTest() {
    AnalyticsParts::Get().Listeners.at("AnalyticsEventMediatorListener")(_listeners)->AddService(service);
  }

  /// What the mediator's listener makes of the derived event.
  static AnalyticsCall Derived(std::string name, std::string theme, EventProperties properties) {
    return {"analytics_event_mediator/" + name,
            {{"event_theme", std::move(theme)},
             {"properties", std::make_shared<const EventProperties>(std::move(properties))}}};
  }

  TestEngine test;
  const Ref<EventBus> bus = Make<EventBus>();
  const Ref<RecordingService> service = Make<RecordingService>();
  const Ref<AnalyticsEventMediator> mediator = Make<AnalyticsEventMediator>();

 private:
  Listeners _listeners{bus};
};

/// Derived properties lie inside, where equal ones are other objects.
std::vector<std::string> TextOf(const std::vector<AnalyticsCall>& calls) {
  std::vector<std::string> texts;
  for (const auto& call : calls) {
    texts.push_back(testing::PrintToString(call));
  }
  return texts;
}

TEST_F(MediatorTest, MeasuresTheLoading) {
  mediator->LogEvent("app", "game_loading_complete", {});
  mediator->LogEvent("auth", "login_error", {});
  mediator->LogEvent("app", "game_loading", {{"percent", 0.25f}});
  test.clock.now += 1'000'000;
  mediator->LogEvent("auth", "login_error", {{"error_code", 3}, {"error_message", "banned"}});
  mediator->LogEvent("auth", "login_error", {});
  test.clock.now += 235'500;
  mediator->LogEvent("app", "game_loading", {{"percent", 0.5f}});
  mediator->LogEvent("app", "game_loading_complete", {});
  mediator->LogEvent("app", "game_loading_complete", {});
  const auto failed = [](int code, const char* description) {
    return Derived("game_loading", "auth",
                   {{"percent", 0.25f},
                    {"step_time", int64_t{1000}},
                    {"result", "fail"},
                    {"error_code", code},
                    {"short_desc", description},
                    {"pack_id", "auth"}});
  };
  EXPECT_EQ(TextOf(service->calls),
            TextOf({failed(3, "banned"), failed(-1, "unknown"),
                    Derived("game_loading", "app", {{"step_time", int64_t{1236}}, {"result", "complete"}})}));
}

TEST_F(MediatorTest, KnowsWhoPlays) {
  const ZukAnalyticsData& data = ZukAnalytics::Instance().DataTemplate();
  mediator->Init("device", "", DeviceIDProvider());
  mediator->SetUserProperty("nick", "Lumi");
  EXPECT_FALSE(data.IsTempUser);
  mediator->SetUserProperty("level", 12u);
  mediator->LogEvent("auth", "login", {{"game_user_id", "42"}});
  EXPECT_EQ(data.DeviceId, "device");
  EXPECT_EQ(data.UserLevel, 12);
  EXPECT_EQ(data.UserId, 42);
  EXPECT_TRUE(data.IsTempUser);  // without any account
  EXPECT_THROW(mediator->SetUserProperty("level", "high"), std::invalid_argument);
}

TEST_F(MediatorTest, OwnRecordsCarryWhatWasDerived) {
  const auto own = Make<ZukAnalyticsService>();
  const auto inner = std::make_shared<const EventProperties>(EventProperties{{"a", 1}});
  own->LogEvent("x", "nested", {{"event_theme", "app"}, {"properties", inner}});
  own->LogEvent("x", "plain", {{"properties", inner}});
  own->SetUserProperty("game_user_id", "42");
  test.engine.QuittingEvent();
  const std::string text = StoredLog(Files::Get().PathOf("zuk_analytics.log")).Read();
  EXPECT_THAT(
      text,
      testing::ContainsRegex(
          R"(^\{"day":"2026-01-02","user_id":42,.*"nested","event_ts":1767323045000,.*:04:05",.*"params":\{"a":1\}\})"));
  EXPECT_THAT(text, testing::HasSubstr(R"("params":{"properties":{"a":1}}})"));
}

}  // namespace

/*
 * Feeds the same calls to three outside services and compares the lines they leave in one file.
 * The services are made by name and run one after another, so their lines keep the loop's order.
 * As the file is compared whole, it also shows which calls a service passes over.
 */
#include <gmock/gmock.h>

#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsServiceProvider.h"
#include "engine/io/WholeFile.h"
#include "tests/analytics/ListenerTable.h"

namespace {

/// What each service makes of the same calls.
TEST(OutsideServices, HearWhatTheyHaveAUseFor) {
  TestEngine engine;
  const EventProperties level{
      {"level", 12u}, {"uri", "https://a.b/?token=abc"}, {"is_new", true}, {"none", {}}};
  for (const char* name :
       {"AmplitudeAnalyticsService", "AppsFlyerAnalyticsService", "MyTrackerAnalyticsService"}) {
    const auto service = AnalyticsParts::Get().Services.at(name)();
    service->Init("device", "", DeviceIDProvider());
    service->LogEvent("user", "level_changed", level);
    service->LogEvent("auth", "login", {{"game_user_id", "42"}});
    // Of the three, AppsFlyer alone passes on what the mediator derives.
    service->LogEvent("analytics_event_mediator", "game_loading", {});
    service->LogRevenue("1023", 1, 4.99, {{"sku", "1023"}});
    service->SetUserProperty("exp", 150u);
    service->AddUserProperty("usd", 4.5f);
    // A bool can't be added up: it leaves no line and logs the error checked at the end.
    service->AddUserProperty("usd", true);
  }
  const auto file = engine.folder.path / "outside.log";
  // Waits for the last line, since MyTracker alone writes Revenue with a capital letter. Until
  // something is written there may be no file to read.
  engine.RunUntil([&] { return WholeFile::Read(file).value_or("").find("Revenue") != std::string::npos; });
  EXPECT_EQ(WholeFile::Read(file),
            R"(amplitude set once {"zuk_device_id":"device"}
amplitude [user] level_changed {"level":12,"uri":"https://a.b/?token=***","is_new":true,"none":null}
amplitude [auth] login {"game_user_id":"42"}
amplitude revenue 1x 1023 4.99 {"sku":"1023"}
amplitude set {"exp":150}
amplitude add {"usd":4.5}
appsflyer level_changed {"level":"12","uri":"https://a.b/?token=***","is_new":"True","none":""}
appsflyer login {"game_user_id":"42"}
appsflyer game_loading {}
appsflyer af_purchase {"sku":"1023"}
mytracker level 12 {"level":"12","uri":"https://a.b/?token=***","is_new":"True","none":""}
mytracker login of 42 {"game_user_id":"42"}
mytracker Revenue {"sku":"1023"}
)");
  ASSERT_EQ(engine.log.size(), 2u);
  EXPECT_THAT(engine.log[1].text, testing::HasSubstr("Try add unknown type of property: usd value : True"));
}

}  // namespace

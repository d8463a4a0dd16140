/*
 * Drives the analytics mediator with raw events and checks what it derives from them. Most tests
 * log by theme and name on the mediator; its listener hands the derived event to a recording
 * service, whose calls are then compared. Clock, log and input belong to a TestEngine, so the
 * times in the expectations are exact. The fixture has joined bus, listener and service before a
 * test body runs. Other tests address the touch collector, the own records and the debug listener
 * directly.
 */
#include <gmock/gmock.h>

#include "analytics/AnalyticsServiceProvider.h"
#include "analytics/mediator/AnalyticsEventMediator.h"
#include "analytics/own/ZukAnalytics.h"
#include "analytics/own/ZukAnalyticsService.h"
#include "framework/bus/BankScope.h"
#include "protocol/ModServices.pb.h"
#include "tests/analytics/ListenedGame.h"

namespace {

class MediatorTest : public testing::Test {
 protected:
  // The listener gets its bus before Init and its service last. The destructor's body disposes of
  // it while the members it works with still exist.
  MediatorTest() {
    listener->SetEventBus(bus);
    Ref<IAnalyticsListener>(listener)->Init();
    listener->AddService(service);
  }
  ~MediatorTest() override { listener->Dispose(); }

  /// What the mediator's listener makes of the derived event.
  static AnalyticsCall Derived(std::string name, std::string theme, EventProperties properties) {
    // Theme and properties of the derived event travel inside, as two values of an event whose
    // outer theme is analytics_event_mediator.
    return {"analytics_event_mediator/" + name,
            {{"event_theme", std::move(theme)},
             {"properties", std::make_shared<const EventProperties>(std::move(properties))}}};
  }

  // Declared first, so the engine is there before bus, service and mediator are made, and outlives
  // them.
  TestEngine test;
  const Ref<EventBus> bus = Make<EventBus>();
  const Ref<RecordingService> service = Make<RecordingService>();
  const Ref<AnalyticsEventMediator> mediator = Make<AnalyticsEventMediator>();
  const Ref<AbstractAnalyticsListener> listener = KnownListener("AnalyticsEventMediatorListener");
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
  // Without a game_loading before them, neither the completion nor the error derives anything.
  mediator->LogEvent("app", "game_loading_complete", {});
  mediator->LogEvent("auth", "login_error", {});
  mediator->LogEvent("app", "game_loading", {{"percent", 0.25f}});
  // The clock counts microseconds and step_time milliseconds, so 1,000,000 becomes 1000. Both
  // errors report 1000 and the percent of 0.25: a failure neither ends the loading nor restarts
  // its time.
  test.clock.now += 1'000'000;
  mediator->LogEvent("auth", "login_error", {{"error_code", 3}, {"error_message", "banned"}});
  mediator->LogEvent("auth", "login_error", {});
  test.clock.now += 235'500;
  // Doesn't restart the measurement: the completion reports the 1,235,500 microseconds since the
  // first game_loading, rounded to 1236 ms. It also ends the loading, so the repeated completion
  // derives nothing.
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
  // A reference to the live template, through which the later changes are seen.
  const ZukAnalyticsData& data = ZukAnalytics::Instance().DataTemplate();
  mediator->Init("device", "", DeviceIDProvider());
  mediator->SetUserProperty("nick", "Lumi");
  EXPECT_FALSE(data.IsTempUser);
  mediator->SetUserProperty("level", 12u);
  // The id arrives as text and is kept as the number 42.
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
  // With an event_theme beside them, the inner properties become the params themselves. The plain
  // event has no such theme and keeps them one level deeper, under the name properties.
  own->LogEvent("x", "nested", {{"event_theme", "app"}, {"properties", inner}});
  own->LogEvent("x", "plain", {{"properties", inner}});
  // The user becomes known after both events, yet the first record carries user_id 42, because
  // records still held are corrected afterwards.
  own->SetUserProperty("game_user_id", "42");
  test.engine.QuittingEvent();
  const std::string text = StoredLog(Files::Get().PathOf("zuk_analytics.log")).Read();
  // 1767323045000 is 2026-01-02 03:04:05 UTC in milliseconds. The pattern leaves the hour of the
  // readable time open.
  EXPECT_THAT(
      text,
      testing::ContainsRegex(
          R"(^\{"day":"2026-01-02","user_id":42,.*"nested","event_ts":1767323045000,.*:04:05",.*"params":\{"a":1\}\})"));
  EXPECT_THAT(text, testing::HasSubstr(R"("params":{"properties":{"a":1}}})"));
}

/// The first session of somebody who has two fingers.
TEST_F(MediatorTest, MeasuresEachStepOfTheFirstSession) {
  const auto tell = [&](const char* theme, const char* name, EventProperties properties = {}) {
    mediator->LogEvent(theme, name, properties);
  };
  const EventProperties stage{{"stage", "first_battle"}, {"step", 2}};
  tell("tutorial_details", "step_finish", stage);  // was never begun
  // The fight begins before the step does, yet the step still reports it.
  tell("combat", "combat_started");
  tell("tutorial_details", "step_start", stage);
  test.Advance(0.5);
  // Positions are shares of a 1280 by 720 screen, so this is 0.5000_0.2500. A press keeps its own
  // time, here 500, while a move or a release gets that of the frame that notices it: 1016 for the
  // move made at 1000.
  Input::Get().Press({640, 180});
  test.Advance(0.25);
  // The second finger gets number 2. It is never lifted, so the end of the step closes its tap at
  // 1500.
  Input::Get().Press({0, 0}, 7);
  Input::Get().Move({645, 180});  // rests
  test.Advance(0.25);
  Input::Get().Move({1280, 180});
  test.Advance(0.25);
  Input::Get().Release();
  test.Advance(0.125);
  // Still recorded, from 1375 to 1391, under number 1, which the earlier release has set free.
  Input::Get().Press({640, 360});  // no frame sees this one
  Input::Get().Release();
  test.Advance(0.125);
  tell("tutorial_details", "use_spell", {{"id", 7u}});
  tell("tutorial_details", "use_elixir", {{"id", 101u}});
  tell("tutorial_details", "use_elixir", {{"id", 101u}});
  // Combos are counted, not their stones: two Red ones of three stones give red 2. The Cross that
  // isn't the player's leaves no trace.
  for (const char* stones : {"Red", "Skull", "Red"}) {
    tell("tutorial_details", "combat_combo",
         {{"is_player_step", true}, {"stone_type", stones}, {"num_stones", 3}});
  }
  tell("tutorial_details", "combat_combo",
       {{"is_player_step", false}, {"stone_type", "Cross"}, {"num_stones", 3}});
  tell("combat", "combat_finished", {{"is_win", true}});
  // The first result stands, so win stays true.
  tell("combat", "combat_finished", {{"is_win", false}});
  tell("tutorial_details", "step_finish", stage);

  const auto step = [](EventProperties properties) {
    return Derived("tutorial_step_new", "tutorial_details", std::move(properties));
  };
  // The start gives the event of type 0 and the finish that of type 1; the finish before any start
  // gave none.
  ASSERT_EQ(service->calls.size(), 2u);
  EXPECT_EQ(
      TextOf(service->calls),
      TextOf({step({{"type", 0}, {"step_id", 2}, {"tutorial_id", "first_battle"}}),
              step({{"type", 1},
                    {"step_id", 2},
                    {"tutorial_id", "first_battle"},
                    {"step_time", int64_t{1500}},
                    {"tap_info",
                     R"([{"id":1,"p":["b:0.5000_0.2500:500","m:1.0000_0.2500:1016","e:1.0000_0.2500:1266"]},)"
                     R"({"id":1,"p":["b:0.5000_0.5000:1375","e:0.5000_0.5000:1391"]},)"
                     R"({"id":2,"p":["b:0.0000_0.0000:750","e:0.0000_0.0000:1500"]}])"},
                    {"combat", R"({"elixir":"101_101","spell":"7","win":true,"red":2,"skull":1})"}})}));
}

TEST(TouchCollector, RecordsTenFingers) {
  TestEngine test;
  const auto touches = Make<TouchCollector>();
  // Eleven fingers share ten numbers, so finger 10 gets none and the first error is logged.
  for (int32_t finger = 0; finger < 11; ++finger) {
    Input::Get().Press({0, 0}, finger);
    touches->Update();
  }
  // Finger 2 held number 3, which finger 20 takes over. Its tap began third but ended first, and
  // it opens the list.
  Input::Get().Release(2);
  touches->Update();  // which gives its number to the next one, not to the eleventh
  Input::Get().Press({1280, 720}, 20);
  touches->Update();
  Input::Get().Release(10);
  touches->Update();
  EXPECT_THAT(
      touches->StopCollect(),
      testing::AllOf(testing::StartsWith(R"([{"id":3,"p":["b:0.0000_0.0000:0",)"),
                     testing::EndsWith(R"({"id":3,"p":["b:1.0000_1.0000:0","e:1.0000_1.0000:0"]}])")));
  ASSERT_EQ(test.log.size(), 2u);
  EXPECT_THAT(test.log[0].text, testing::HasSubstr("Can't received index for tap."));
  EXPECT_THAT(test.log[1].text, testing::HasSubstr("Tap with touchId 10 wasn't began."));
}

TEST_F(MediatorTest, AStepThatNeverEndsGivesWayToTheNext) {
  const auto tell = [&](const char* name, const char* stage) {
    mediator->LogEvent("tutorial_details", name, {{"stage", stage}, {"step", 1}});
  };
  tell("step_start", "start_game");
  // Beginning a step while another is open logs an error, but the new step begins all the same.
  tell("step_start", "user_profile_basic");
  mediator->LogEvent("auth", "registration_request",
                     {{"apr_id", 3u}});  // without tables nobody knows the look
  tell("step_finish", "user_profile_basic");
  EXPECT_EQ(service->calls.size(), 3u);
  std::vector<std::string> errors;
  for (const auto& entry : test.log) {
    // Keeps what follows the last closing bracket and one space, so a logged line has to have such
    // a prefix.
    errors.push_back(entry.text.substr(entry.text.rfind(']') + 2));
  }
  EXPECT_THAT(errors, testing::ElementsAre("Tutorial step wasn't finished correctly.",
                                           "Can't receive cult and gender of the new player.",
                                           "Hasn't additional data for the user_profile_basic stage."));
}

TEST_F(MediatorTest, TheProfileStepTellsWhoThePlayerWantsToBe) {
  // Has to exist before the request, which looks up apr 3 in these tables and finds cult 2 and
  // MALE, told as m.
  ListenedGame given("aprs { apr_id: 3 gender: MALE cult_id: 2 }");
  const EventProperties stage{{"stage", "user_profile_basic"}, {"step", 1}};
  mediator->LogEvent("tutorial_details", "step_start", stage);
  mediator->LogEvent("auth", "registration_request", {{"apr_id", 3u}});
  // The message told is neither the last code nor the number of errors: 102, 6 and 1 lead to 2.
  for (const int32_t error : {102, 6, 1}) {
    mediator->LogEvent("auth", "registration_error", {{"error_code", error}});
  }
  mediator->LogEvent("tutorial_details", "step_finish", stage);
  EXPECT_THAT(TextOf(service->calls).back(),
              testing::HasSubstr(R"(data: {cult: 2, gender: "m", message: 2})"));
}

TEST(DebugAnalyticsListener, TellsOfBonusesThatTheTablesLack) {
  TestEngine engine;
  ListenedGame given("payment_bonuses { pay_bonus_id: 9 }");
  const auto bonus = [&](uint32_t id) {
    return Raise(
        &EventBus::BankScope, &BankScope::PaymentBonusReceivedEvent, [id, game = given.game](auto& args) {
          args.Game = game;
          args.Ans = Read<protocol::services::ProtoGetPaymentBonusAns>("pay_bonus_id: " + std::to_string(id));
        });
  };
  // The tables know bonus 9, so its row expects no call. Bonus 5 is missing there and gives the
  // debug event, whose ids_list names 9 as well.
  PlayTable(KnownListener("DebugAnalyticsListener"),
            {{bonus(9), std::vector<AnalyticsCall>()},
             {bonus(5), "debug/task_107447", {{"task_id", "107447"}, {"ids_list", "9,5"}}}});
}

}  // namespace

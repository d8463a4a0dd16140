/*
 * Raises events on the bus and compares the calls that the application, login and platform
 * listeners make with tables of expected ones. A row pairs an action on the bus with no call, one
 * named call with its properties, or a list of calls in order. Rows may build on earlier ones of
 * the same table, as the repeated exceptions do, so their order matters. The fixture starts the
 * application with a stored sign-in, and tests change the device, the configuration or the current
 * token before raising an event.
 */
#include <gmock/gmock.h>

#include "app/App.h"
#include "app/boot/CuratorDataProvider.h"
#include "app/managers/AppBuildInfoManager.h"
#include "app/managers/ConfigurationManager.h"
#include "app/platform/AppHolder.h"
#include "app/signin/PlatformSigninManager.h"
#include "data/login/AuthData.h"
#include "engine/draw/Surface.h"
#include "engine/io/Compression.h"
#include "engine/io/Preferences.h"
#include "engine/MainThread.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/AuthScope.h"
#include "framework/bus/PlatformSpecificScope.h"
#include "framework/JWT.h"
#include "net/SrvCommand.h"
#include "protocol/ModAuth2.pb.h"
#include "tests/analytics/ListenedGame.h"
#include "tests/app/OwnParts.h"

using protocol::auth2::LoginCmd;
using protocol::auth2::RegisterCmd;

namespace {

const std::vector<AnalyticsCall> NOTHING;

struct ApplicationListeners : testing::Test {
  ApplicationListeners() {
    // The boot configuration, the holder and the sign-in manager are registered before Init,
    // because Init starts the application with what is registered by then.
    ConfigureWithoutBootService();
    AppParts::Get().AppHolder = [](IApp&) { return Make<AppHolder>(); };
    AppParts::AddManager<PlatformSigninManager>("PlatformSigninManager",
                                                [](IApp& app) { return Make<PlatformSigninManager>(app); });
    // Stored before Init, so it is there when the managers start. Provider 111 and user "me" are
    // also those of the record in the login error test, whose token rows work on the current
    // provider's record.
    Preferences::Get().SetText("QuickAuth", R"({"ProviderId":111,"UserId":"me","Token":"secret"})");
    app.Init({}, {});
  }

  // Members are built in this order and destroyed in reverse, so `parts` exists before the test
  // engine and outlives it. `app` only refers to the shared instance and does not own it.
  OwnParts parts;
  TestEngine test;
  App& app = App::Instance();
};

TEST_F(ApplicationListeners, TellHowTheApplicationStarts) {
  // The largest texture size depends on the machine, so the expected value is asked from a surface
  // instead of being written down.
  const Surface surface(Surface::Kind::OFFSCREEN, 64, 64);
  // Must be set before AppInitEvent is raised, whose row expects the language by its English name,
  // "Russian".
  test.device.language = "ru-RU";
  const auto scope = &EventBus::AppScope;
  // The listener derives the percentage from index and total: 12 of 13 gives 12.0F / 13, about
  // 0.92, and 0 of 13 gives 0.0F. It is a fraction of one, not of a hundred.
  const auto loads = [](int32_t index) {
    return [=](auto& args) {
      args.Name = "TokensManager";
      args.Index = index;
      args.Total = 13;
    };
  };
  const auto completes = [=](EventBus& bus) {
    (bus.*scope)->AppInitCompleteEvent.Publish();
    // Behind what others tell of it.
    (bus.*scope)->GameInitCompleteEvent.Publish();
    // The application's completion is published first but expected second, since its telling is
    // posted and waits until here. Without this call the row would see only the game's completion.
    MainThread::RunPosted();
  };
  // Raises the same event as the first row, but after the configuration has got a server. The
  // first row expects no call because there is no server to tell yet.
  const auto moves = [&](EventBus& bus) {
    app.Get<ConfigurationManager>()->Provider().SetCurator(
        Make<CuratorDataProvider>(CuratorData{.Server = "s2"}));
    (bus.*scope)->ServerIdChangedEvent.Publish();
  };
  PlayTable(
      KnownListener("AppAnalyticsListener"),
      {{Raise(scope, &AppScope::ServerIdChangedEvent), NOTHING},
       {moves, "SetUserProperty", {{"server", "s2"}}},
       {Raise(scope, &AppScope::AppInitEvent),
        {{"SetUserProperty", {{"system_lang", "Russian"}}},
         {"SetUserProperty", {{"system_max_texture_size", surface.MaxTextureSize()}}},
         {"SetUserProperty", {{"system_graphic_device_type", "OpenGLES2"}}},
         {"app/init", {}}}},
       {completes, {{"app/game_loading_complete", {}}, {"app/app_loading_complete", {}}}},
       {Raise(scope, &AppScope::AppLoadingEvent, loads(12)),
        "app/app_loading",
        {{"state", "TokensManager"}, {"current_index", 12}, {"total_count", 13}, {"percent", 12.0F / 13}}},
       {Raise(scope, &AppScope::GameLoadingEvent, loads(0)),
        "app/game_loading",
        {{"state", "TokensManager"}, {"current_index", 0}, {"total_count", 13}, {"percent", 0.0F}}}});
  // The table compares the size with a value from the same kind of query, so a zero on both sides
  // would pass there. This lower bound catches that.
  EXPECT_GE(surface.MaxTextureSize(), 2048);
}

TEST_F(ApplicationListeners, TellHowWellTheApplicationRuns) {
  const auto scope = &EventBus::AppScope;
  // Builds an answer whose module and command vary while the latency stays 87, so that rows differ
  // only in the name of the property.
  const auto answers = [=](int16_t module, int16_t command) {
    return Raise(scope, &AppScope::AnswerFromServerReceivedEvent, [=](auto& args) {
      args.Command = Make<SrvCommand>(module, command, nullptr);
      args.Command->Latency = 87;
    });
  };
  // Properties are variants, so the type counts as well as the number: int64_t{87} does not equal
  // an int of 87.
  const auto latency = [](const char* name) {
    return std::vector<AnalyticsCall>{{"SetUserProperty", {{name, int64_t{87}}}}};
  };
  // The condition contains a token on purpose. The expected message keeps the text around it and
  // replaces only the value, giving "token=***".
  const auto fails = Raise(scope, &AppScope::UnhandledExceptionEvent, [](auto& args) {
    args.Condition = "refused: token=abc";
    args.Stacktrace = "Login";
  });
  const AnalyticsCall failed{"app/unhandled_exception",
                             {{"internet_reachability", EnumProperty{"LOCAL", 2}},
                              {"message", "refused: token=***"},
                              {"stacktrace", "Login"}}};
  // Module and command choose the name together: (3, 2) has one, while (3, 1) has none and stays
  // silent. The frame rate 59.7 is cut to 59, not rounded to 60. The same exception is told three
  // times and then no more, so all four of its rows must stay in one table.
  PlayTable(
      KnownListener("AppAnalyticsListener"),
      {{answers(2, 1), latency("ping")},
       {answers(42, 1), latency("latency_login")},
       {answers(3, 2), latency("latency_isle")},
       {answers(24, 5), latency("latency_dismantle")},
       {answers(3, 1), NOTHING},
       {Raise(scope, &AppScope::AverageFpsCalculatedEvent, [](auto& args) { args.FPS = 59.7F; }),
        "SetUserProperty",
        {{"fps", 59}}},
       {Raise(scope, &AppScope::LatencyMonitorEvent, [](auto& args) { args.StartTestAvgLatency = 812.5; }),
        "app/latency_monitor",
        {{"start_test_avg_latency", 812.5}}},
       {fails, {failed}},
       {fails, {failed}},
       {fails, {failed}},
       {fails, NOTHING}});
}

/// Whoever has logged in.
class Login final : public Object, public IAuthDataProvider {
 public:
  // Inside the class this method hides the type of the same name, hence the leading `::`.
  Ref<::AuthData> AuthData() const override { return data; }

  Ref<::AuthData> data = Make<::AuthData>();
};

TEST_F(ApplicationListeners, TellWhoLogsIn) {
  const auto record = Make<SigninRecord>(SigninFields{.ProviderId = 14, .UserId = "me", .Token = "secret"});
  const auto player = Make<Login>();
  player->data->UserId = 7;
  // The e-mail and the session ID are filled in although none of the expected calls below carries
  // them, so that telling them would show up as a difference.
  player->data->Email = "me@mail.example";
  player->data->SessionId = "secret";
  player->data->SigninRecord = record;
  const auto tester = Make<Login>();
  tester->data->UserId = 8;
  tester->data->UserFlags = protocol::auth2::IS_TESTER;
  // This user ID is an e-mail address, which is expected as "***", whereas the plain "me" of
  // provider 14 is told as it is.
  tester->data->SigninRecord =
      Make<SigninRecord>(SigninFields{.ProviderId = 100, .UserId = "me@mail.example"});

  const auto scope = &EventBus::AuthScope;
  // The reference is captured by copy, because the inner function runs after the outer one has
  // returned.
  const auto comes = [](const auto& login) { return [=](auto& args) { args.Provider = login; }; };
  const auto signsIn = [=](auto& args) { args.SigninRecord = record; };
  // The provider ID is a value under "ref_" in the user property, but part of the name in the
  // events, as in "ref_14". Registration adds the properties that are set once, and its timestamp
  // and date text name the same moment in UTC. A sync start without a record tells no properties
  // at all.
  PlayTable(KnownListener("AuthAnalyticsListener"),
            {{Raise(scope, &AuthScope::LoginEvent, comes(player)),
              {{"SetUserProperty", {{"ref_", 14}}},
               {"SetUserProperty", {{"game_user_id", "7"}}},
               {"auth/login", {{"game_user_id", "7"}, {"ref_14", "me"}}}}},
             {Raise(scope, &AuthScope::RegistrationEvent, comes(tester)),
              {{"SetUserPropertyOnce", {{"registation_ts", int64_t{1767323045}}}},
               {"SetUserPropertyOnce", {{"registation_date", "2026-01-02T03:04:05"}}},
               {"SetUserProperty", {{"ref_", 100}}},
               {"SetUserProperty", {{"game_user_id", "8"}}},
               {"SetUserPropertyOnce", {{"is_tester", true}}},
               {"auth/registration", {{"game_user_id", "8"}, {"ref_100", "***"}}}}},
             {Raise(scope, &AuthScope::UserIdChangedEvent, comes(player)),
              "SetUserProperty",
              {{"game_user_id", "7"}}},
             {Raise(scope, &AuthScope::SyncAccountProcessStartEvent, signsIn),
              "auth/sync_account_process_start",
              {{"ref_14", "me"}}},
             {Raise(scope, &AuthScope::SyncAccountProcessStartEvent), "auth/sync_account_process_start"},
             {Raise(scope, &AuthScope::SyncAccountProcessCompleteEvent,
                    [](auto& args) {
                      // Told as the number 7 here, where the login events tell the text "7".
                      args.UserId = 7;
                      args.UserLevel = 12;
                    }),
              "auth/sync_account_process_complete",
              {{"game_user_id", uint64_t{7}}, {"level", uint64_t{12}}}}});
}

TEST_F(ApplicationListeners, TellWhyNobodyLogsIn) {
  const auto record = Make<SigninRecord>(SigninFields{.ProviderId = 111, .UserId = "me", .Token = "secret"});
  // Event and result are generic because login and registration errors have code types of their
  // own. The cast to the field's type also admits numbers without a name, such as 77.
  const auto fails = [=](auto event, auto result) {
    return Raise(&EventBus::AuthScope, event, [=](auto& args) {
      args.ErrorCode = static_cast<decltype(args.ErrorCode)>(result);
      args.SigninRecord = record;
    });
  };
  // Shaped like a JWT: header, payload and signature, parted by dots. Its `exp` of 1767323000 lies
  // 45 seconds before 1767323045, the time the registration test expects, so it counts as expired.
  const std::string token =
      ToBase64("{}") + "." + ToBase64(R"({"iat":1767320000,"exp":1767323000})") + ".signature";
  const auto expires = [=, this](const std::string& with) {
    return [=, this](EventBus& bus) {
      // The token is changed in the current provider's record, not in `record`, whose token stays
      // the same in each row. It has to be in place before the event is raised, as the token
      // properties are worked out from it.
      app.Get<PlatformSigninManager>()->CurrentProvider().SigninRecord()->Token = with;
      fails(&AuthScope::LoginErrorEvent, LoginCmd::TOKEN_EXPIRED)(bus);
    };
  };
  // Test mode and an unknown user are not told as errors, and an old client has an event of its
  // own. Messages are the result's name in lower case without underscores, or the bare number
  // where no name exists, as with 77. When the token cannot be parsed, "token_is_expired" holds
  // the text "parse_failed" instead of a boolean.
  PlayTable(KnownListener("AuthAnalyticsListener"),
            {{fails(&AuthScope::LoginErrorEvent, LoginCmd::TEST_MODE), NOTHING},
             {fails(&AuthScope::LoginErrorEvent, LoginCmd::USER_NOT_FOUND), NOTHING},
             {fails(&AuthScope::LoginErrorEvent, LoginCmd::OLD_CLIENT),
              "auth/old_client_login_error",
              {{"ref_111", "me"}, {"client_version", app.Get<AppBuildInfoManager>()->GetVersion()}}},
             {fails(&AuthScope::LoginErrorEvent, LoginCmd::GOTO_ANOTHER_CASTLE),
              "auth/login_error",
              {{"ref_111", "me"}, {"error_code", 6}, {"error_message", "gotoanothercastle"}}},
             {expires(token),
              "auth/login_error",
              {{"ref_111", "me"},
               {"error_code", 4},
               {"error_message", "tokenexpired"},
               {"token_is_expired", true},
               {"token_info", JWT::TryParse(token)->ToString()}}},
             {expires("secret"),
              "auth/login_error",
              {{"ref_111", "me"},
               {"error_code", 4},
               {"error_message", "tokenexpired"},
               {"token_is_expired", "parse_failed"},
               {"token_info", "parse_failed"}}},
             {fails(&AuthScope::RegistrationErrorEvent, RegisterCmd::USER_ALREADY_EXISTS),
              "auth/registration_error",
              {{"error_code", 101}, {"error_message", "useralreadyexists"}, {"ref_111", "me"}}},
             {fails(&AuthScope::RegistrationErrorEvent, 77),
              "auth/registration_error",
              {{"error_code", 77}, {"error_message", "77"}, {"ref_111", "me"}}}});
}

TEST_F(ApplicationListeners, TellWhomSomebodyWantsToBe) {
  const auto asks = Raise(&EventBus::AuthScope, &AuthScope::RegistrationRequestEvent, [](auto& args) {
    args.Nick = "Lumi";
    args.AprId = 21;
  });
  const auto asksInGame = [=](EventBus& bus) {
    // Lives only while the event is raised. Its table gives apr_id 21 the gender 2, which adds
    // "gender_id"; the row without a game can't look it up and leaves the property out.
    const ListenedGame game("aprs { apr_id: 21 gender: 2 }");
    asks(bus);
  };
  PlayTable(
      KnownListener("AuthAnalyticsListener"),
      {{asks, "auth/registration_request", {{"nick", "Lumi"}, {"apr_id", 21u}}},
       {asksInGame, "auth/registration_request", {{"nick", "Lumi"}, {"apr_id", 21u}, {"gender_id", 2}}}});
}

TEST_F(ApplicationListeners, TellWhereThePlayerComesFrom) {
  const auto scope = &EventBus::PlatformSpecificScope;
  using Scope = PlatformSpecificScope;
  const auto comes = [](auto& args) {
    args.AfProperties = {
        {"af_status", "Non-organic"}, {"af_token", "abc"}, {"af_raw_answer", R"({"token":"abc"})"}};
  };
  // A property named as a token is masked whole. Inside the raw JSON text only the token's value
  // goes, together with its quotes, so the result is no longer valid JSON.
  const EventProperties known{
      {"af_status", "Non-organic"}, {"af_token", "***"}, {"af_raw_answer", R"({"token":***})"}};
  // Each property is first expected as a user property of its own, in the order of `known`, and
  // then all of them in the event: 3 + 1 = 4 calls.
  const auto calls = [&](const char* name) {
    std::vector<AnalyticsCall> expected;
    for (const auto& entry : known) {
      expected.push_back({"SetUserProperty", {entry}});
    }
    expected.push_back({name, known});
    return expected;
  };
  PlayTable(KnownListener("PlatformSpecificAnalyticsListener"),
            {{Raise(scope, &Scope::GDPRAgreedEvent), "misc/gdpr_agreed"},
             {Raise(scope, &Scope::OnAppsFlyerAppOpenAttributionEvent, comes),
              calls("misc/af_app_open_attribution")},
             {Raise(scope, &Scope::OnAppsFlyerConversionDataSuccessEvent, comes),
              calls("misc/af_conversion_data_success")},
             {Raise(scope, &Scope::OnAppsFlyerConversionDataFailEvent,
                    [](auto& args) { args.ErrorText = "no line"; }),
              "misc/af_conversion_data_fail",
              {{"error_text", "no line"}}}});
}

}  // namespace

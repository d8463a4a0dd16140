/*
 * Reports the start of the application and the game, their loading steps, unhandled exceptions and
 * a few measures of speed. Init subscribes to the application scope. Things that happen become
 * events, while values of which the latest counts, such as frame rate, server and latencies,
 * become user properties through AnalyticsServiceProxy. The only state is the count of reported
 * exceptions, which limits how many are sent.
 */
#include "analytics/AnalyticsParts.h"
#include "analytics/AnalyticsUserPropertyNames.h"
#include "app/managers/ConfigurationManager.h"
#include "engine/device/Device.h"
#include "engine/draw/Surface.h"
#include "engine/MainThread.h"
#include "framework/app/IApp.h"
#include "framework/bus/AppScope.h"
#include "framework/config/CuratorData.h"
#include "framework/locale/Culture.h"
#include "framework/log/Secrets.h"
#include "net/SrvCommand.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModAuth2.pb.h"
#include "protocol/ModCraft.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModWorld.pb.h"

namespace {

/// How the application and the game start, and how well they run.
class AppAnalyticsListener final : public AbstractAnalyticsListener {
 public:
  void Init() override;

 private:
  // The limit holds for the life of the listener, as nothing sets the counter back.
  static constexpr int MaxUnhandledExceptionsNum = 3;

  std::string_view Theme() const override { return "app"; }

  void SetSystemUserProperties();
  void HandleInitComplete();
  void HandleServerId(const BaseEventBusEventArgs& args);
  void HandleException(const AppScope::UnhandledExceptionEventArgs& args);
  void HandleAnswer(const SrvCommand& command);

  int _unhandledExceptionCounter = 0;
};

/// How long the server takes for these is told.
const struct {
  int module;
  int command;
  // The user property that takes the latency. A new row in this table is enough to have another
  // command measured.
  const char* property;
} LOGGED_LATENCIES[] = {
    {protocol::consts::MAIN, protocol::main::PING, "ping"},
    {protocol::consts::AUTH2, protocol::auth2::LOGIN, "latency_login"},
    {protocol::consts::WORLD, protocol::world::GET_USER_ISLE_INFO, "latency_isle"},
    {protocol::consts::CRAFT, protocol::craft::DISMANTLE_ARTIFACT, "latency_dismantle"},
};

// Serves both the application's and the game's loading. The "percent" is a fraction: index 1 of 4
// gives 0.25. Without the casts to float, dividing whole numbers would give 0 there.
void FillLoading(const AppScope::LoadingEventArgs& args, EventProperties& properties) {
  properties = {{"state", args.Name},
                {"current_index", args.Index},
                {"total_count", args.Total},
                {"percent", static_cast<float>(args.Index) / static_cast<float>(args.Total)}};
}

// Takes its text by value, because MaskSecrets changes it in place and the event's arguments are
// const.
std::string WithoutSecrets(std::string text) {
  MaskSecrets(text, 0);
  return text;
}

void AppAnalyticsListener::Init() {
  const auto& scope = Bus().AppScope;
  // The system's properties are set before "init" is logged, so that the services know them when
  // this first event arrives.
  On(scope, &AppScope::AppInitEvent, [this] {
    SetSystemUserProperties();
    LogEvent("init");
  });
  On(scope, &AppScope::AppInitCompleteEvent, [this] { HandleInitComplete(); });
  On(scope, &AppScope::ServerIdChangedEvent, [this](const auto& args) { HandleServerId(args); });
  On(scope, &AppScope::GameInitCompleteEvent, "game_loading_complete");
  On(scope, &AppScope::UnhandledExceptionEvent, [this](const auto& args) { HandleException(args); });
  On(scope, &AppScope::AverageFpsCalculatedEvent, [this](const auto& args) {
    // The cast drops a fraction instead of rounding: 59.9 is told as 59.
    AnalyticsServiceProxy().SetUserProperty("fps", static_cast<int32_t>(args.FPS));
  });
  On(scope, &AppScope::AnswerFromServerReceivedEvent,
     [this](const auto& args) { HandleAnswer(*args.Command); });
  On(scope, &AppScope::AppLoadingEvent, "app_loading", FillLoading);
  On(scope, &AppScope::GameLoadingEvent, "game_loading", FillLoading);
  On(scope, &AppScope::LatencyMonitorEvent, "latency_monitor",
     [](const auto& args, EventProperties& properties) {
       // The latency is optional. Without it the event is still logged, but the property is left
       // out.
       if (args.StartTestAvgLatency) {
         properties.Set("start_test_avg_latency", *args.StartTestAvgLatency);
       }
     });
}

// Runs on AppInitEvent. The language is told in any case; the two graphics properties need a
// surface to ask and stay unset without one.
void AppAnalyticsListener::SetSystemUserProperties() {
  const CultureInfo culture = Make<BaseCultureProvider>(SystemLanguage::Unknown)->GetCulture();
  // Without its region a culture's name is that of the language.
  AnalyticsServiceProxy().SetUserProperty(AnalyticsUserPropertyNames::SYSTEM_LANG,
                                          CultureInfo(culture.TwoLetterName()).EnglishName());
  if (Surface::IsThere()) {
    AnalyticsServiceProxy().SetUserProperty(AnalyticsUserPropertyNames::SYSTEM_MAX_TEXTURE_SIZE,
                                            Surface::Get().MaxTextureSize());
    AnalyticsServiceProxy().SetUserProperty(AnalyticsUserPropertyNames::SYSTEM_GRAPHIC_DEVICE_TYPE,
                                            Surface::GRAPHICS_INTERFACE);
  }
}

// The record is posted, not logged at once. The Ref in the lambda keeps the listener alive until
// the main thread gets to it, which a bare pointer wouldn't.
void AppAnalyticsListener::HandleInitComplete() {
  // Behind whatever others tell of the same event.
  MainThread::Post([self = Ref<AppAnalyticsListener>(this)] { self->LogEvent("app_loading_complete"); });
}

void AppAnalyticsListener::HandleServerId(const BaseEventBusEventArgs& args) {
  const auto curator = args.App->Get<ConfigurationManager>()->Provider().TryGetCurator();
  // The curator or its data may be absent. The "server" property then keeps whatever value it had.
  if (curator && curator->Data()) {
    AnalyticsServiceProxy().SetUserProperty("server", curator->Data()->Server);
  }
}

void AppAnalyticsListener::HandleException(const AppScope::UnhandledExceptionEventArgs& args) {
  // Three exceptions are reported and the fourth is dropped. This also ends a chain in which
  // reporting one exception causes another.
  if (_unhandledExceptionCounter == MaxUnhandledExceptionsNum) {
    return;
  }
  // First, since a service that fails at it brings the next one.
  ++_unhandledExceptionCounter;
  // Both texts pass through WithoutSecrets, since a message or a stack trace can quote whatever
  // the program was handling.
  LogEvent("unhandled_exception",
           {{"internet_reachability", EnumProperty::Of(Device::Get().InternetReachability())},
            {"message", WithoutSecrets(args.Condition)},
            {"stacktrace", WithoutSecrets(args.Stacktrace)}});
}

// Looks the command up by module and number together, because a command's number alone needn't be
// unique among modules. An answer to PING of MAIN sets "ping"; a command that isn't in the table
// is ignored.
void AppAnalyticsListener::HandleAnswer(const SrvCommand& command) {
  const auto logged = std::ranges::find_if(LOGGED_LATENCIES, [&](const auto& row) {
    return row.module == command.ServiceId && row.command == command.CommandId;
  });
  if (logged != std::end(LOGGED_LATENCIES)) {
    AnalyticsServiceProxy().SetUserProperty(logged->property, command.Latency);
  }
}

// Setting this constant registers the listener before anything in the program asks for it by name.
const bool IS_KNOWN = AnalyticsParts::AddListener<AppAnalyticsListener>("AppAnalyticsListener");

}  // namespace

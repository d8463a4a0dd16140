/*
 * Holds back the outside services until the player has agreed to the privacy terms, then starts
 * them and passes their news to the event bus. `Init` either finds the stored consent or shows a
 * dialog; both ways lead to `CompleteInitOnGDPRAgreed`, which announces the application, follows
 * the user's id and starts `InitSdks`. The manager is ready only at the end of that routine.
 * Attribution answers arrive as JSON and are published as properties for analytics.
 */
#include "app/platform/PlatformEnvironmentManager.h"

#include <nlohmann/json.hpp>

#include "app/AppParts.h"
#include "app/managers/ConfigurationManager.h"
#include "app/managers/EventBusManager.h"
#include "app/platform/OutsideServices.h"
#include "engine/io/Assets.h"
#include "engine/io/Preferences.h"
#include "engine/Log.h"
#include "framework/app/IApp.h"
#include "framework/bus/AppScope.h"
#include "framework/bus/EventSources.h"
#include "framework/bus/PlatformSpecificScope.h"
#include "framework/Collections.h"
#include "framework/config/CuratorData.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "ui/windows/DialogWindow.h"

namespace {

/// Keeps the order in which the service named them.
using Json = nlohmann::ordered_json;

// The preference's name comes from the settings asset; changing it there makes players who have
// agreed be asked again.
const std::string& ConsentKey() {
  return Assets::Get()
      .Settings<GdprSettingDataAsset>(ResourcesConfigPaths::GdprSettings)
      .PlayerPrefsGdprAcceptedName;
}

// Gives a value as plain text: null becomes empty, true becomes "True", and a string loses its
// quotes. Numbers, lists and objects keep their JSON form, so 7 becomes "7".
std::string TextOf(const Json& value) {
  if (value.is_null()) {
    return {};
  }
  if (value.is_boolean()) {
    return value.get<bool>() ? "True" : "False";
  }
  return value.is_string() ? value.get<std::string>() : value.dump();
}

// Keeps the order of the document; for a null one the list is empty.
std::vector<std::pair<std::string, std::string>> EntriesOf(const Json& data) {
  std::vector<std::pair<std::string, std::string>> entries;
  for (const auto& [key, value] : data.items()) {
    entries.emplace_back(key, TextOf(value));
  }
  return entries;
}

/// What an attribution tells analytics: each name begins with "af_".
EventProperties GetAppsFlyerFormattedData(const Json& data) {
  EventProperties properties;
  // A JSON null has no entries, so a marker stands in for the raw answer.
  if (data.is_null()) {
    properties.Set("af_raw_answer", "not_set");
    return properties;
  }
  for (const auto& [key, value] : EntriesOf(data)) {
    // "campaign" becomes "af_campaign", while "af_status" stays as it is and isn't prefixed twice.
    properties.Set(key.starts_with("af_") ? key : "af_" + key, value);
  }
  // The whole answer goes along as compact JSON, so nested values can still be read in context.
  properties.Set("af_raw_answer", data.dump());
  return properties;
}

}  // namespace

// The purchase wrapper is made here, before any consent. If no factory is registered it stays
// empty, and `GetUiapWrapper` then returns an empty reference.
PlatformEnvironmentManager::PlatformEnvironmentManager(IApp& app)
    : _app(app),
      _uiapWrapper(AppParts::Get().UiapWrapper ? AppParts::Get().UiapWrapper(app) : Ref<Object>()) {}

void PlatformEnvironmentManager::Init() {
  // A missing or zero entry counts as no consent.
  if (Preferences::Get().GetInt(ConsentKey())) {
    CompleteInitOnGDPRAgreed();
  } else {
    ShowGDPRDialogWindow();
  }
}

void PlatformEnvironmentManager::ShowGDPRDialogWindow() {
  const auto args = Make<DialogWindowArgs>();
  args->Title = GameLocalization::GetTranslation("GDPR_WINDOW/TITLE");
  args->Description = GameLocalization::GetTranslation("GDPR_WINDOW/DESCRIPTION");
  // Without a close button, agreeing is the only choice the dialog offers, and the manager isn't
  // ready until it is made.
  args->ShowCloseButton = false;
  args->Buttons.push_back({.Label = GameLocalization::GetTranslation("GDPR_WINDOW/SIGN_UP"),
                           .ButtonCallback = {this, &PlatformEnvironmentManager::GDPRAcceptedEventHandler}});
  DialogWindow::Show(args);
}

void PlatformEnvironmentManager::GDPRAcceptedEventHandler() {
  Debug::Log("PlatformEnvironmentManagerImplementation : user agreed");
  // Stored before anybody is told and before a service starts, so the next launch goes past the
  // dialog.
  Preferences::Get().SetInt(ConsentKey(), 1);
  Preferences::Get().Save();
  Guarded(
      [this] { _app.Get<EventBusManager>()->EventBus()->PlatformSpecificScope->GDPRAgreedEvent.Publish(); });
  CompleteInitOnGDPRAgreed();
}

void PlatformEnvironmentManager::CompleteInitOnGDPRAgreed() {
  // Used without a check, so the bus manager must have been initialised before this one.
  const auto& bus = _app.Get<EventBusManager>()->EventBus();
  Guarded([&] { bus->AppScope->AppInitEvent.Publish(); });
  // Changes of the user's id are followed only from the consent on.
  _subscriptions.Listen(bus->AuthScope, &AuthScope::UserIdChangedEvent,
                        {this, &PlatformEnvironmentManager::UserIdChangedEvent});
  _starting = Routine::Start(InitSdks());
}

Task<> PlatformEnvironmentManager::InitSdks() {
  // None of them may keep the player from the game.
  Guarded([this] { InitAppsFlyer(); });
  Guarded([] {
    OutsideServices::Get().MyTracker->Init(
        Assets::Get()
            .Settings<MyTrackerSettingsDataAsset>(ResourcesConfigPaths::MyTrackerSettings)
            .MyTracker);
  });
  // The one start that is waited for here; `AwaitStart` limits how long it can delay the manager.
  co_await OutsideServices::AwaitStart("Facebook", [] { return OutsideServices::Get().InitFacebook(); });
  InitCompleteEvent(*this);
}

void PlatformEnvironmentManager::InitAppsFlyer() {
  using Self = PlatformEnvironmentManager;
  // Kept so that `Deinit` stops the very service that was started, and can tell that none was.
  _appsFlyer = OutsideServices::Get().AppsFlyer;
  // All four handlers are attached before `Start`, so an answer that comes during the call isn't
  // missed.
  _subscriptions.Listen(_appsFlyer, &IAppsFlyer::ConversionDataSuccessEvent,
                        {this, &Self::OnConversionDataSuccess});
  _subscriptions.Listen(_appsFlyer, &IAppsFlyer::ConversionDataFailEvent,
                        {this, &Self::OnConversionDataFail});
  _subscriptions.Listen(_appsFlyer, &IAppsFlyer::AppOpenAttributionEvent,
                        {this, &Self::OnAppOpenAttribution});
  _subscriptions.Listen(_appsFlyer, &IAppsFlyer::AppOpenAttributionFailureEvent,
                        {this, &Self::OnAppOpenAttributionFailure});
  _appsFlyer->Start(
      Assets::Get().Settings<AppsFlyerSettingsDataAsset>(ResourcesConfigPaths::AppsFlyerSettings).AppsFlyer);
  Debug::Log("AF.START v: {}", _appsFlyer->Version());
}

// Gives the tracker the id in the form that the curator makes of it. Without a curator it is the
// bare number, so 42 becomes "42". The log console follows the same event: it is switched on for
// testers and off for others.
void PlatformEnvironmentManager::UserIdChangedEvent(const AuthScope::BaseAuthEventArgs& args) {
  const auto& sources = EventSources::Get();
  const uint64_t userId = sources.UserId(*args.Provider);
  const auto curator = _app.Get<ConfigurationManager>()->Provider().TryGetCurator();
  const std::string text = curator ? curator->GetUserId(userId) : std::to_string(userId);
  OutsideServices::Get().MyTracker->SetCustomUserId(text);
  Debug::Log("DefaultPlatformEnvironmentManagerImplementation : user_id changed, set user id: {}", text);
  OutsideServices::Get().EnableLogConsole(sources.IsTester(*args.Provider));
}

void PlatformEnvironmentManager::OnConversionDataSuccess(const std::string& json) {
  // Throws on text that isn't JSON, before anything is logged or published.
  const Json data = Json::parse(json);
  const std::string text = ToDebugString(EntriesOf(data));
  Debug::Log("AF.onConversionDataSuccess: {}", text);
  // `contains` goes first because reading a missing key of a constant document isn't allowed. It
  // is false for a JSON null too, which is therefore published, with "not_set" as its raw answer.
  if (data.contains("af_status") && data["af_status"] == "Organic") {
    Debug::LogWarning("AF.onConversionDataSuccess: WE ignore log to analytics. Reason: Organic  payload: {}",
                      text);
    // Players whom no advertisement brought are left out of the published news.
    return;
  }
  _app.Get<EventBusManager>()
      ->EventBus()
      ->PlatformSpecificScope->OnAppsFlyerConversionDataSuccessEvent.Publish(
          [&](auto& args) { args.AfProperties = GetAppsFlyerFormattedData(data); });
}

void PlatformEnvironmentManager::OnAppOpenAttribution(const std::string& json) {
  // Published whatever its status is; the test for "Organic" applies to conversions only.
  const Json data = Json::parse(json);
  Debug::Log("AF.onAppOpenAttribution: {}", ToDebugString(EntriesOf(data)));
  _app.Get<EventBusManager>()->EventBus()->PlatformSpecificScope->OnAppsFlyerAppOpenAttributionEvent.Publish(
      [&](auto& args) { args.AfProperties = GetAppsFlyerFormattedData(data); });
}

// The error is passed on as the text it is, without being parsed.
void PlatformEnvironmentManager::OnConversionDataFail(const std::string& error) {
  Debug::Log("AF.onConversionDataFail {}", error);
  _app.Get<EventBusManager>()->EventBus()->PlatformSpecificScope->OnAppsFlyerConversionDataFailEvent.Publish(
      [&](auto& args) { args.ErrorText = error; });
}

// Goes to the log alone; the bus hears nothing of it.
void PlatformEnvironmentManager::OnAppOpenAttributionFailure(const std::string& error) {
  Debug::Log("AF.onAppOpenAttributionFailure {}", error);
}

// Also works when the player never agreed: routine and service are empty then, and only the end is
// reported.
void PlatformEnvironmentManager::Deinit() {
  if (_starting) {
    std::exchange(_starting, nullptr)->Stop();
  }
  // Comes before the service is stopped, so nothing that it raises while stopping reaches the
  // handlers.
  _subscriptions.Clear();
  if (_appsFlyer) {
    std::exchange(_appsFlyer, nullptr)->Stop();
    Debug::Log("AF.STOP");
  }
  DeinitCompleteEvent(*this);
}

namespace {
// Registered under the interface, so features can ask for `IEnvironment` without knowing this
// class.
const bool IS_KNOWN = AppParts::AddManager<IEnvironment>(
    "PlatformEnvironmentManager", [](IApp& app) { return Make<PlatformEnvironmentManager>(app); });
}

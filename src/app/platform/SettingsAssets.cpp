/*
 * Ties the settings structs to the names under which their values stand in the JSON assets. An
 * asset's `Fields` names the outer entry, and the `Fields` of the struct inside names the single
 * values. A name changed here has to change in the assets too, or the value no longer reaches its
 * field. Amplitude's asset holds a list, from which one entry is picked by server.
 */
#include "app/platform/SettingsAssets.h"

#include <algorithm>

#include "engine/io/Json.h"
#include "framework/Debug.h"

void AmplitudeSettings::Fields(JsonFields& json) {
  json("Server", Server);
  json("ApiKey", ApiKey);
  json("UserDynamicConfig", UserDynamicConfig);
}

void AmplitudeSettingsDataAsset::Fields(JsonFields& json) { json("Settings", Settings); }

// The names must match exactly, and of two entries for one server the earlier wins. With entries
// for `a` and `b`, a request for `c` logs a warning and gets the entry of `a`.
AmplitudeSettings AmplitudeSettingsDataAsset::GetSettingsForServer(const std::string& server) const {
  const auto found = std::ranges::find(Settings, server, &AmplitudeSettings::Server);
  if (found != Settings.end()) {
    return *found;
  }
  // `front` must not be called on an empty list, so without entries the result is a default one
  // with an empty key.
  const AmplitudeSettings first = Settings.empty() ? AmplitudeSettings() : Settings.front();
  Debug::LogWarning(
      "AmplitudeSettingsDataSO: GetSettingsForServer not found for server {} use first platform {}", server,
      first.Server);
  return first;
}

void AppsFlyerSettingsDataAsset::AppsFlyerSettings::Fields(JsonFields& json) {
  json("AppId", AppId);
  json("DevKey", DevKey);
  json("EnableDebug", EnableDebug);
}
void AppsFlyerSettingsDataAsset::Fields(JsonFields& json) { json("AppsFlyer", AppsFlyer); }

void MyTrackerSettingsDataAsset::MyTrackerSettings::Fields(JsonFields& json) {
  json("SDKKey", SDKKey);
  json("EnableDebug", EnableDebug);
}
void MyTrackerSettingsDataAsset::Fields(JsonFields& json) { json("MyTracker", MyTracker); }

void GoogleSettingsDataAsset::GoogleSettings::Fields(JsonFields& json) { json("WebClientId", WebClientId); }
void GoogleSettingsDataAsset::Fields(JsonFields& json) { json("Google", Google); }

void IronSourceSettingsDataAsset::IronSourceSettings::Fields(JsonFields& json) { json("AppKey", AppKey); }
void IronSourceSettingsDataAsset::Fields(JsonFields& json) { json("Settings", Settings); }

void GdprSettingDataAsset::Fields(JsonFields& json) {
  json("PlayerPrefsGdprAcceptedName", PlayerPrefsGdprAcceptedName);
}

void DistributionSettingsDataAsset::Fields(JsonFields& json) {
  json("StoreUri", StoreUri);
  json("PackageId", PackageId);
}

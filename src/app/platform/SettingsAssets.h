#pragma once

#include <string>
#include <vector>

class JsonFields;

/// The keys and switches of the outside services, one asset for each, under the name that
/// `ResourcesConfigPaths` gives. They are settings because nobody's key belongs into the source.

struct AmplitudeSettings {
  void Fields(JsonFields& json);

  /// The game server that the entry is for.
  std::string Server;
  std::string ApiKey;
  bool UserDynamicConfig = false;
};

struct AmplitudeSettingsDataAsset {
  void Fields(JsonFields& json);
  /// The first entry where none is for this server.
  AmplitudeSettings GetSettingsForServer(const std::string& server) const;

  std::vector<AmplitudeSettings> Settings;
};

struct AppsFlyerSettingsDataAsset {
  struct AppsFlyerSettings {
    void Fields(JsonFields& json);

    std::string AppId;
    std::string DevKey;
    bool EnableDebug = false;
  };
  void Fields(JsonFields& json);

  AppsFlyerSettings AppsFlyer;
};

struct MyTrackerSettingsDataAsset {
  struct MyTrackerSettings {
    void Fields(JsonFields& json);

    std::string SDKKey;
    bool EnableDebug = false;
  };
  void Fields(JsonFields& json);

  MyTrackerSettings MyTracker;
};

struct GoogleSettingsDataAsset {
  struct GoogleSettings {
    void Fields(JsonFields& json);

    std::string WebClientId;
  };
  void Fields(JsonFields& json);

  GoogleSettings Google;
};

struct IronSourceSettingsDataAsset {
  struct IronSourceSettings {
    void Fields(JsonFields& json);

    std::string AppKey;
  };
  void Fields(JsonFields& json);

  IronSourceSettings Settings;
};

struct GdprSettingDataAsset {
  void Fields(JsonFields& json);

  /// The preference that says whether the player has agreed to data processing.
  std::string PlayerPrefsGdprAcceptedName = "GDPR_ACCEPTED";
};

/// Where the store has the client's page.
struct DistributionSettingsDataAsset {
  void Fields(JsonFields& json);

  std::string StoreUri;
  std::string PackageId;
};

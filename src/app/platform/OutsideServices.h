#pragma once

#include <functional>
#include <string>

#include "app/platform/SettingsAssets.h"
#include "engine/Task.h"
#include "framework/EventProperties.h"

class IAppUpdates;

/// A player signed in with Google.
struct GoogleUser {
  std::string UserId;
  std::string DisplayName;
  std::string IdToken;
};

class IGoogleSignIn {
 public:
  /// Throws if the player can't be signed in. An empty one is nobody: he didn't want to.
  virtual Task<GoogleUser> SignIn(std::string webClientId) = 0;
  virtual void SignOut() = 0;

 protected:
  ~IGoogleSignIn() = default;
};

enum class SignInInteractivity { NoPrompt, CanPromptAlways, CanPromptOnce };

enum class SignInStatus {
  Success,
  UiSignInRequired,
  DeveloperError,
  NetworkError,
  InternalError,
  Canceled,
  AlreadyInProgress,
  Failed,
  NotAuthenticated
};

/// The platform that runs phone games on a PC.
class IPlayGames {
 public:
  virtual bool IsSupported() const = 0;
  virtual bool IsAuthenticated() const = 0;
  virtual void Authenticate(SignInInteractivity interactivity, Callback<void(SignInStatus)> callback) = 0;
  // Of the authenticated player.
  virtual std::string IdToken() const = 0;
  virtual std::string UserDisplayName() const = 0;
  virtual void SignOut() = 0;

 protected:
  ~IPlayGames() = default;
};

/// Keeps what players do. An event's type names its theme and itself: "[user] level_changed".
class IAmplitude {
 public:
  virtual void Init(const AmplitudeSettings& settings, const std::string& userId) = 0;
  virtual void SetOnceUserProperty(std::string_view property, const EventProperty& value) = 0;
  virtual void SetUserProperty(std::string_view property, const EventProperty& value) = 0;
  virtual void AddUserProperty(std::string_view property, const EventProperty& value) = 0;
  virtual void LogEvent(std::string_view eventType, const EventProperties& properties) = 0;
  virtual void LogRevenue(std::string_view productId, int32_t quantity, double price,
                          const EventProperties& properties) = 0;

 protected:
  ~IAmplitude() = default;
};

/// Tells which advertisement brought the player. The texts of its events are JSON objects, or an error.
class IAppsFlyer {
 public:
  virtual void Start(const AppsFlyerSettingsDataAsset::AppsFlyerSettings& settings) = 0;
  virtual void Stop() = 0;
  virtual std::string Version() const = 0;
  /// All values are texts.
  virtual void SendEvent(std::string_view eventName, const EventProperties& values) = 0;

  Event<const std::string&> ConversionDataSuccessEvent;
  Event<const std::string&> ConversionDataFailEvent;
  Event<const std::string&> AppOpenAttributionEvent;
  Event<const std::string&> AppOpenAttributionFailureEvent;

 protected:
  ~IAppsFlyer() = default;
};

class IMyTracker {
 public:
  virtual void Init(const MyTrackerSettingsDataAsset::MyTrackerSettings& settings) = 0;
  virtual void SetCustomUserId(const std::string& userId) = 0;
  // All values are texts.
  virtual void TrackEvent(std::string_view eventName, const EventProperties& values) = 0;
  virtual void TrackLoginEvent(const std::string& userId, const EventProperties& values) = 0;
  virtual void TrackRegistrationEvent(const std::string& userId, const EventProperties& values) = 0;
  virtual void TrackLevelEvent(int32_t level, const EventProperties& values) = 0;

 protected:
  ~IMyTracker() = default;
};

/// The services of other makers that a phone offers the client. A build for such a phone fills in its own
/// when the engine has started; here stands what this machine has, and that is little: nobody can sign in,
/// there are no updates, and nothing is sent anywhere: what analytics services are told stands in
/// `OutsideLog`.
class OutsideServices final : public Object {
 public:
  static OutsideServices& Get();
  OutsideServices();

  // None where the device has no such service.
  Ref<IGoogleSignIn> GoogleSignIn;
  Ref<IPlayGames> PlayGames;
  Ref<IAppUpdates> AppUpdates;

  Ref<IAmplitude> Amplitude;
  Ref<IAppsFlyer> AppsFlyer;
  Ref<IMyTracker> MyTracker;
  std::function<Task<>()> InitFacebook;
  /// The engine's own online services, in the environment of that name.
  std::function<Task<>(std::string environment)> InitEngineServices;
  /// The console with the log that testers see in the game.
  std::function<void(bool isEnabled)> EnableLogConsole;

  /// Waits for the start of a service, but not for ever: one that fails or stays silent is logged and counts
  /// as started, since the game can be played without.
  static Task<> AwaitStart(std::string name, std::function<Task<>()> start);
};

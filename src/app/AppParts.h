#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "engine/Object.h"

class AnalyticsManager;
class Auth;
class ConnectionManager;
class DeepLinkManager;
class EngineServicesManager;
class GameResolver;
class GameRestart;
class IAnalyticsServiceProvider;
class IApp;
class IAppHolder;
class IEnvironment;
class INotificationManager;
class PlatformSigninManager;
class TokensManager;

/// How the application makes what stands in other folders. Whoever has such a class fills in its line in its
/// own source file, before `main`:
///
///     const bool IS_KNOWN = AppParts::Add(&AppParts::TokensManager, [](IApp& app) {
///       return Make<TokensManager>(app);
///     });
///
/// A manager without a line counts as ready at its turn; its getter then throws `NullReference`.
struct AppParts {
  template <class T>
  using Maker = std::function<Ref<T>(IApp&)>;

  Maker<::EngineServicesManager> EngineServicesManager;
  Maker<::DeepLinkManager> DeepLinkManager;
  Maker<::PlatformSigninManager> PlatformSigninManager;
  Maker<::AnalyticsManager> AnalyticsManager;
  /// What that manager starts; without it nothing is measured.
  std::function<Ref<IAnalyticsServiceProvider>(std::string userId, std::string serverName)>
      AnalyticsServiceProvider;
  Maker<IEnvironment> PlatformEnvironmentManager;
  Maker<::ConnectionManager> ConnectionManager;
  Maker<INotificationManager> NotificationManager;
  Maker<::TokensManager> TokensManager;

  Maker<IAppHolder> AppHolder;
  /// What `IEnvironment::GetUiapWrapper` gives out: made once, it outlives every game.
  Maker<Object> UiapWrapper;
  Maker<::Auth> Auth;
  Maker<::GameRestart> GameRestart;
  Maker<::GameResolver> GameResolver;
  /// Looks for a newer client, beside the start.
  std::function<void(IApp&)> RunAppUpdate = [](IApp&) {};

  /// A PEM file that the game connection trusts beside the device's own authorities.
  std::filesystem::path TrustedCertificates;

  static AppParts& Get();

  template <class T>
  static bool Add(T AppParts::*part, std::type_identity_t<T> maker) {
    Get().*part = std::move(maker);
    return true;
  }
};

#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <string>

#include "framework/app/TypeTable.h"

class Auth;
class GameResolver;
class GameRestart;
class IAnalyticsServiceProvider;
class IApp;
class IAppHolder;
class IBaseManager;

/// How the application makes what stands in other files. Whoever has such a class makes it known in its own
/// source, before `main`:
///
///     const bool IS_KNOWN = AppParts::AddManager<TokensManager>("TokensManager", [](IApp& app) {
///       return Make<TokensManager>(app);
///     });
///
/// The name is that of its row in `App::CreateManagers`. A row that nobody fills counts as ready at its turn.
struct AppParts {
  template <class T>
  using Maker = std::function<Ref<T>(IApp&)>;

  /// Makes a manager and puts it where `IApp::Get` finds it.
  using ManagerMaker = std::function<Ref<IBaseManager>(IApp&, TypeTable&)>;
  std::map<std::string, ManagerMaker> Managers;
  /// What `AnalyticsManager` starts; without it nothing is measured.
  std::function<Ref<IAnalyticsServiceProvider>(std::string userId, std::string serverName)>
      AnalyticsServiceProvider;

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

  /// Others ask for it by `T`, the class or an interface of it.
  template <class T>
  static bool AddManager(std::string name, std::type_identity_t<Maker<T>> make) {
    Get().Managers[std::move(name)] = ManagerOf<T>(std::move(make));
    return true;
  }
  template <class T>
  static ManagerMaker ManagerOf(Maker<T> make) {
    return [make = std::move(make)](IApp& app, TypeTable& managers) {
      const Ref<T> manager = make(app);
      managers.Set<T>(manager);
      return AsManager(manager.CountedObject());
    };
  }

  template <class T>
  static bool Add(T AppParts::*part, std::type_identity_t<T> maker) {
    Get().*part = std::move(maker);
    return true;
  }

 private:
  static Ref<IBaseManager> AsManager(Object* object);
};

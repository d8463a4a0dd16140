#pragma once

#include <functional>
#include <map>
#include <string>

#include "framework/app/GameManager.h"

/// Makes a game's managers from the names in its list. A new manager is its own files, with a line there that
/// makes it known, and its row in the game's list:
///
///     const bool IS_KNOWN = GameManagers::Add<ClansManager, clans::Clans>("ClansManager");
class GameManagers {
 public:
  /// Makes one and puts it where `IGame::Get` finds it.
  using Maker = std::function<Ref<GameManager>(const std::string& name, const Ref<IGame>&, TypeTable&)>;

  /// Others ask for it by `Interface`, those who know more of it by `Body` too.
  template <class Interface, class Body = Interface>
  static bool Add(std::string name) {
    Bodies()[std::move(name)] = &MakeManager<Interface, Body>;
    return true;
  }

  /// By the names of their rows.
  static std::map<std::string, Maker>& Bodies();

  template <class Interface, class Body = Interface>
  static Ref<GameManager> MakeManager(const std::string& name, const Ref<IGame>& game, TypeTable& managers) {
    const auto manager = Make<Body>(game);
    manager->_name = name;
    managers.Set<Interface>(manager);
    managers.Set<Body>(manager);
    return manager;
  }
  /// One that nobody can ask for.
  static Ref<GameManager> MakePlain(const std::string& name, const Ref<IGame>& game, TypeTable&);
};

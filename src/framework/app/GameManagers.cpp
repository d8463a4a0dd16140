/*
 * Serves the table of makers, and makes plain managers that get a name but no place in the type
 * table.
 */
#include "framework/app/GameManagers.h"

std::map<std::string, GameManagers::Maker>& GameManagers::Bodies() {
  // Built at the first call, so that Add can run before main from any source file.
  static std::map<std::string, Maker> bodies;
  return bodies;
}

Ref<GameManager> GameManagers::MakePlain(const std::string& name, const Ref<IGame>& game, TypeTable&) {
  const auto manager = Make<GameManager>(game);
  manager->_name = name;
  return manager;
}

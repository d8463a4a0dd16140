#pragma once

#include "framework/app/GameManagers.h"

/// As long as it lives, games have only those managers' bodies that the test adds. All others stand in, so
/// that a game starts without a server.
class OwnManagers {
 public:
  explicit OwnManagers(std::map<std::string, GameManagers::Maker> bodies = {})
      : _before(std::exchange(GameManagers::Bodies(), std::move(bodies))) {}
  OwnManagers(const OwnManagers&) = delete;
  ~OwnManagers() { GameManagers::Bodies() = std::move(_before); }

 private:
  std::map<std::string, GameManagers::Maker> _before;
};

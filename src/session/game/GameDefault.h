#pragma once

#include "session/game/GameTutorialV2.h"

/// The game of a player who is logged in.
class GameDefault final : public AbstractGame {
 public:
  using AbstractGame::AbstractGame;

 private:
  const std::vector<Row>& Rows() const override;
  bool IsLeftOut(const std::string& name) const override { return GameTutorialV2::HasManager(name); }
  std::string Name() const override { return "Core.Gameplay.GameDefault"; }
};

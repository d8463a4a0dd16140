#pragma once

#include "session/game/AbstractGame.h"

/// The game of a player who is logged in.
class GameDefault final : public AbstractGame {
 public:
  using AbstractGame::AbstractGame;

 private:
  const std::vector<Row>& Rows() const override;
  std::string Name() const override { return "Core.Gameplay.GameDefault"; }
};

#pragma once

#include "session/game/AbstractGame.h"

/// The first session of a stranger, who has no account yet: a fight as it was written, then the registration.
class GameTutorialV2 final : public AbstractGame {
 public:
  using AbstractGame::AbstractGame;

  static bool HasManager(const std::string& name);

  bool IsLostWithLine() const override;

 private:
  const std::vector<Row>& Rows() const override { return ROWS; }
  bool IsLeftOut(const std::string&) const override { return true; }
  std::string Name() const override { return "Core.Gameplay.GameTutorialV2"; }

  static const std::vector<Row> ROWS;
};

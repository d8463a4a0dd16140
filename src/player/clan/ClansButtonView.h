#pragma once

#include "engine/scene/Authored.h"
#include "ui/assets/GameAnimatedButton.h"

/// Invites a player without a clan into the clans' office, once he may found one.
class ClansButtonView final : public Component {
 public:
  void Start() override;

 private:
  void CheckVisibility();
  void HandleClicked();

  Authored<GameAnimatedButton> _gameAnimatedButton{"_gameAnimatedButton"};
};

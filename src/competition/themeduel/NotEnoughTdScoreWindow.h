#pragma once

#include "ui/states/ButtonWithCost.h"
#include "ui/windows/BaseDialogWindow.h"

class NotEnoughTdScoreWindowArgs final : public BaseDialogWindowArgs {
 public:
  NotEnoughTdScoreWindowArgs();
};

/// The player lacks points of the theme duel for what he wants to buy. As long as there are fights, it leads
/// to one.
class NotEnoughTdScoreWindow final : public BaseDialogWindow<NotEnoughTdScoreWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/NotEnoughTdScoreWindow";

 private:
  void OnShow(NotEnoughTdScoreWindowArgs& args) override;
  void HandleInDuel();

  Authored<ButtonWithCost> _inDuelButton{"_inDuelButton"};
};

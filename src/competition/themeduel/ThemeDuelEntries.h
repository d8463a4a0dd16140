#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/TweenContainer.h"
#include "ui/assets/GameImage.h"

class Button;

/// The main screen's way to the event of theme duels, with the player's points. Without an event it hides.
class ThemeDuelLobbyView final : public Component {
 public:
  void Start() override;

 private:
  void ShowEvent();
  void ShowScore();
  void HandleClicked();

  Authored<Button> _themeDuelButton{"_themeDuelButton"};
  Authored<Text> _themeDuelScore{"_themeDuelScore"};
  Authored<GameRawImage> _icon{"_icon"};
};

/// The player's points of the event, wherever it stands. Without an event it hides.
class ThemeDuelBalanceView final : public Component {
 public:
  void Start() override;

 private:
  void ShowBalance();

  Authored<Text> _balanceLabel{"_balanceLabel"};
  Authored<CanvasGroup> _view{"_view"};
  Authored<GameRawImage> _icon{"_icon"};
  TweenContainer _tweenContainer;
};

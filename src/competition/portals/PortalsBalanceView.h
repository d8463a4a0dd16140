#pragma once

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Text.h"
#include "framework/TweenContainer.h"
#include "ui/assets/GameImage.h"

class TextToolTip;

/// What the player has of the portal's currency, wherever it stands. Without a portal it hides.
class PortalsBalanceView final : public Component {
 public:
  void Start() override;

 private:
  void ShowBalance();

  Authored<Text> _balanceLabel{"_balanceLabel"};
  Authored<CanvasGroup> _view{"_view"};
  Authored<GameRawImage> _icon{"_icon"};
  Authored<TextToolTip> _currencyToolTip{"_currencyToolTip"};
  TweenContainer _tweenContainer;
};

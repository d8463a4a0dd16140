#pragma once

#include "engine/ui/Text.h"
#include "liveops/smallgames/SmallGamesWindowArgs.h"
#include "ui/windows/ClosableBaseWindow.h"

/// Things won on the wheels, which wait here for a few days.
class RewardsStorageWindow final : public WindowWhitCloseButton<SmallGamesWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SmallGames/RewardsStorageWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(SmallGamesWindowArgs& args) override;
  void RenderItems();

  Authored<Text> _bottomAnnotation{"_bottomAnnotation"};
};

#pragma once

#include "engine/ui/Text.h"
#include "ui/windows/ClosableBaseWindow.h"

class SmallGamesController;

class SmallGamesControllerArgs : public BaseWindowArgs {
 public:
  explicit SmallGamesControllerArgs(Ref<SmallGamesController> controller);
  ~SmallGamesControllerArgs() override;

  const Ref<SmallGamesController> Controller;
};

/// Things won on the wheels, which wait here for a few days.
class RewardsStorageWindow final : public WindowWhitCloseButton<SmallGamesControllerArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/SmallGames/RewardsStorageWindow";

  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(SmallGamesControllerArgs& args) override;
  void RenderItems();

  Authored<Text> _bottomAnnotation{"_bottomAnnotation"};
};

#pragma once

#include "liveops/smallgames/SmallGamesController.h"
#include "ui/windows/BaseWindowArgs.h"

/// Of all windows that show the small games.
class SmallGamesWindowArgs final : public BaseWindowArgs {
 public:
  explicit SmallGamesWindowArgs(Ref<SmallGamesController> controller) : Controller(std::move(controller)) {}

  const Ref<SmallGamesController> Controller;
};

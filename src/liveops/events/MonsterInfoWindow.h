#pragma once

#include "engine/ui/Text.h"
#include "ui/assets/GameAssetView.h"
#include "ui/lists/TitleWithLevel.h"
#include "ui/windows/ClosableBaseWindow.h"

class MonsterData;

namespace liveevents {

class MonsterInfoWindowArgs final : public BaseWindowArgs {
 public:
  explicit MonsterInfoWindowArgs(Ref<MonsterData> monster);
  ~MonsterInfoWindowArgs() override;

  const Ref<MonsterData> Monster;
};

/// What is told of a monster that an event brings. Bosses have a ground of their own.
class MonsterInfoWindow final : public WindowWhitCloseButton<MonsterInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/GdEvents/MonsterInfoWindow";

  /// The event is seen round it.
  bool IsFullscreenWindow() const override { return false; }

 private:
  void OnShow(MonsterInfoWindowArgs& args) override;

  Authored<TitleWithLevel> _windowTitle{"_windowTitle"};
  Authored<GameAssetViewRawImage> _monsterAssetView{"_monsterAssetView"};
  Authored<Text> _description{"_description"};
  Authored<Text> _story{"_story"};
  Authored<SceneObject> _background{"_background"};
  Authored<SceneObject> _bossBackground{"_bossBackground"};
};

}  // namespace liveevents

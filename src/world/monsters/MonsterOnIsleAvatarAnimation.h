#pragma once

#include "data/tables/DictWrappers.h"
#include "engine/scene/Authored.h"
#include "engine/Task.h"
#include "resources/animations/FigureAnimation.h"
#include "ui/assets/GameAssetView.h"

namespace world {

/// The portal beside an isle, and the monster that comes out of it.
class MonsterOnIsleAvatarAnimation final : public Component, public IAlpha {
 public:
  /// Without one the portal waits. What comes while nothing can be seen shows itself as soon as it is.
  void SetApr(Ref<AprDicWrapper> apr);
  /// Of the portal.
  void SetAlpha(float value) override;

  void Awake() override;
  void OnEnable() override { ShowPresent(); }

 private:
  void ShowPresent();
  void HandlePortalOpened(IGameAnimation&);
  Task<> ShowAvatar();
  void PlayAvatar(const char* state, bool loops);
  void HandleAvatarCompleted(GameAnimationView&);

  Authored<GameSkeletalAnimation> _animation{"_animation"};
  /// In front of the monster.
  Authored<GameSkeletalAnimation> _avatarTopLayerAnimation{"_avatarTopLayerAnimation"};
  Authored<GameAssetViewSpriteRenderer> _avatar{"_avatar"};
  /// Calls to the fight.
  Authored<SceneObject> _marker{"_marker"};
  Ref<AprDicWrapper> _aprData;
  Ref<Routine> _showAvatarRoutine;
  /// It has landed, and is glad about it.
  bool _isCheering = false;
};

}  // namespace world

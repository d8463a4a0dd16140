#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "engine/motion/Tween.h"
#include "framework/AbstractViewMediator.h"
#include "framework/AsyncLoadableContentTracker.h"
#include "ui/tooltips/ToolTip.h"
#include "world/isles/UserIslePart.h"
#include "world/monsters/MonsterOnIsleAvatarAnimation.h"

class BackTime;

namespace world {

/// The cloud beside a player's isle: a monster sits on it, or a portal waits there for the next one. It shows
/// itself once most of the isle's buildings are there.
class IsleMonsterView final : public Component,
                              public UserIslePart,
                              public IPointerClickHandler,
                              public IToolTipDataProvider,
                              public IBoundsProvider,
                              public IGuideTargetResolveEventProvider,
                              public IAlpha {
 public:
  /// Empty for an empty place, or none at all.
  void SetMonster(const Ref<MonsterData>& monster, const Ref<UserData>& loggedUser);
  /// As soon as the isle's pictures are there.
  void ShowInTime();
  void Hide();

  Rect Bounds() const override;
  Ref<BaseToolTipData> GetData() override;
  SceneObject& GuideTarget() override { return GetObject(); }
  void SetAlpha(float value) override;

  Event<> ClickEvent;

  void OnPointerClick(PointerData&) override;
  void Update() override;

 private:
  Ref<Object> MakeMediator(const UserIsle& isle) override;
  void Show();
  void HandlePicturesReady(IAsyncLoadableContent&) { Show(); }

  Authored<SpriteRenderer> _cloudPlatform{"_cloudPlatform"};
  /// How many seconds the next monster still takes.
  Authored<WorldText> _backtimeView{"_backtimeView"};
  Authored<MonsterOnIsleAvatarAnimation> _avatarAnimation{"_avatarAnimation"};
  Ref<AsyncLoadableContentTracker> _tracker;
  Ref<BackTime> _backtime;
  Ref<MonsterData> _monster;
  Ref<UserData> _loggedUser;
  Tween _fadeTween;
};

class IsleMonsterViewMediator final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController, IsleMonsterView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IsleMonsterView>& view) override;
  void ResetView(const Ref<IsleMonsterView>& view) override;
  void HandleMonsterChanged(MonsterChangeReason) { UpdateMonster(); }
  void HandleIsCurrentChanged();
  void UpdateMonster();
  void HandleClicked();
};

}  // namespace world

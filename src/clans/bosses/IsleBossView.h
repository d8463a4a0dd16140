#pragma once

#include "clans/bosses/AbstractBossWindowView.h"
#include "engine/motion/Tween.h"
#include "engine/ui/PointerHandlers.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameAssetView.h"
#include "ui/progress/BacktimeView.h"
#include "ui/progress/ProgressBar.h"
#include "ui/tooltips/ToolTipData.h"
#include "world/sky/IIslePart.h"

namespace boss {

/// A boss beside an isle. A press opens his window, a long one tells who he is.
class IsleBossView final : public Component, public IPointerClickHandler, public IToolTipDataProvider {
 public:
  /// He sits down.
  void Init(const Ref<boss::BossInstance>& instance);
  const Ref<boss::BossInstance>& BossInstance() const { return _instance; }

  ProgressBar& HealthBar() const { return *_progressBar; }
  Text& HealthLabel() const { return *_healthLabel; }
  AbstractBacktimeView& BacktimeView() const { return *_backtimeView; }
  void ShowAlive(const std::string& figureAssetId);
  /// He falls, if he was seen alive, and leaves this behind.
  void ShowFallen(const std::string& treasureAssetId);
  /// One of the figure's moves; then he goes on as before.
  void Play(const char* move);

  Ref<BaseToolTipData> GetData() override;

  Event<> ClickEvent;

  void Awake() override;
  void OnDestroy() override;
  void OnPointerClick(PointerData&) override { ClickEvent(); }

 private:
  void HandleMoveCompleted();

  Authored<ProgressBar> _progressBar{"_progressBar"};
  Authored<Text> _healthLabel{"_healthLabel"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  Authored<GameAssetViewSpriteRenderer> _figure{"_figure"};
  Authored<GameAssetViewSpriteRenderer> _treasure{"_treasure"};
  /// Comes from above.
  Authored<SceneObject> _body{"_body"};
  Ref<boss::BossInstance> _instance;
  Ref<Object> _mediator;
  Tween _arrival;
  bool _isFalling = false;
};

class IsleBossViewMediator final : public BossWindowViewMediator<IsleBossView> {
 public:
  using BossWindowViewMediator<IsleBossView>::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IsleBossView>& view) override;
  void ShowHealth();
  void ShowState();
  void HandleHealthChanged();
  void HandleClicked();

  uint64_t _shownHealth = 0;
};

/// Somebody has called a boss here: the time until he comes.
class IsleBossCreateRequestView final : public Component {
 public:
  void Init(const BossCreateRequestData& data) { _backtimeView->SetBackTime(data.BackTime); }

 private:
  Authored<BacktimeView> _backtimeView{"_backtimeView"};
};

/// The place beside an isle for a boss, or for one who was called.
class IsleBossContainer final : public Component, public world::IIslePart {
 public:
  void ShowIsle(const Ref<world::IIsle>& isle) override;
  void HideIsle() override;

 private:
  void Check();
  /// None if there is nobody here, or not any more.
  Ref<BossInstance> FindBoss() const;
  void ShowBoss(const Ref<BossInstance>& instance);
  void ShowRequest(const Ref<BossCreateRequestData>& request);
  void Clear();

  Template<IsleBossView> _bossTemplate{"_bossTemplate"};
  Template<IsleBossCreateRequestView> _requestTemplate{"_requestTemplate"};
  Ref<world::IIsle> _isle;
  // One of the two at most.
  Ref<IsleBossView> _boss;
  Ref<IsleBossCreateRequestView> _request;
  Subscriptions _subscriptions;
  Subscriptions _stateSubscription;
};

}  // namespace boss

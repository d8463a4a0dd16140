#pragma once

#include <deque>
#include <vector>

#include "data/tables/Row.h"
#include "engine/ui/PointerHandlers.h"
#include "framework/pools/SceneObjectPool.h"
#include "player/purse/ResourceBarDeltaView.h"
#include "protocol/ConstsResources.pb.h"
#include "ui/tooltips/ToolTipData.h"

class IGame;
namespace protocol {
class ResourceSet;
}
namespace protocol::dic {
class ResourcesDic;
}

/// How much the player has of one resource. The number rolls to a new amount while the change floats past it;
/// several changes follow each other.
class ResourceBarItemView : public Component,
                            public IToolTipDataProvider,
                            public IPointerClickHandler,
                            public IPointerEnterHandler,
                            public IPointerExitHandler {
 public:
  protocol::consts::Resources Resource() const { return _resource; }
  /// Shows the icon of the resource, and what tooltips tell is of this game's player.
  void Init(const Ref<IGame>& game);

  void SetIsInteractive(bool isInteractive);
  void SetLook(Color textColor, bool showCloud) { _iconValueView->SetLook(textColor, showCloud); }
  /// At once, without any motion.
  void SetValue(double value);
  void ShowDeltaAnimation(double delta, double newAmount);
  /// Leaves the number where it is.
  void DisposeAnimations();
  /// Where something flies that the player gets.
  SceneObject& Icon() const { return _iconValueView->Icon(); }
  const std::string& IconAssetId() const { return _iconValueView->IconAssetId(); }

  Event<protocol::consts::Resources> ClickEvent;

  Ref<BaseToolTipData> GetData() override;

  void Awake() override;
  void OnDestroy() override { DisposeAnimations(); }
  void OnPointerClick(PointerData& data) override;
  void OnPointerEnter(PointerData& data) override;
  void OnPointerExit(PointerData& data) override;

 protected:
  const Ref<IGame>& GetGame() const { return _game; }
  double Value() const { return _value; }
  /// What stands below the resource's description; `limit` is 0 without one.
  virtual std::string FillToolTip(std::string text, double limit) const;

 private:
  struct ResourceDeltaData {
    double TargetAmount;
    double DeltaAmount;
  };

  void HandleQueue();
  void HandleNextMayCome();
  void HandleDeltaCompleted(ResourceBarDeltaView& view);
  void ChangeValueSmooth(double target, float duration);
  void ShowRoll(float share);
  void HoldWidth(bool isHeld);
  void ScaleIcon(float scale, float seconds, Ease ease, float delay);

  Authored<protocol::consts::Resources> _resource{"_resource", {}};
  Authored<ResourceBarIconValueView> _iconValueView{"_iconValueView"};
  Authored<SceneObject> _animationContainer{"_animationContainer"};
  Template<ResourceBarDeltaView> _deltaTemplate{"_deltaTemplate"};
  Authored<float> _defaultDuration{"_defaultDuration", 0.6f};
  Authored<float> _minTimeBetweenGenerateDeltaView{"_minTimeBetweenGenerateDeltaView", 0.5f};

  Ref<IGame> _game;
  Row<protocol::dic::ResourcesDic> _resourcesDic;
  Ref<SceneObjectPool<ResourceBarDeltaView>> _deltaViewPool;
  std::vector<Ref<ResourceBarDeltaView>> _currentViews;
  std::deque<ResourceDeltaData> _deltaQueue;
  Tween _changeValueSmoothTweener;
  Tween _blockTween;
  Tween _iconTween;
  double _value = 0;
  /// Where the number rolls to, and from how far away.
  double _rollTarget = 0;
  double _rollDelta = 0;
  float _freeWidth = UNSET;
  bool _isInteractive = true;
};

/// Energy also tells when more of it comes.
class EnergyBarItemView final : public ResourceBarItemView {
  std::string FillToolTip(std::string text, double limit) const override;
};

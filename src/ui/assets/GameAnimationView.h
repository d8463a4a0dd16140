#pragma once

#include "engine/scene/Component.h"
#include "resources/animations/IGameAnimation.h"
#include "ui/assets/ContentInterfaces.h"

/// Shows the animation that an asset id names, as a child of its object, and plays a state of it.
class GameAnimationView final : public Component,
                                public IAsyncLoadableContent,
                                public IGameAssetContent,
                                public IGrayscalable {
 public:
  bool IsReady() const override { return _isReady; }
  bool IsLoading() const override { return !_isReady && !_resourceUrl.empty(); }
  const std::string& AssetId() const override { return _assetId; }
  /// A state that was asked for before is forgotten. An animation that can't be loaded leaves the id empty
  /// until another try helps.
  void SetAssetId(const std::string& assetId) override;
  /// Empty until it has arrived.
  const Ref<IGameAnimation>& CurrentAnimation() const { return _currentAnimation; }

  /// At once, or when the animation arrives.
  void PlayAnimation(const std::string& state);
  /// Asked each time a state starts; true at first.
  bool Loop() const { return _loop; }
  void SetLoop(bool loop) { _loop = loop; }
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order);
  int SortingLayerId() const { return _sortingLayerId; }
  void SetSortingLayerId(int id);
  void SetGrayscale(float value) override;

  /// Raised before the view counts as ready.
  Event<IGameAnimation&> AnimationReadyEvent;
  Event<GameAnimationView&> AnimationCompleteEvent;
  Event<> ClickEvent;

  void OnDestroy() override { Clear(); }

 private:
  void Clear();
  void HandleLoaded(const Ref<IGameAnimation>& animation, const std::string& url);
  void HandleFailed(const std::string& url);
  void HandleRetry(const std::string& url);
  void HandleCompleted(IGameAnimation&) { AnimationCompleteEvent(*this); }
  void HandleClicked(IGameAnimation&) { ClickEvent(); }

  std::string _assetId;
  std::string _resourceUrl;
  std::string _failedAssetId;
  std::string _animationState;
  Ref<IGameAnimation> _currentAnimation;
  std::optional<float> _grayscale;
  int _sortingOrder = 0;
  int _sortingLayerId = 0;
  bool _isReady = false;
  bool _loop = true;
  bool _interactable = true;
};

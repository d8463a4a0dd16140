#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/assets/GameAnimationView.h"

class RawImage;
class SkeletalUiButtonAnimation;

/// A button that looks like an animation. Its hit area is a picture of its own, which may take the
/// animation's size.
class GameAnimatedButton final : public Component,
                                 public IGameAssetContent,
                                 public IPointerClickHandler,
                                 public IPointerEnterHandler,
                                 public IPointerExitHandler {
 public:
  ::GameAnimationView& GameAnimationView() const { return *_gameAnimationView; }
  const std::string& AssetId() const override { return _gameAnimationView->AssetId(); }
  void SetAssetId(const std::string& assetId) override { _gameAnimationView->SetAssetId(assetId); }
  bool UseAnimationHitArea() const { return _useAnimationHitArea; }
  void SetUseAnimationHitArea(bool use);
  /// Changes the look only: it is clicked all the same.
  bool Enabled() const { return _isButtonEnabled; }
  void SetButtonEnabled(bool isEnabled);

  Event<GameAnimatedButton&> ClickEvent;

  void Awake() override;
  void OnPointerClick(PointerData& data) override;
  void OnPointerEnter(PointerData& data) override;
  void OnPointerExit(PointerData& data) override;

 private:
  Ref<SkeletalUiButtonAnimation> ButtonAnimation() const;
  void HandleReady(IAsyncLoadableContent&);
  void FitHitArea();
  void PassEnabled();

  Authored<::GameAnimationView> _gameAnimationView{"_gameAnimationView"};
  Authored<RawImage> _rawImage{"_rawImage"};
  bool _useAnimationHitArea = false;
  bool _isButtonEnabled = true;
};

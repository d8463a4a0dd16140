#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "ui/assets/GameAnimationView.h"
#include "ui/assets/GameImage.h"
#include "ui/assets/GameSpriteRendererLoader.h"

/// Tells the hint guide that the player has used what it points at.
class IGuideTargetResolveEventProvider {
 public:
  virtual SceneObject& GuideTarget() = 0;

  Event<IGuideTargetResolveEventProvider&> ResolveEvent;

 protected:
  ~IGuideTargetResolveEventProvider() = default;
};

/// Shows whatever an asset id names, a picture or an animation; the kind of the asset decides.
class GameAssetView : public Component,
                      public IAsyncLoadableContent,
                      public IGameAssetContent,
                      public IGrayscalable {
 public:
  bool IsReady() const override;
  bool IsLoading() const override { return PictureLoading().IsLoading() || _gameAnimationView->IsLoading(); }
  const std::string& AssetId() const override { return _assetId; }
  void SetAssetId(const std::string& assetId) override;
  ::GameAnimationView& GameAnimationView() const { return *_gameAnimationView; }
  /// What shows the present asset; none without one.
  IGameAssetContent* CurrentContent() const;

  void SetGrayscale(float value) override;
  /// Changes to it over some seconds.
  void SetGrayscale(float value, float duration);

  void Awake() override;
  void OnDestroy() override;

 protected:
  enum class Kind { NONE, PICTURE, ANIMATION };
  Kind CurrentKind() const { return _kind; }

  /// The part that shows pictures, by each of its sides.
  virtual IGameAssetContent& PictureContent() const = 0;
  virtual IAsyncLoadableContent& PictureLoading() const = 0;
  virtual IGrayscalable& PictureGrayscale() const = 0;

 private:
  void HandleReady(IAsyncLoadableContent&) { ReadyEvent(*this); }
  void HandleFailed(IAsyncLoadableContent&) { FailedEvent(*this); }

  Authored<::GameAnimationView> _gameAnimationView{"_gameAnimationView"};
  std::string _assetId;
  Tween _grayscaleTween;
  float _grayscaleValue = 0;
  Kind _kind = Kind::NONE;
};

/// On the canvas.
class GameAssetViewRawImage final : public GameAssetView, public IRectProvider {
 public:
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// Empty unless a picture is shown.
  Rect ContentRect() const override;

 private:
  IGameAssetContent& PictureContent() const override { return *_gameRawImage; }
  IAsyncLoadableContent& PictureLoading() const override { return _gameRawImage->Loader(); }
  IGrayscalable& PictureGrayscale() const override { return *_gameRawImage; }

  Authored<GameRawImage> _gameRawImage{"_gameRawImage"};
  bool _interactable = true;
};

/// In the world.
class GameAssetViewSpriteRenderer final : public GameAssetView,
                                          public IBoundsProvider,
                                          public IGuideTargetResolveEventProvider {
 public:
  ::SpriteRenderer& SpriteRenderer() const { return _loader->SpriteRenderer(); }
  int SortingOrder() const { return SpriteRenderer().SortingOrder(); }
  void SetSortingOrder(int order);
  int SortingLayerId() const { return SpriteRenderer().SortingLayerId(); }
  void SetSortingLayerId(int id);
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// Empty if there is nothing with a size.
  Rect Bounds() const override;
  SceneObject& GuideTarget() override { return GetObject(); }

  Event<GameAssetViewSpriteRenderer&> ClickedEvent;

  void Awake() override;

 private:
  IGameAssetContent& PictureContent() const override { return *_loader; }
  IAsyncLoadableContent& PictureLoading() const override { return *_loader; }
  IGrayscalable& PictureGrayscale() const override { return *_loader; }
  void HandleClicked();

  Authored<GameSpriteRendererLoaderInteractable> _loader{"_gameSpriteRendererLoaderInteractable"};
  bool _interactable = true;
};

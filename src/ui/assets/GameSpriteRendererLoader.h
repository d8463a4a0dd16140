/*
 * Binds a picture, named by asset id or by direct url, to the sprite renderer of its object, and
 * keeps flags that tell others how far this has come. Both setters turn their argument into an
 * `AssetSource` and pass it to `SetSource`, so id and url share the one field `_source`. The
 * interactable class builds on this by overriding the hook for a changed sprite, and passes a
 * pointer click on as `ClickEvent`.
 */
#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "resources/animations/IGameAnimation.h"
#include "ui/assets/AssetSource.h"
#include "ui/assets/ContentInterfaces.h"

class Sprite;
class SpriteRenderer;

/// Loads what the sprite renderer of its object shows in the world, and fades it in.
class GameSpriteRendererLoader : public Component,
                                 public IAsyncLoadableContent,
                                 public IGameAssetContent,
                                 public IGrayscalable {
 public:
  bool IsReady() const override { return _isReady; }
  bool IsLoading() const override { return _isLoading; }
  const std::string& AssetId() const override { return _source.AssetId(); }
  void SetAssetId(const std::string& assetId) override { SetSource(AssetSource::OfId(assetId)); }
  const std::string& DirectUrl() const { return _source.DirectUrl(); }
  void SetDirectUrl(const std::string& url) { SetSource(AssetSource::OfUrl(url)); }
  ::SpriteRenderer& SpriteRenderer() const;
  void SetGrayscale(float value) override;

  void OnDestroy() override;

 protected:
  // Does nothing here, so the plain loader can be used as it is; a derived class overrides it to
  // keep up with the sprite.
  virtual void HandleSpriteChanged() {}

 private:
  void SetSource(AssetSource source);
  void Load();
  void HandleRetry(const std::string& url);
  void Release(const std::string& url);
  void HandleLoaded(const Ref<Sprite>& sprite, const std::string& url);
  void HandleFailed(const std::string& url);

  Authored<float> _fadeInDuration{"_fadeInDuration", 0.2f};
  AssetSource _source;
  Tween _colorTween;
  // Two flags, since at first it is neither ready nor loading.
  bool _isReady = false;
  bool _isLoading = false;
};

/// Takes clicks in the outline of the sprite, through the polygon collider of its object.
class GameSpriteRendererLoaderInteractable final : public GameSpriteRendererLoader,
                                                   public IPointerClickHandler,
                                                   public IBoundsProvider {
 public:
  void SetInteractable(bool interactable);
  Rect Bounds() const override;
  void OnPointerClick(PointerData&) override { ClickEvent(); }

  Event<> ClickEvent;

 private:
  void HandleSpriteChanged() override;
};

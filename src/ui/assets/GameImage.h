#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "resources/animations/IGameAnimation.h"
#include "ui/assets/GameGraphicLoader.h"

class ImageWithGrayscale : public Image, public IGrayscalable {
 public:
  void SetGrayscale(float value) override { SetGrey(value); }
};

class RawImageWithGrayscale : public RawImage, public IGrayscalable {
 public:
  void SetGrayscale(float value) override { SetGrey(value); }
};

/// A picture from the content server with its loader in one: `_icon->SetAssetId(item.picture)`. `Loader()`
/// tells when it has arrived.
template <class Base, class TLoader>
class GraphicWithLoader : public Base, public IGameAssetContent {
 public:
  const std::string& AssetId() const override { return Loader().AssetId(); }
  void SetAssetId(const std::string& assetId) override { Loader().SetAssetId(assetId); }
  const std::string& DirectUrl() const { return Loader().DirectUrl(); }
  void SetDirectUrl(const std::string& url) { Loader().SetDirectUrl(url); }

  /// The one on the same object; made if the template has none.
  TLoader& Loader() const {
    Ref<TLoader> loader = this->template Get<TLoader>();
    return loader ? *loader : *this->GetObject().template Add<TLoader>();
  }

  void Awake() override {
    Base::Awake();
    Loader();
  }
};

/// Shows a sprite.
class GameImage final : public GraphicWithLoader<ImageWithGrayscale, GameImageLoader> {};
/// Shows a texture.
class GameRawImage final : public GraphicWithLoader<RawImageWithGrayscale, GameRawImageLoader> {};

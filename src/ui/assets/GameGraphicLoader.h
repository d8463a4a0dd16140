#pragma once

#include "engine/scene/Component.h"
#include "ui/assets/AssetSource.h"
#include "ui/assets/ContentInterfaces.h"

class Image;
class RawImage;
class Sprite;
class Texture;

/// Loads what the graphic of its object shows. The graphic is clear until the asset has arrived, and while it
/// has none. It holds one reference to the resource at a time, and asks again for what has failed when
/// that may help.
template <class TGraphic, class TAsset>
class AbstractGameGraphicLoader : public Component,
                                  public IAsyncLoadableContent,
                                  public IGameAssetContent,
                                  public IRectProvider {
 public:
  bool IsReady() const override { return _isReady; }
  bool IsLoading() const override { return _isLoading; }
  const std::string& AssetId() const override { return _source.AssetId(); }
  void SetAssetId(const std::string& assetId) override { SetSource(AssetSource::OfId(assetId)); }
  const std::string& DirectUrl() const { return _source.DirectUrl(); }
  void SetDirectUrl(const std::string& url) { SetSource(AssetSource::OfUrl(url)); }
  /// Its centre in the world, its size in the object's own units.
  Rect ContentRect() const override;

  void Awake() override;
  void OnDestroy() override;

 protected:
  virtual void SetAsset(TGraphic& graphic, const Ref<TAsset>& asset) = 0;
  virtual void ReleaseAsset(const std::string& url) = 0;
  virtual void LoadAsset(const std::string& url,
                         Callback<void(const Ref<TAsset>&, const std::string&)> success,
                         Callback<void(const std::string&)> fail, bool saveOnDisk) = 0;

 private:
  void SetSource(AssetSource source);
  void Load();
  void HandleRetry(const std::string& url);
  void Release(const std::string& url);
  void Show(const Ref<TAsset>& asset);
  void HandleLoaded(const Ref<TAsset>& asset, const std::string& url);
  void HandleFailed(const std::string& url);

  AssetSource _source;
  bool _isReady = false;
  bool _isLoading = false;
};

class GameImageLoader final : public AbstractGameGraphicLoader<Image, Sprite> {
 private:
  void SetAsset(Image& graphic, const Ref<Sprite>& asset) override;
  void ReleaseAsset(const std::string& url) override;
  void LoadAsset(const std::string& url, Callback<void(const Ref<Sprite>&, const std::string&)> success,
                 Callback<void(const std::string&)> fail, bool saveOnDisk) override;
};

class GameRawImageLoader final : public AbstractGameGraphicLoader<RawImage, Texture> {
 private:
  void SetAsset(RawImage& graphic, const Ref<Texture>& asset) override;
  void ReleaseAsset(const std::string& url) override;
  void LoadAsset(const std::string& url, Callback<void(const Ref<Texture>&, const std::string&)> success,
                 Callback<void(const std::string&)> fail, bool saveOnDisk) override;
};

/*
 * Loads a sprite or texture into a graphic and gives it back when the source changes or the object
 * goes. SetSource releases the old url, clears the graphic and calls Load; the answer comes to
 * HandleLoaded or HandleFailed, which ignore it unless the url still matches and _isLoading is
 * set. A failure subscribes HandleRetry, and Release undoes that. The subclasses supply the calls
 * for their kind of resource.
 */
#include "ui/assets/GameGraphicLoader.h"

#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "framework/Debug.h"
#include "resources/GameResourcesManager.h"

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::SetSource(AssetSource source) {
  const std::string before = _source.Url();
  _source = std::move(source);
  // The new source is kept even if its url is the same, so AssetId and DirectUrl answer for the
  // latest request without another load.
  if (_source.Url() == before) {
    return;
  }
  Release(before);
  _isReady = false;
  Show({});
  Load();
}

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::Load() {
  // The answer may come inside the call.
  _isLoading = !_source.Url().empty();
  // HandleLoaded and HandleFailed turn answers away while _isLoading is false, so the flag must be
  // set before LoadAsset.
  if (_isLoading) {
    LoadAsset(_source.Url(), {this, &AbstractGameGraphicLoader::HandleLoaded},
              {this, &AbstractGameGraphicLoader::HandleFailed}, _source.IsKeptOnDevice());
  }
}

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::HandleRetry(const std::string& url) {
  if (url.empty() || url == _source.Url()) {
    // The failed request is given back before the next one is made, which keeps the two calls in
    // pairs. This also unsubscribes until another failure.
    Release(_source.Url());
    Load();
  }
}

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::Release(const std::string& url) {
  _isLoading = false;
  GameResourcesManager::RetryEvent() -= {this, &AbstractGameGraphicLoader::HandleRetry};
  if (!url.empty()) {
    ReleaseAsset(url);
  }
}

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::Show(const Ref<TAsset>& asset) {
  Ref<TGraphic> graphic = Get<TGraphic>();
  if (!graphic) {
    graphic = GetObject().template Add<TGraphic>();
  }
  SetAsset(*graphic, asset);
  // White leaves the asset's own colours as they are. A colour set on the graphic elsewhere is
  // overwritten each time.
  graphic->SetColor(asset ? WHITE : CLEAR);
}

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::HandleLoaded(const Ref<TAsset>& asset,
                                                               const std::string& url) {
  // One that went away and came back is answered twice.
  if (url != _source.Url() || !_isLoading || !IsAlive()) {
    return;
  }
  _isLoading = false;
  Show(asset);
  _isReady = true;
  ReadyEvent(*this);
}

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::HandleFailed(const std::string& url) {
  if (url == _source.Url() && _isLoading && IsAlive()) {
    _isLoading = false;
    Show({});
    Debug::Log("GameImage load texture with url {0} failed", url);
    // Subscribed before FailedEvent, so that Release can undo it if a handler sets another source.
    GameResourcesManager::RetryEvent() += {this, &AbstractGameGraphicLoader::HandleRetry};
    FailedEvent(*this);
  }
}

template <class TGraphic, class TAsset>
Rect AbstractGameGraphicLoader<TGraphic, TAsset>::ContentRect() const {
  const Rect local = GetRect().LocalRect();
  const Vector2 center = GetObject().ToWorld()(local.Center());
  return {center.x, center.y, local.width, local.height};
}

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::Awake() {
  // An asset that arrived before Awake stays.
  if (!_isReady) {
    Show({});
  }
}

template <class TGraphic, class TAsset>
void AbstractGameGraphicLoader<TGraphic, TAsset>::OnDestroy() {
  // Emptying _source first makes a late answer fail the url check.
  Release(std::exchange(_source, {}).Url());
}

void GameImageLoader::SetAsset(Image& graphic, const Ref<Sprite>& asset) { graphic.SetSprite(asset); }
void GameImageLoader::ReleaseAsset(const std::string& url) { GameResourcesManager::ReleaseSprite(url); }
void GameImageLoader::LoadAsset(const std::string& url,
                                Callback<void(const Ref<Sprite>&, const std::string&)> success,
                                Callback<void(const std::string&)> fail, bool saveOnDisk) {
  GameResourcesManager::GetSprite(url, std::move(success), std::move(fail), saveOnDisk);
}

void GameRawImageLoader::SetAsset(RawImage& graphic, const Ref<Texture>& asset) { graphic.SetTexture(asset); }
void GameRawImageLoader::ReleaseAsset(const std::string& url) { GameResourcesManager::ReleaseTexture(url); }
void GameRawImageLoader::LoadAsset(const std::string& url,
                                   Callback<void(const Ref<Texture>&, const std::string&)> success,
                                   Callback<void(const std::string&)> fail, bool saveOnDisk) {
  GameResourcesManager::GetTexture(url, std::move(success), std::move(fail), saveOnDisk);
}

// The template's bodies are in this file, so other files can link only to the pairings named here.
template class AbstractGameGraphicLoader<Image, Sprite>;
template class AbstractGameGraphicLoader<RawImage, Texture>;

COMPONENT(GameImageLoader);
COMPONENT(GameRawImageLoader);

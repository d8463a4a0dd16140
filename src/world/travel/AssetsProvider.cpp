/*
 * Holds the atlas of one style and swaps it when another asset has been loaded. `SetAsset` asks
 * for the atlas, `HandleReady` or `HandleFailed` takes the answer, and both end in `SetAtlas`,
 * which tells the listeners. `_asset` is the row whose path is to be released, and `Release` is
 * the one place that gives it back.
 */
#include "world/travel/AssetsProvider.h"

#include "protocol/DicAssets.pb.h"
#include "resources/GameResourcesManager.h"

namespace world {

AssetsProvider::~AssetsProvider() { Release(); }

Ref<SpriteAtlas> AssetsProvider::GetSprites() const {
  ThrowIfDisposed();
  return _atlas;
}

Ref<Texture> AssetsProvider::TryGetTexture(const std::string& name) {
  ThrowIfDisposed();
  if (const auto found = _textures.find(name); found != _textures.end()) {
    return found->second;
  }
  // A name that the atlas lacks isn't remembered, so it is searched for again next time.
  const Ref<Sprite> sprite = _atlas->Find(name);
  if (!sprite) {
    return {};
  }
  const Ref<Texture> texture = Texture::Of(sprite->Texture().Cut(sprite->TextureRect()));
  texture->SetName(name);
  _textures[name] = texture;
  return texture;
}

void AssetsProvider::SetAsset(const Row<protocol::dic::AssetDic>& asset) {
  ThrowIfDisposed();
  // Comes first, so even an empty row is ignored during a load; `ResetToDefault` does break one
  // off.
  if (_isLoading) {
    return;
  }
  if (!asset) {
    ResetToDefault();
  } else if (!_asset || _asset->path() != asset->path()) {
    Release();
    _asset = asset;
    _isLoading = true;
    // The answer may come inside the call.
    GameResourcesManager::GetSpriteAtlas(asset->path(), {this, &AssetsProvider::HandleReady},
                                         {this, &AssetsProvider::HandleFailed}, true);
  }
}

void AssetsProvider::HandleReady(const Ref<SpriteAtlas>& atlas, const std::string& url) {
  // An answer counts only for the path still awaited. After a reset or `Dispose` both conditions
  // fail, and a late atlas is dropped.
  if (_isLoading && _asset && _asset->path() == url) {
    _isLoading = false;
    SetAtlas(atlas);
  }
}

void AssetsProvider::HandleFailed(const std::string& url) {
  if (_isLoading && _asset && _asset->path() == url) {
    ResetToDefault();
  }
}

void AssetsProvider::ResetToDefault() {
  Release();
  SetAtlas(_default);
}

void AssetsProvider::SetAtlas(Ref<SpriteAtlas> atlas) {
  if (_atlas != atlas) {
    _atlas = std::move(atlas);
    // Cleared before the event, so listeners that ask for a texture get one cut from the new
    // atlas.
    _textures.clear();
    ChangedEvent(_atlas);
  }
}

void AssetsProvider::Release() {
  _isLoading = false;
  if (const auto asset = std::exchange(_asset, {})) {
    GameResourcesManager::ReleaseSpriteAtlas(asset->path());
  }
}

void AssetsProvider::Dispose() {
  Release();
  _textures.clear();
  _atlas = nullptr;
  _isDisposed = true;
}

void AssetsProvider::ThrowIfDisposed() const {
  if (_isDisposed) {
    throw std::logic_error("AssetsProvider Name: " + _name);
  }
}

}  // namespace world

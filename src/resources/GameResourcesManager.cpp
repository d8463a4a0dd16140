/*
 * Passes each request for a resource to the fabric of its kind, and each release to the same
 * fabric under the same address. All functions share one set of fabrics, created at the first call
 * to any of them, and one event for retries.
 */
#include "resources/GameResourcesManager.h"

#include "protocol/DicAssets.pb.h"
#include "resources/loaders/GameAnimationLoader.h"
#include "resources/loaders/GameResourcesFabric.h"

namespace GameResourcesManager {
namespace {

// Kinds do not share entries: an address requested both as a texture and as a sprite is handled by
// two fabrics and needs a release in each.
struct Fabrics {
  GameResourcesFabric<GameResourceLoader<Texture>> textures;
  GameResourcesFabric<GameResourceLoader<Sprite>> sprites;
  GameResourcesFabric<GameResourceLoader<SpriteAtlas>> spriteAtlases;
  GameResourcesFabric<GameResourceLoader<TextSpriteSet>> textSprites;
  GameResourcesFabric<GameResourceLoader<AudioClip>> audioClips;
  GameResourcesFabric<GameAnimationLoader> animations;
  Event<const std::string&> retryEvent;
};

// Creation at first use makes the functions independent of the order in which other files
// initialise their statics.
Fabrics& All() {
  // Never destroyed: at the program's end the engine is gone before it.
  static auto& fabrics = *new Fabrics;
  return fabrics;
}

}  // namespace

// The callbacks are taken by value and moved on, so this layer adds no copy of its own. The other
// getters do the same.
void GetTexture(const std::string& url, TextureReadyDelegate callback, ResourceFailedDelegate failCallback,
                bool cacheOnDevice) {
  All().textures.GetResource(url, std::move(callback), std::move(failCallback), cacheOnDevice);
}
void GetSprite(const std::string& url, SpriteReadyDelegate callback, ResourceFailedDelegate failCallback,
               bool cacheOnDevice) {
  All().sprites.GetResource(url, std::move(callback), std::move(failCallback), cacheOnDevice);
}
void GetSpriteAtlas(const std::string& url, SpriteAtlasReadyDelegate callback,
                    ResourceFailedDelegate failCallback, bool cacheOnDevice) {
  All().spriteAtlases.GetResource(url, std::move(callback), std::move(failCallback), cacheOnDevice);
}
void GetRichTextSpriteAsset(const std::string& url, RichTextSpriteAssetReadyDelegate callback,
                            ResourceFailedDelegate failCallback, bool cacheOnDevice) {
  All().textSprites.GetResource(url, std::move(callback), std::move(failCallback), cacheOnDevice);
}
void GetAudioClip(const std::string& url, AudioClipReadyDelegate callback,
                  ResourceFailedDelegate failCallback, bool cacheOnDevice) {
  All().audioClips.GetResource(url, std::move(callback), std::move(failCallback), cacheOnDevice);
}
void GetAnimation(const std::string& url, AnimationReadyDelegate callback,
                  ResourceFailedDelegate failCallback, bool cacheOnDevice) {
  All().animations.GetResource(url, std::move(callback), std::move(failCallback), cacheOnDevice);
}

void ReleaseTexture(const std::string& url) { All().textures.ReleaseResource(url); }
void ReleaseSprite(const std::string& url) { All().sprites.ReleaseResource(url); }
void ReleaseSpriteAtlas(const std::string& url) { All().spriteAtlases.ReleaseResource(url); }
void ReleaseRichTextSpriteAsset(const std::string& url) { All().textSprites.ReleaseResource(url); }
void ReleaseAudioClip(const std::string& url) { All().audioClips.ReleaseResource(url); }
void ReleaseAnimation(const std::string& url) { All().animations.ReleaseResource(url); }

// The asset's path must be the very address that was given to the getter. No kind leads to
// ReleaseSprite: kind 1 is released as a texture, so a picture obtained with GetSprite has to be
// given back through ReleaseSprite directly.
void Release(const protocol::dic::AssetDic& asset) {
  switch (asset.asset_kind_id()) {
    case 1:
      return ReleaseTexture(asset.path());
    case 2:
      return ReleaseAnimation(asset.path());
    case 3:
      return ReleaseAudioClip(asset.path());
    case 4:
      return ReleaseSpriteAtlas(asset.path());
    case 5:
      return ReleaseRichTextSpriteAsset(asset.path());
    // Any other kind is passed over silently, so a new kind that gets loaded needs a case here to
    // be released.
    default:
      return;
  }
}

// Reaches textures and sprites only; atlases, text sprites, sounds and animations are not
// affected.
void ForgetUnused() {
  All().textures.ForgetUnused();
  All().sprites.ForgetUnused();
}

// Hands out the shared event itself, so those who raise it and those who listen meet at the same
// object, which lasts as long as the program.
Event<const std::string&>& RetryEvent() { return All().retryEvent; }

// Covers the same three kinds as the counters below, each in its own brackets; atlases, text
// sprites and sounds do not appear.
std::string GetResourcesInfoString() {
  return "[Textures: \n" + All().textures.GetResourcesInfoString() + "]\n[Sprites: \n" +
         All().sprites.GetResourcesInfoString() + "]\n[Animations: \n" +
         All().animations.GetResourcesInfoString() + "]\n";
}
size_t GetTotalTexturesCount() { return All().textures.TotalResourceCount(); }
size_t GetTotalSpritesCount() { return All().sprites.TotalResourceCount(); }
size_t GetTotalAnimationsCount() { return All().animations.TotalResourceCount(); }

}  // namespace GameResourcesManager

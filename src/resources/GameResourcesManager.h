#pragma once

#include <string>

#include "engine/draw/Sprite.h"
#include "engine/Event.h"
#include "engine/sound/AudioClip.h"
#include "resources/animations/IGameAnimation.h"
#include "resources/bundles/TextSpriteSet.h"

namespace protocol::dic {
class AssetDic;
}

/// The one door to what the content server holds. Each `Get` is balanced by one `Release` with the same
/// address, also if it failed. The callback tells the address, and may come inside the call; either one may
/// be empty.
namespace GameResourcesManager {

using ResourceFailedDelegate = Callback<void(const std::string& resourceUrl)>;
template <class T>
using ReadyDelegate = Callback<void(const Ref<T>&, const std::string& resourceUrl)>;
using TextureReadyDelegate = ReadyDelegate<Texture>;
using SpriteReadyDelegate = ReadyDelegate<Sprite>;
using SpriteAtlasReadyDelegate = ReadyDelegate<SpriteAtlas>;
using RichTextSpriteAssetReadyDelegate = ReadyDelegate<TextSpriteSet>;
using AudioClipReadyDelegate = ReadyDelegate<AudioClip>;
/// Each requester gets a copy of its own, which stands nowhere yet.
using AnimationReadyDelegate = ReadyDelegate<IGameAnimation>;

void GetTexture(const std::string& url, TextureReadyDelegate callback, ResourceFailedDelegate failCallback,
                bool cacheOnDevice);
void GetSprite(const std::string& url, SpriteReadyDelegate callback, ResourceFailedDelegate failCallback,
               bool cacheOnDevice);
void GetSpriteAtlas(const std::string& url, SpriteAtlasReadyDelegate callback,
                    ResourceFailedDelegate failCallback, bool cacheOnDevice);
void GetRichTextSpriteAsset(const std::string& url, RichTextSpriteAssetReadyDelegate callback,
                            ResourceFailedDelegate failCallback, bool cacheOnDevice);
void GetAudioClip(const std::string& url, AudioClipReadyDelegate callback,
                  ResourceFailedDelegate failCallback, bool cacheOnDevice);
void GetAnimation(const std::string& url, AnimationReadyDelegate callback,
                  ResourceFailedDelegate failCallback, bool cacheOnDevice);

void ReleaseTexture(const std::string& url);
void ReleaseSprite(const std::string& url);
void ReleaseSpriteAtlas(const std::string& url);
void ReleaseRichTextSpriteAsset(const std::string& url);
void ReleaseAudioClip(const std::string& url);
void ReleaseAnimation(const std::string& url);
/// By the kind of a static-data asset.
void Release(const protocol::dic::AssetDic& asset);

/// Pictures that nobody uses any more are kept for a while; this lets go of them.
void ForgetUnused();

/// Whoever shows nothing since this address has failed may ask for it once more: somebody else has got it.
/// For
/// "" that holds for all, since the server can be reached again.
Event<const std::string&>& RetryEvent();

/// Textures, sprites and animations with their counts and ages, for the developer menu.
std::string GetResourcesInfoString();
size_t GetTotalTexturesCount();
size_t GetTotalSpritesCount();
size_t GetTotalAnimationsCount();

}  // namespace GameResourcesManager

/*
 * Swaps the picture of a graphic for the one of the same name in an evening style. Resolve turns
 * the authored provider name into a style, asks the GameTable for its provider and hands that to
 * Apply, which each resolver implements for its kind of graphic. Where the provider or the picture
 * is missing, what is shown stays.
 */
#include "ui/skins/SkinResolvers.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/ui/Image.h"
#include "engine/ui/RawImage.h"
#include "framework/config/UIResourceConsts.h"
#include "framework/Debug.h"
#include "ui/GameTable.h"
#include "ui/skins/IAssetsProvider.h"

namespace {

/// The sprite of the provider that has the name of the one shown.
template <class T>
void ShowSameNamed(const Ref<T>& graphic, IAssetsProvider& provider) {
  const Ref<Sprite> shown = graphic ? graphic->GetSprite() : Ref<Sprite>();
  // Without a graphic there is no shown sprite and so no new one either, which keeps SetSprite
  // from being called on nothing.
  if (const Ref<Sprite> sprite = shown ? provider.GetSprites()->Find(shown->Name()) : Ref<Sprite>()) {
    graphic->SetSprite(sprite);
  }
}

}  // namespace

void AbstractSkinResolver::Resolve() {
  if (_providerName == AssetsProviderName::None) {
    Debug::LogWarning("AssetsProviderName not set!");
    return;
  }
  // None has been dealt with above, so what isn't CloudsEvening here is MiscEvening.
  const auto provider = GameTable::Get().GetAssetsProvider(_providerName == AssetsProviderName::CloudsEvening
                                                               ? UIResourceConsts::WORLD_CLOUDS_EVENING_STYLE
                                                               : UIResourceConsts::WORLD_MISC_EVENING_STYLE);
  if (provider) {
    Apply(*provider);
  }
}

void ImageSkinResolver::Apply(IAssetsProvider& provider) { ShowSameNamed(Get<Image>(), provider); }
void SpriteSkinResolver::Apply(IAssetsProvider& provider) { ShowSameNamed(Get<SpriteRenderer>(), provider); }

void RawImageSkinResolver::Apply(IAssetsProvider& provider) {
  const auto image = Get<RawImage>();
  const Ref<Texture> shown = image ? image->GetTexture() : Ref<Texture>();
  // Taken only once, so later calls look up the first name even if the texture put in its place is
  // called something else.
  if (_cachedTextureName.empty() && shown) {
    _cachedTextureName = shown->Name();
  }
  const Ref<Texture> texture =
      _cachedTextureName.empty() ? Ref<Texture>() : provider.TryGetTexture(_cachedTextureName);
  if (!texture) {
    return;
  }
  // Read before SetTexture, and only once: afterwards the shown texture is the replacement.
  if (!_wrapMode && shown) {
    _wrapMode = {shown->WrapX(), shown->WrapY()};
  }
  if (_wrapMode) {
    texture->SetWrap(_wrapMode->first, _wrapMode->second);
  }
  image->SetTexture(texture);
}

COMPONENT(ImageSkinResolver);
COMPONENT(SpriteSkinResolver);
COMPONENT(RawImageSkinResolver);

/*
 * Answers what a stone looks like from two sources: the atlas, searched by the type's name in
 * small letters, and the client's own looks as a fallback. Pictures for particles go through
 * Setup, which hides the renderer if there is none. The own look of THEME must be added before
 * others are asked for, since unknown types end there.
 */
#include "combat/field/StoneSkinProvider.h"

#include <algorithm>

#include "engine/motion/Figures.h"
#include "engine/motion/ParticleRenderer.h"
#include "framework/Debug.h"
#include "protocol/ModCombat.pb.h"

using protocol::combat::StonesTypes;

namespace {

/// "red"; a type that this client doesn't know looks like the fight's own stone.
std::string NameOf(StonesTypes stoneType) {
  std::string name = protocol::combat::StonesTypes_Name(stoneType);
  // Sets the one bit in which capital and small ASCII letters differ: "R" (0x52) becomes "r"
  // (0x72), and small letters stay as they are.
  std::ranges::transform(name, name.begin(),
                         [](char letter) { return static_cast<char>(letter | ('A' ^ 'a')); });
  // Protobuf gives an empty name for a value that the enum doesn't have.
  return name.empty() ? "theme" : name;
}

}  // namespace

void StoneSkinProvider::AddOwn(const StoneAppearanceRecord& look) {
  // A later look for the same type replaces the earlier one, unlike in AddColor.
  _own[look.StoneType] = {look.Sprite, look.Color};
}

const StoneSkinProvider::OwnLook& StoneSkinProvider::OwnLookOf(StonesTypes stoneType) const {
  const auto found = _own.find(stoneType);
  // at() throws if THEME has no look of its own.
  return found == _own.end() ? _own.at(protocol::combat::THEME) : found->second;
}

Color StoneSkinProvider::GetColor(StonesTypes stoneType) const {
  const auto found = _colors.find(stoneType);
  return found == _colors.end() ? OwnLookOf(stoneType).Color : found->second;
}

Ref<Sprite> StoneSkinProvider::FindInAtlas(const std::string& name) const {
  const Ref<Sprite> sprite = _atlas ? _atlas->Find(name) : Ref<Sprite>();
  // Having no atlas is a normal case and stays silent; only a name missing from an existing atlas
  // is logged.
  if (_atlas && !sprite) {
    std::string names;
    for (const auto& other : _atlas->All()) {
      names += (names.empty() ? "" : "\n") + other->Name();
    }
    Debug::LogWarning("Sprite whit name: {0} Not Found. Avail Names: {1}", name, names);
  }
  return sprite;
}

Ref<Sprite> StoneSkinProvider::TryGetSprite(StonesTypes stoneType) const {
  if (stoneType == protocol::combat::EMPTY) {
    return {};
  }
  const Ref<Sprite> sprite = FindInAtlas(NameOf(stoneType));
  return sprite ? sprite : OwnLookOf(stoneType).Sprite;
}

Ref<Figure> StoneSkinProvider::TryGetBurst(StonesTypes stoneType) const {
  return _atlas ? Ref<Figure>() : Figures::Get().Find("burst-" + NameOf(stoneType));
}

Ref<Texture> StoneSkinProvider::GetTexture(const Sprite& sprite) {
  Texture& whole = sprite.Texture();
  // A sprite that fills its texture needs no cutting. Others are cut once and kept by name, so
  // sprites with different pictures need different names.
  if (sprite.TextureRect() == Rect{0, 0, whole.Size().x, whole.Size().y}) {
    return &whole;
  }
  Ref<Texture>& texture = _textures[sprite.Name()];
  if (!texture) {
    texture = Texture::Of(whole.Cut(sprite.TextureRect()));
  }
  return texture;
}

void StoneSkinProvider::Setup(const Ref<Sprite>& sprite, ParticleRenderer& renderer) {
  // Scale 0 hides the particles, and 1 brings back a renderer that an earlier stone left hidden.
  renderer.GetObject().SetLocalScale(sprite ? 1 : 0);
  if (sprite) {
    renderer.Properties().Set("_MainTex", GetTexture(*sprite));
  }
}

void StoneSkinProvider::SetupShardsMaterialProps(StonesTypes stoneType, ParticleRenderer& renderer) {
  Setup(TryGetSprite(stoneType), renderer);
}

void StoneSkinProvider::SetupParticleMaterialProps(StonesTypes stoneType, ParticleRenderer& renderer) {
  Setup(_atlas ? FindInAtlas(NameOf(stoneType) + "_outline") : Ref<Sprite>(), renderer);
}

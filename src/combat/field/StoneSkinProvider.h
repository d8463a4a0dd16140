#pragma once

#include <map>
#include <string>

#include "engine/draw/Sprite.h"
#include "engine/scene/AuthoredRecords.h"

class Figure;
class ParticleRenderer;
namespace protocol::combat {
enum StonesTypes : int;
}

/// How a kind of stones looks, as a template says it.
struct StoneAppearanceRecord {
  Authored<protocol::combat::StonesTypes> StoneType{"_stoneType"};
  Authored<Ref<::Sprite>> Sprite{"_sprite"};
  Authored<::Color> Color{"_color"};
};

/// The looks of one fight's stones: the atlas of its gem set, or the client's own pictures where there is
/// none.
class StoneSkinProvider final : public Object {
 public:
  /// One of the client's own.
  void AddOwn(const StoneAppearanceRecord& look);
  void SetAtlas(Ref<SpriteAtlas> atlas) { _atlas = std::move(atlas); }
  /// The first one for a type counts.
  void AddColor(protocol::combat::StonesTypes stoneType, Color color) { _colors.emplace(stoneType, color); }

  Color GetColor(protocol::combat::StonesTypes stoneType) const;
  /// None for an empty cell.
  Ref<Sprite> TryGetSprite(protocol::combat::StonesTypes stoneType) const;
  /// How the client's own stones burst; none for those of an atlas, which only fly apart.
  Ref<Figure> TryGetBurst(protocol::combat::StonesTypes stoneType) const;

  // Particles that show the stone itself, or its outline. Without a picture they show nothing.

  void SetupShardsMaterialProps(protocol::combat::StonesTypes stoneType, ParticleRenderer& renderer);
  void SetupParticleMaterialProps(protocol::combat::StonesTypes stoneType, ParticleRenderer& renderer);

  void Dispose() override { _textures.clear(); }

 private:
  struct OwnLook {
    Ref<::Sprite> Sprite;
    ::Color Color;
  };

  /// Of a type that this client doesn't know, that of the fight's own stone.
  const OwnLook& OwnLookOf(protocol::combat::StonesTypes stoneType) const;
  Ref<Sprite> FindInAtlas(const std::string& name) const;
  void Setup(const Ref<Sprite>& sprite, ParticleRenderer& renderer);
  /// The sprite alone, cut out of its atlas.
  Ref<Texture> GetTexture(const Sprite& sprite);

  std::map<std::string, Ref<Texture>> _textures;
  std::map<protocol::combat::StonesTypes, OwnLook> _own;
  std::map<protocol::combat::StonesTypes, Color> _colors;
  Ref<SpriteAtlas> _atlas;
};

#pragma once

#include <map>
#include <string>

#include "engine/draw/Sprite.h"

class Figure;
class ParticleRenderer;
namespace protocol::combat {
enum StonesTypes : int;
}

/// The looks of one fight's stones: the atlas of its gem set, or the client's own pictures where there is
/// none.
class StoneSkinProvider final : public Object {
 public:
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
  Ref<Sprite> FindInAtlas(const std::string& name) const;
  void Setup(const Ref<Sprite>& sprite, ParticleRenderer& renderer);
  /// The sprite alone, cut out of its atlas.
  Ref<Texture> GetTexture(const Sprite& sprite);

  std::map<std::string, Ref<Texture>> _textures;
  std::map<protocol::combat::StonesTypes, Color> _colors;
  Ref<SpriteAtlas> _atlas;
};

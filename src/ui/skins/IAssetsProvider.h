#pragma once

#include <string>

#include "engine/Object.h"

class SpriteAtlas;
class Texture;

/// The pictures of one of the world's styles, which can change while the game runs.
class IAssetsProvider {
 public:
  virtual Ref<SpriteAtlas> GetSprites() const = 0;
  /// The picture of this name as a texture of its own; empty if there is none.
  virtual Ref<Texture> TryGetTexture(const std::string& name) = 0;

 protected:
  ~IAssetsProvider() = default;
};

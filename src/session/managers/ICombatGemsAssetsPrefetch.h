#pragma once

#include "engine/Object.h"

class SpriteAtlas;

/// The pictures of the stones, loaded before the first fight: `game->Get<ICombatGemsAssetsPrefetch>()`.
class ICombatGemsAssetsPrefetch {
 public:
  /// None if this set has none, or if it could not be loaded.
  virtual Ref<SpriteAtlas> TryGetGemsSpriteAtlas(uint32_t setId) const = 0;

 protected:
  ~ICombatGemsAssetsPrefetch() = default;
};

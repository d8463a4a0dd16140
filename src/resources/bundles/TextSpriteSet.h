#pragma once

#include "engine/draw/Sprite.h"

/// Pictures that texts show by `<sprite name="x"/>`, as a downloaded asset of its own kind.
class TextSpriteSet final : public Object {
 public:
  explicit TextSpriteSet(Ref<SpriteAtlas> atlas) : _atlas(std::move(atlas)) {}

  const Ref<SpriteAtlas>& Atlas() const { return _atlas; }

 private:
  Ref<SpriteAtlas> _atlas;
};

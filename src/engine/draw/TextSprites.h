#pragma once

#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/Service.h"

/// The pictures that `<sprite name="x"/>` shows in texts, asked by name: first the default set, then the
/// fall-backs in their order, then the client's own pictures.
class TextSprites final : public Service<TextSprites> {
 public:
  const Ref<SpriteAtlas>& Default() const { return _default; }
  void SetDefault(Ref<SpriteAtlas> set);
  void SetFallbacks(std::vector<Ref<SpriteAtlas>> sets);
  /// Empty if no set has it.
  Ref<Sprite> Find(std::string_view name) const;

  /// Changes with the sets: texts laid out before are laid out anew.
  int Version() const { return _version; }

 private:
  Ref<SpriteAtlas> _default;
  std::vector<Ref<SpriteAtlas>> _fallbacks;
  int _version = 0;
};

/*
 * Finds sprites by name in the sets it was given, the first hit counting; both setters raise the
 * version, even if they set the same again.
 */
#include "engine/draw/TextSprites.h"

#include "engine/draw/Pictures.h"

void TextSprites::SetDefault(Ref<SpriteAtlas> set) {
  _default = std::move(set);
  ++_version;
}

void TextSprites::SetFallbacks(std::vector<Ref<SpriteAtlas>> sets) {
  _fallbacks = std::move(sets);
  ++_version;
}

Ref<Sprite> TextSprites::Find(std::string_view name) const {
  // Without a default set the search goes on.
  if (auto sprite = _default ? _default->Find(name) : Ref<Sprite>()) {
    return sprite;
  }
  for (const auto& set : _fallbacks) {
    if (auto sprite = set ? set->Find(name) : Ref<Sprite>()) {
      return sprite;
    }
  }
  return Pictures::Get().Find(name);
}

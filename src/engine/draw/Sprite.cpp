/*
 * Holds parts of textures with their pivots and outlines, and a collection that finds them by
 * name.
 */
#include "engine/draw/Sprite.h"

// The texture is copied rather than moved into the other constructor, since its size is read in
// the same call.
Sprite::Sprite(std::string_view name, Ref<::Texture> texture)
    : Sprite(name, texture, {0, 0, texture->Size().x, texture->Size().y}) {}

Sprite::Sprite(std::string_view name, Ref<::Texture> texture, const Rect& rect, Vector2 pivot)
    : _name(name), _texture(std::move(texture)), _rect(rect), _pivot(pivot) {}

std::vector<Vector2> Sprite::Outline() const {
  if (!_outline.empty()) {
    return _outline;
  }
  const Rect rect = LocalRect();
  return {rect.Min(), {rect.Right(), rect.y}, rect.Max(), {rect.x, rect.Top()}};
}

// The key is the name at this moment; a later SetName on the sprite doesn't move it.
void SpriteAtlas::Add(Ref<Sprite> sprite) { _sprites[sprite->Name()] = sprite; }

Ref<Sprite> SpriteAtlas::Find(std::string_view name) const {
  const auto found = _sprites.find(name);
  return found == _sprites.end() ? Ref<Sprite>() : found->second;
}

std::vector<Ref<Sprite>> SpriteAtlas::All() const {
  std::vector<Ref<Sprite>> all;
  for (const auto& [name, sprite] : _sprites) {
    all.push_back(sprite);
  }
  return all;
}

#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Texture.h"
#include "engine/scene/FromText.h"

/// A named part of a texture, with the point on which it hangs.
class Sprite final : public Object {
 public:
  Sprite(std::string_view name, Ref<::Texture> texture);
  Sprite(std::string_view name, Ref<::Texture> texture, const Rect& rect, Vector2 pivot = {0.5f, 0.5f});

  const std::string& Name() const { return _name; }
  void SetName(std::string_view name) { _name = name; }
  ::Texture& Texture() const { return *_texture; }
  /// In pixels of the texture, from its lower left.
  const Rect& TextureRect() const { return _rect; }
  /// Natural size; one unit is one pixel.
  Vector2 Size() const { return _rect.Size(); }
  /// A share of its size.
  Vector2 Pivot() const { return _pivot; }
  /// Seen from the pivot.
  Rect LocalRect() const {
    return {-_pivot.x * _rect.width, -_pivot.y * _rect.height, _rect.width, _rect.height};
  }

  /// The edges that keep their size when the sprite is drawn sliced.
  struct Border {
    float left = 0, bottom = 0, right = 0, top = 0;
  };
  const Border& Edges() const { return _border; }
  void SetEdges(const Border& border) { _border = border; }

  /// What takes hits, as a polygon seen from the pivot; the whole rectangle if it has none of its own.
  std::vector<Vector2> Outline() const;
  void SetOutline(std::vector<Vector2> outline) { _outline = std::move(outline); }

 private:
  std::string _name;
  Ref<::Texture> _texture;
  Rect _rect;
  Vector2 _pivot;
  Border _border;
  std::vector<Vector2> _outline;
};

/// Sprites by their exact names.
class SpriteAtlas final : public Object {
 public:
  explicit SpriteAtlas(std::string_view name = {}) : _name(name) {}

  const std::string& Name() const { return _name; }
  /// Replaces one of the same name.
  void Add(Ref<Sprite> sprite);
  /// Empty if it has none of that name.
  Ref<Sprite> Find(std::string_view name) const;
  size_t Count() const { return _sprites.size(); }
  /// In the order of their names.
  std::vector<Ref<Sprite>> All() const;

 private:
  std::string _name;
  std::map<std::string, Ref<Sprite>, std::less<>> _sprites;
};

namespace detail {

/// By the name of a picture.
template <>
struct FromText<Ref<Sprite>> {
  static constexpr std::string_view WANTED = "the name of a picture";
  static std::optional<Ref<Sprite>> Read(std::string_view text);
};

}  // namespace detail

#pragma once

#include <pango/pango.h>

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Sprite.h"
#include "engine/Geometry.h"

/// A text parted from its tags. Places count in bytes of `plain`.
struct TextMarkup {
  struct Range {
    size_t begin = 0;
    size_t end = std::string::npos;
    bool Holds(size_t place) const { return place >= begin && place < end; }
  };
  struct ColorRange : Range {
    Color color;
  };
  struct Link : Range {
    std::string id;
  };
  struct InlineSprite {
    size_t place;
    Ref<Sprite> sprite;
    float size;
  };

  std::string plain;
  /// An inner one stands behind the outer ones.
  std::vector<ColorRange> colors;
  std::vector<Link> links;
  std::vector<InlineSprite> sprites;
  /// Weights, sizes, lines and the room for sprites.
  PangoAttrList* attributes = pango_attr_list_new();

  TextMarkup() = default;
  ~TextMarkup() { pango_attr_list_unref(attributes); }
  TextMarkup(const TextMarkup&) = delete;

  /// `size` is that of the text around the tags.
  void Read(std::string_view text, bool isRich, float size);
};

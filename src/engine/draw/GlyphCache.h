#pragma once

#include <cairo.h>

#include <cstdint>
#include <unordered_map>

#include "engine/draw/TexturePages.h"

/// A letter as it lies in a page. `left` and `top` lead from its place on the line to the upper left of its
/// box, in pixels.
struct GlyphPlace {
  TexturePlace place;
  int left = 0, top = 0, width = 0, height = 0;
  /// Has colours of its own, which a text's colour doesn't change.
  bool isColored = false;
};

/// The letters that have been seen lately, drawn for whole pixels.
class GlyphCache {
 public:
  explicit GlyphCache(TexturePages& pages) : _pages(pages) {}

  void BeginFrame();
  /// A letter, moved right by so many quarters of a pixel; with an outline it is that much larger to all
  /// sides.
  const GlyphPlace& Find(cairo_scaled_font_t* font, unsigned long glyph, int quarters, float outline);

 private:
  struct Key {
    cairo_scaled_font_t* font;
    uint32_t glyph;
    uint16_t outline;
    uint8_t quarters;
    bool operator==(const Key&) const = default;
  };
  struct Hash {
    size_t operator()(const Key& key) const;
  };
  struct Glyph {
    GlyphPlace place;
    TexturePages::Slot slot;
    /// Like a blank: has no pixels, so it needs no room.
    bool isEmpty = false;
  };
  Glyph Draw(const Key& key);

  TexturePages& _pages;
  std::unordered_map<Key, Glyph, Hash> _glyphs;
};

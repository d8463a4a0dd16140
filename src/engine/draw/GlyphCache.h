#pragma once

#include <cairo.h>

#include <cstdint>
#include <optional>
#include <stop_token>
#include <unordered_map>
#include <vector>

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
  ~GlyphCache() { _job.request_stop(); }
  GlyphCache(const GlyphCache&) = delete;

  void BeginFrame();
  /// A letter, moved right by so many quarters of a pixel; with an outline it is that much larger to all
  /// sides.
  const GlyphPlace& Find(cairo_scaled_font_t* font, unsigned long glyph, int quarters, float outline);
  /// How many the frame had to draw, since nobody had expected them.
  int DrawnCount() const { return _drawnCount; }
  /// It will be seen in a moment: draws it in the background.
  void Expect(cairo_scaled_font_t* font, unsigned long glyph, int quarters, float outline);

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
  /// Without pixels it is a blank.
  struct Drawing {
    GlyphPlace place;
    /// How much of each pixel is covered, row by row: a quarter of the memory that colours take.
    std::vector<uint8_t> cover;
    /// Of a sign that has its own.
    Bitmap colors;
    Bitmap Pixels() const;
  };
  static Key KeyOf(cairo_scaled_font_t* font, unsigned long glyph, int quarters, float outline);
  // From any thread.
  static GlyphPlace Measure(const Key& key);
  static Drawing Draw(const Key& key);
  Glyph Store(const Drawing& drawing);
  /// Has workers draw it for this frame.
  Glyph Ask(const Key& key);
  void DrawExpected();

  TexturePages& _pages;
  std::unordered_map<Key, Glyph, Hash> _glyphs;
  /// What was expected; none while it is being drawn. It stays, since it takes little memory and is seen
  /// again.
  std::unordered_map<Key, std::optional<Drawing>, Hash> _ahead;
  std::vector<Key> _expected;
  int _drawnCount = 0;
  std::stop_source _job{std::nostopstate};
};

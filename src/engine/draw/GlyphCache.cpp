#include "engine/draw/GlyphCache.h"

#include <cairo-ft.h>

#include <algorithm>
#include <cmath>

#include "engine/draw/CairoBitmap.h"

namespace {

constexpr int MAX_SIZE = 2000;
/// How often letters whose room was given away are forgotten, in frames.
constexpr int64_t CLEANING = 300;

bool HasColors(const Bitmap& bitmap) {
  return std::any_of(bitmap.pixels.begin(), bitmap.pixels.end(), [](uint32_t pixel) {
    return (pixel & 0xff) != (pixel >> 8 & 0xff) || (pixel & 0xff) != (pixel >> 16 & 0xff);
  });
}

/// Signs with colours of their own are bitmaps. Cairo would trace their shape, in one colour.
bool HasOutlines(cairo_scaled_font_t* font) {
  const FT_Face face = cairo_ft_scaled_font_lock_face(font);
  const bool isScalable = face && FT_IS_SCALABLE(face);
  cairo_ft_scaled_font_unlock_face(font);
  return isScalable;
}

}  // namespace

size_t GlyphCache::Hash::operator()(const Key& key) const {
  size_t hash = std::hash<void*>()(key.font);
  for (const size_t part : {size_t{key.glyph}, size_t{key.outline}, size_t{key.quarters}}) {
    hash = (hash ^ part) * 0x9e3779b97f4a7c15u;
  }
  return hash;
}

void GlyphCache::BeginFrame() {
  if (_pages.Frame() % CLEANING == 0) {
    std::erase_if(_glyphs, [this](const auto& entry) {
      return !entry.second.isEmpty && !_pages.IsValid(entry.second.slot);
    });
  }
}

const GlyphPlace& GlyphCache::Find(cairo_scaled_font_t* font, unsigned long glyph, int quarters,
                                   float outline) {
  const Key key{font, static_cast<uint32_t>(glyph),
                static_cast<uint16_t>(std::clamp(std::lround(outline * 8), 0L, 65535L)),
                static_cast<uint8_t>(quarters)};
  Glyph& found = _glyphs[key];
  if (found.isEmpty) {
    return found.place;
  }
  if (_pages.IsValid(found.slot)) {
    _pages.Touch(found.slot);
  } else {
    found = Draw(key);
  }
  return found.place;
}

GlyphCache::Glyph GlyphCache::Draw(const Key& key) {
  const double outline = key.outline / 8.0;
  cairo_glyph_t glyph{key.glyph, 0, 0};
  cairo_text_extents_t extents;
  cairo_scaled_font_glyph_extents(key.font, &glyph, 1, &extents);
  Glyph drawn;
  drawn.isEmpty = true;
  if (extents.width <= 0 || extents.height <= 0 || extents.width > MAX_SIZE || extents.height > MAX_SIZE) {
    return drawn;
  }
  const double shift = key.quarters / 4.0;
  GlyphPlace& place = drawn.place;
  place.left = static_cast<int>(std::floor(extents.x_bearing + shift - outline)) - 1;
  place.top = static_cast<int>(std::floor(extents.y_bearing - outline)) - 1;
  place.width =
      static_cast<int>(std::ceil(extents.x_bearing + shift + extents.width + outline)) + 1 - place.left;
  place.height = static_cast<int>(std::ceil(extents.y_bearing + extents.height + outline)) + 1 - place.top;

  CairoBitmap canvas(place.width, place.height);
  cairo_t* cairo = canvas.Context();
  cairo_set_scaled_font(cairo, key.font);
  cairo_set_source_rgb(cairo, 1, 1, 1);
  glyph.x = shift - place.left;
  glyph.y = -place.top;
  if (HasOutlines(key.font)) {
    // Cairo shows letters on whole pixels only, but fills paths wherever they are.
    cairo_glyph_path(cairo, &glyph, 1);
    if (key.outline > 0) {
      cairo_set_line_width(cairo, 2 * outline);
      cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
      cairo_stroke_preserve(cairo);
    }
    cairo_fill(cairo);
  } else if (key.outline == 0) {
    cairo_show_glyphs(cairo, &glyph, 1);
  }
  Bitmap bitmap = canvas.Take();
  if (std::all_of(bitmap.pixels.begin(), bitmap.pixels.end(), [](uint32_t pixel) { return pixel == 0; })) {
    return drawn;
  }
  drawn.isEmpty = false;
  place.isColored = HasColors(bitmap);
  drawn.slot = _pages.Store(std::move(bitmap), false);
  place.place = drawn.slot.place;
  return drawn;
}

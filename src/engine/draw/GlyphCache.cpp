/*
 * Keeps drawn letters in texture pages under their font, sign, quarter of a pixel and outline.
 * Find answers from the cache while the letter's slot is valid; else it stores a drawing made
 * ahead, or Ask measures the letter, reserves its room and has it drawn. Expect collects letters,
 * and BeginFrame hands them to a background job, one batch at a time. Keys hold the bare address
 * of a font, so a font must outlive its entries.
 */
#include "engine/draw/GlyphCache.h"

#include <cairo-ft.h>

#include <algorithm>
#include <cmath>

#include "engine/draw/CairoBitmap.h"
#include "engine/io/Workers.h"

namespace {

// Letters that are wider or higher, in pixels, are treated as blanks.
constexpr int MAX_SIZE = 2000;
/// How often letters whose room was given away are forgotten, in frames.
constexpr int64_t CLEANING = 300;

bool HasColors(const Bitmap& bitmap) {
  // Grey has equal red, green and blue. Such a sign takes the text's colour, as it was drawn in
  // white.
  return std::any_of(bitmap.pixels.begin(), bitmap.pixels.end(), [](uint32_t pixel) {
    return (pixel & 0xff) != (pixel >> 8 & 0xff) || (pixel & 0xff) != (pixel >> 16 & 0xff);
  });
}

/// Signs with colours of their own are bitmaps. Cairo would trace their shape, in one colour.
bool HasOutlines(cairo_scaled_font_t* font) {
  // The face is locked while it is looked at, and each lock needs its unlock.
  const FT_Face face = cairo_ft_scaled_font_lock_face(font);
  const bool isScalable = face && FT_IS_SCALABLE(face);
  cairo_ft_scaled_font_unlock_face(font);
  return isScalable;
}

/// How much of each pixel it covers; a line of the outline's width goes around it.
std::vector<uint8_t> DrawCover(cairo_scaled_font_t* font, const cairo_glyph_t& glyph, double outline,
                               int width, int height) {
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_A8, width, height);
  cairo_t* cairo = cairo_create(surface);
  cairo_set_scaled_font(cairo, font);
  // Cairo shows letters on whole pixels only, but fills paths wherever they are.
  cairo_glyph_path(cairo, &glyph, 1);
  if (outline > 0) {
    // Half of a line lies inside the letter, so an outline of 3 needs a line of 6. The path is
    // preserved for the fill that follows.
    cairo_set_line_width(cairo, 2 * outline);
    cairo_set_line_join(cairo, CAIRO_LINE_JOIN_ROUND);
    cairo_stroke_preserve(cairo);
  }
  cairo_fill(cairo);
  cairo_destroy(cairo);
  // Cairo may hold back drawing until it is flushed, and the bytes are read directly.
  cairo_surface_flush(surface);
  std::vector<uint8_t> cover(static_cast<size_t>(width) * static_cast<size_t>(height));
  for (int y = 0; y < height; ++y) {
    // Row by row, as Cairo may pad its rows: the stride can exceed the width.
    std::copy_n(cairo_image_surface_get_data(surface) + y * cairo_image_surface_get_stride(surface), width,
                cover.begin() + y * width);
  }
  cairo_surface_destroy(surface);
  return cover;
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
  _drawnCount = 0;
  DrawExpected();
  // A slot that is no longer valid has lost its pixels. Blanks have no slot and stay.
  if (_pages.Frame() % CLEANING == 0) {
    std::erase_if(_glyphs, [this](const auto& entry) {
      return !entry.second.isEmpty && !_pages.IsValid(entry.second.slot);
    });
  }
}

GlyphCache::Key GlyphCache::KeyOf(cairo_scaled_font_t* font, unsigned long glyph, int quarters,
                                  float outline) {
  // Outlines count in eighths of a pixel, so 1.5 becomes 12 and near values share an entry.
  // Clamping keeps the number within 16 bits.
  return {font, static_cast<uint32_t>(glyph),
          static_cast<uint16_t>(std::clamp(std::lround(outline * 8), 0L, 65535L)),
          static_cast<uint8_t>(quarters)};
}

const GlyphPlace& GlyphCache::Find(cairo_scaled_font_t* font, unsigned long glyph, int quarters,
                                   float outline) {
  const Key key = KeyOf(font, glyph, quarters, outline);
  Glyph& found = _glyphs[key];
  // A new entry isn't marked as empty, so it goes on to be drawn.
  if (found.isEmpty) {
    return found.place;
  }
  if (_pages.IsValid(found.slot)) {
    _pages.Touch(found.slot);
  } else {
    const auto ahead = _ahead.find(key);
    // An entry without a drawing is still waiting or in work; the frame can't wait for it and asks
    // for its own.
    found = ahead != _ahead.end() && ahead->second ? Store(*ahead->second) : Ask(key);
  }
  return found.place;
}

void GlyphCache::Expect(cairo_scaled_font_t* font, unsigned long glyph, int quarters, float outline) {
  const Key key = KeyOf(font, glyph, quarters, outline);
  // The entry is made at once, without a drawing, so a second call for the same letter adds
  // nothing.
  if (_ahead.try_emplace(key).second) {
    _expected.push_back(key);
  }
}

void GlyphCache::DrawExpected() {
  // A job that can be stopped is still under way; what is expected meanwhile waits for a later
  // frame.
  if (_expected.empty() || _job.stop_possible()) {
    return;
  }
  // Both functions hold the lists, so these live until the last of them is gone.
  const auto keys = std::make_shared<std::vector<Key>>(std::exchange(_expected, {}));
  const auto drawings = std::make_shared<std::vector<Drawing>>();
  _job = Workers::Get().Start(
      [keys, drawings](const std::stop_token& stop) {
        for (size_t i = 0; i < keys->size() && !stop.stop_requested(); ++i) {
          drawings->push_back(Draw((*keys)[i]));
        }
      },
      [this, keys, drawings] {
        // Lets a later frame start the next batch.
        _job = std::stop_source(std::nostopstate);
        // Counts the drawings, not the keys: after a stop there can be fewer.
        for (size_t i = 0; i < drawings->size(); ++i) {
          _ahead[(*keys)[i]] = std::move((*drawings)[i]);
        }
      });
}

GlyphPlace GlyphCache::Measure(const Key& key) {
  const cairo_glyph_t glyph{key.glyph, 0, 0};
  cairo_text_extents_t extents;
  cairo_scaled_font_glyph_extents(key.font, &glyph, 1, &extents);
  GlyphPlace place;
  // A place without width stands for a blank from here on.
  if (extents.width <= 0 || extents.height <= 0 || extents.width > MAX_SIZE || extents.height > MAX_SIZE) {
    return place;
  }
  const double outline = key.outline / 8.0;
  const double shift = key.quarters / 4.0;
  // Rounds outwards and adds a pixel on each side for soft edges. A bearing of 1.3, a shift of 0.5
  // and a width of 8 give a left of 0 and a width of 11.
  place.left = static_cast<int>(std::floor(extents.x_bearing + shift - outline)) - 1;
  place.top = static_cast<int>(std::floor(extents.y_bearing - outline)) - 1;
  place.width =
      static_cast<int>(std::ceil(extents.x_bearing + shift + extents.width + outline)) + 1 - place.left;
  place.height = static_cast<int>(std::ceil(extents.y_bearing + extents.height + outline)) + 1 - place.top;
  return place;
}

GlyphCache::Drawing GlyphCache::Draw(const Key& key) {
  Drawing drawn{Measure(key), {}, {}};
  const GlyphPlace& place = drawn.place;
  if (place.width == 0) {
    return drawn;
  }
  // Moves the letter's origin into the box: with a left of -2 and two quarters it stands at 2.5.
  const cairo_glyph_t glyph{key.glyph, key.quarters / 4.0 - place.left, static_cast<double>(-place.top)};
  if (HasOutlines(key.font)) {
    drawn.cover = DrawCover(key.font, glyph, key.outline / 8.0, place.width, place.height);
  } else if (key.outline == 0) {
    CairoBitmap canvas(place.width, place.height);
    cairo_set_scaled_font(canvas.Context(), key.font);
    cairo_set_source_rgb(canvas.Context(), 1, 1, 1);
    cairo_show_glyphs(canvas.Context(), &glyph, 1);
    drawn.colors = canvas.Take();
    drawn.place.isColored = HasColors(drawn.colors);
  }
  return drawn;
}

Bitmap GlyphCache::Drawing::Pixels() const {
  if (cover.empty()) {
    return colors;
  }
  Bitmap bitmap(place.width, place.height);
  // Spreads the share over four bytes: 0x80 becomes 0x80808080, premultiplied white at half
  // strength.
  std::ranges::transform(cover, bitmap.pixels.begin(), [](uint32_t share) { return share * 0x01010101u; });
  return bitmap;
}

GlyphCache::Glyph GlyphCache::Store(const Drawing& drawing) {
  Glyph stored{drawing.place, {}, true};
  Bitmap bitmap = drawing.Pixels();
  // Without a visible pixel no room is taken, and the entry stays marked as empty.
  if (std::ranges::any_of(bitmap.pixels, [](uint32_t pixel) { return pixel != 0; })) {
    stored.isEmpty = false;
    stored.slot = _pages.Store({std::move(bitmap), false});
    stored.place.place = stored.slot.place;
  }
  return stored;
}

GlyphCache::Glyph GlyphCache::Ask(const Key& key) {
  ++_drawnCount;
  // Measuring is enough to reserve the room, so the place is known before the pixels are.
  const GlyphPlace place = Measure(key);
  if (place.width == 0 || !HasOutlines(key.font)) {
    // Only its drawing tells whether a sign has colours of its own.
    return Store(Draw(key));
  }
  // The key is copied, as the function may run after this call has returned.
  const auto draw = [key] { return TexturePages::Framed(Draw(key).Pixels(), false); };
  Glyph asked{place, _pages.Draw(place.width, place.height, draw), false};
  asked.place.place = asked.slot.place;
  return asked;
}

/*
 * Draws emoji side by side into one PNG, each in a square of the given size. DrawEmoji makes the
 * strip and moves the origin one square on after each emoji, while DrawInto lays one out at the
 * font's fixed size and scales it to fit.
 */
#include "practice/content/EmojiPicture.h"

#include <pango/pangocairo.h>

#include <algorithm>
#include <memory>

#include "engine/draw/CairoBitmap.h"

namespace practice {
namespace {

struct Unref {
  void operator()(void* object) const { g_object_unref(object); }
};
template <class T>
using Owned = std::unique_ptr<T, Unref>;

// The bitmap font has this size only; a larger wish would leave it as small.
constexpr int FONT_SIZE = 109;

void DrawInto(cairo_t* context, PangoContext* fonts, const std::string& emoji, int size) {
  const Owned<PangoLayout> layout(pango_layout_new(fonts));
  const std::unique_ptr<PangoFontDescription, decltype(&pango_font_description_free)> font(
      pango_font_description_from_string("Noto Color Emoji"), &pango_font_description_free);
  pango_font_description_set_absolute_size(font.get(), FONT_SIZE * PANGO_SCALE);
  pango_layout_set_font_description(layout.get(), font.get());
  pango_layout_set_text(layout.get(), emoji.data(), static_cast<int>(emoji.size()));
  PangoRectangle ink;
  pango_layout_get_pixel_extents(layout.get(), &ink, nullptr);
  // The 1 keeps the divisor from being 0 when the layout has no ink.
  const double scale = static_cast<double>(size) / std::max({ink.width, ink.height, 1});
  cairo_save(context);
  cairo_scale(context, scale, scale);
  // Counted in units before scaling: with size 64 and ink of 100 by 128 the scale is 0.5 and the
  // square 128 wide, so x moves by 14 less ink.x.
  cairo_translate(context, (size / scale - ink.width) / 2 - ink.x, (size / scale - ink.height) / 2 - ink.y);
  pango_cairo_show_layout(context, layout.get());
  // Takes the scale back, without which the caller's step of one square would be scaled too.
  cairo_restore(context);
}

}  // namespace

std::string DrawEmoji(const std::vector<std::string>& emoji, int size) {
  // Each thread needs its own; the engine's belong to the main one.
  thread_local const Owned<PangoFontMap> map(pango_cairo_font_map_new());
  const Owned<PangoContext> fonts(pango_font_map_create_context(map.get()));
  CairoBitmap bitmap(size * static_cast<int>(emoji.size()), size);
  for (const std::string& sign : emoji) {
    DrawInto(bitmap.Context(), fonts.get(), sign, size);
    cairo_translate(bitmap.Context(), size, 0);
  }
  return bitmap.Take().ToPng();
}

}  // namespace practice

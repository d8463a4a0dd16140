#pragma once

#include <cairo.h>
#include <pango/pango.h>

#include <string_view>

/// The fonts behind all texts: one point is one unit, letters keep their true widths at every size.
namespace Fonts {

PangoContext* Context();

/// By a name of the style file or a family with its weight: "Manrope SemiBold". A font that isn't installed
/// is told once, and another takes its place. Lasts for ever.
const PangoFontDescription* Find(std::string_view name);
const PangoFontDescription* Emoji(int size);

/// The same font at another size, for letters to be drawn from. Lasts for ever.
cairo_scaled_font_t* Scaled(PangoFont* font, float scale);

}  // namespace Fonts

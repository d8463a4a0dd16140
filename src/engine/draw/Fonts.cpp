/*
 * Sets up Pango and Cairo so that letters keep their natural widths, and hands out fonts that stay
 * for the whole run. Find turns a name into a description, looking it up in the style first, and
 * Scaled turns a loaded font into one that Cairo can draw at another size. Results are kept in
 * static maps without a lock, so calls to Find and to Scaled must not overlap with others of their
 * kind.
 */
#include "engine/draw/Fonts.h"

#include <pango/pangocairo.h>

#include <map>
#include <string>

#include "engine/draw/CairoBitmap.h"
#include "engine/draw/Looks.h"
#include "engine/Log.h"

namespace {

constexpr const char* EMOJI_FONT = "Noto Color Emoji";

/// Pango silently takes another family where one is missing.
void TellIfMissing(const PangoFontDescription* wanted) {
  // Loads the nearest match and compares its family, whatever the case of its letters, and its
  // weight with what was asked for.
  PangoFont* font = pango_context_load_font(Fonts::Context(), wanted);
  PangoFontDescription* found = font ? pango_font_describe(font) : nullptr;
  const bool isFound = found &&
                       g_ascii_strcasecmp(pango_font_description_get_family(found),
                                          pango_font_description_get_family(wanted)) == 0 &&
                       pango_font_description_get_weight(found) == pango_font_description_get_weight(wanted);
  if (!isFound) {
    char* name = pango_font_description_to_string(wanted);
    Log::Error(std::string("The font ") + name + " isn't installed");
    g_free(name);
  }
  // Both calls accept null, which is what is left when no font could be loaded.
  pango_font_description_free(found);
  g_clear_object(&font);
}

/// A drawing adds options of its own to its font's, which gives another font. Several threads draw letters,
/// and Cairo breaks off when one gives up the last hold on such a font while another takes it up: so it is
/// this one that is held.
cairo_scaled_font_t* AsDrawn(cairo_scaled_font_t* font) {
  const CairoBitmap canvas(1, 1);
  cairo_set_scaled_font(canvas.Context(), font);
  // The canvas owns the font it answers with and is gone after this line, so a reference of our
  // own is taken.
  return cairo_scaled_font_reference(cairo_get_scaled_font(canvas.Context()));
}

}  // namespace

PangoContext* Fonts::Context() {
  static PangoContext* const context = [] {
    PangoFontMap* map = pango_cairo_font_map_new();
    // At 72 dots per inch a point is one unit: size 24 is 24 units high.
    pango_cairo_font_map_set_resolution(PANGO_CAIRO_FONT_MAP(map), 72);
    PangoContext* made = pango_font_map_create_context(map);
    cairo_font_options_t* options = cairo_font_options_create();
    // Rounded metrics would make widths depend on the size, and a text would break its lines
    // differently when scaled.
    cairo_font_options_set_hint_metrics(options, CAIRO_HINT_METRICS_OFF);
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_antialias(options, CAIRO_ANTIALIAS_GRAY);
    pango_cairo_context_set_font_options(made, options);
    cairo_font_options_destroy(options);
    // Pango would otherwise move letters to whole units.
    pango_context_set_round_glyph_positions(made, FALSE);
    return made;
  }();
  return context;
}

const PangoFontDescription* Fonts::Find(std::string_view name) {
  static std::map<std::string, PangoFontDescription*, std::less<>> descriptions;
  const std::string_view font = Looks::Get().Font(name);
  // The map's comparison accepts a view, so a string is made only for a name that is new.
  auto found = descriptions.find(font);
  if (found == descriptions.end()) {
    const std::string written(font);
    found = descriptions.emplace(written, pango_font_description_from_string(written.c_str())).first;
    // Runs once per description, which keeps the log from repeating itself.
    TellIfMissing(found->second);
  }
  return found->second;
}

const PangoFontDescription* Fonts::Emoji(int size) {
  static PangoFontDescription* const description = [size] {
    PangoFontDescription* made = pango_font_description_from_string(EMOJI_FONT);
    pango_font_description_set_absolute_size(made, static_cast<double>(size) * PANGO_SCALE);
    TellIfMissing(made);
    return made;
  }();
  return description;
}

cairo_scaled_font_t* Fonts::Scaled(PangoFont* font, float scale) {
  static std::map<std::pair<PangoFont*, float>, cairo_scaled_font_t*> fonts;
  // A reference into the map: a new entry starts as null and is filled below.
  cairo_scaled_font_t*& scaled = fonts[{font, scale}];
  if (!scaled) {
    // Held for ever, as the address is the key.
    g_object_ref(font);
    cairo_scaled_font_t* natural = pango_cairo_font_get_scaled_font(PANGO_CAIRO_FONT(font));
    cairo_matrix_t matrix;
    cairo_matrix_t identity;
    cairo_scaled_font_get_font_matrix(natural, &matrix);
    cairo_matrix_init_identity(&identity);
    cairo_matrix_t larger;
    cairo_matrix_init_scale(&larger, static_cast<double>(scale), static_cast<double>(scale));
    // The size lies in the font's matrix: 20 units at a scale of 1.5 give a font of 30 pixels. The
    // other matrix stays the identity, so nothing is scaled twice.
    cairo_matrix_multiply(&matrix, &matrix, &larger);
    cairo_font_options_t* options = cairo_font_options_create();
    cairo_scaled_font_get_font_options(natural, options);
    // Draws level strokes on whole pixels; widths stay true.
    cairo_font_options_set_hint_style(options, CAIRO_HINT_STYLE_SLIGHT);
    cairo_scaled_font_t* plain =
        cairo_scaled_font_create(cairo_scaled_font_get_font_face(natural), &matrix, &identity, options);
    scaled = AsDrawn(plain);
    // What AsDrawn returned has its own reference, so this one can go.
    cairo_scaled_font_destroy(plain);
    cairo_font_options_destroy(options);
  }
  return scaled;
}

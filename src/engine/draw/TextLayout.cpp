/*
 * Lays out a text with Pango and keeps the result until something it depends on changes. The
 * stages call each other: Prepare builds the layout from text and style, Measured finds its size
 * at a width, Fit settles wrapping, cutting and alignment for the box, and Place turns the lines
 * into letters, strokes and sprites. Setters drop only the stages they spoil. Inside and in
 * PlacedText y runs down; the points and rectangles of the other public methods have y up. Const
 * methods fill the same state, so two threads must not ask one layout at once.
 */
#include "engine/draw/TextLayout.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "engine/draw/LaidText.h"
#include "engine/draw/PlacedText.h"
#include "engine/draw/TextSprites.h"

namespace {

// Times PANGO_SCALE, which is 1024, this is 2^30 and still fits an int; wider requests are cut
// down to it.
constexpr int MAX_UNITS = 1 << 20;

float FromPango(int units) { return static_cast<float>(units) / PANGO_SCALE; }
int ToPango(float units) {
  return static_cast<int>(std::min(units, static_cast<float>(MAX_UNITS)) * PANGO_SCALE);
}

/// 0 at the beginning, 1 at the end.
float ShareOf(TextAlign align) {
  return align == TextAlign::LEFT ? 0.0f : align == TextAlign::RIGHT ? 1.0f : 0.5f;
}
float ShareOf(VerticalAlign align) {
  return align == VerticalAlign::TOP ? 0.0f : align == VerticalAlign::BOTTOM ? 1.0f : 0.5f;
}

}  // namespace

struct TextLayout::State {
  std::string text;
  TextStyle style;
  Vector2 box;

  // What follows is made when it is asked for.
  int spritesVersion = 0;
  // Depends on the text, the style and the inline sprites but not on the box, so a new box keeps
  // it together with its measures.
  std::unique_ptr<LaidText> laid;
  bool isFitted = false;
  /// From the box's upper left to that of the lines.
  Vector2 shift;
  // Its letters point to the fonts of the layout's runs without holding them, and its places
  // belong to one fit. So it is dropped wherever `isFitted` is cleared.
  std::optional<PlacedText> placed;

  ~State() { Forget(); }

  void Forget() {
    LaidText::Keep(std::move(laid));
    isFitted = false;
    placed.reset();
  }

  void Prepare() {
    // Only a text with inline sprites depends on the version of TextSprites; others stay as they
    // are when it changes.
    if (laid && (laid->markup.sprites.empty() || spritesVersion == TextSprites::Get().Version())) {
      return;
    }
    Forget();
    laid = LaidText::Of(text, style);
    spritesVersion = laid->markup.sprites.empty() ? 0 : TextSprites::Get().Version();
  }

  Vector2 Measured(float width) {
    Prepare();
    // A known size leaves the layout untouched, and the fit with it. Any other needs a new width
    // in the layout, which spoils the fit for the box, so that Fit must run again.
    if (const Vector2* known = laid->SizeAt(NeedsNoWrapping(width) ? 0 : width)) {
      return *known;
    }
    isFitted = false;
    placed.reset();
    pango_layout_set_ellipsize(laid->layout, PANGO_ELLIPSIZE_NONE);
    pango_layout_set_width(laid->layout, width > 0 ? ToPango(width) : -1);
    PangoRectangle logical;
    pango_layout_get_extents(laid->layout, nullptr, &logical);
    // Whole units: a text that gets exactly what it asked for must not wrap.
    const Vector2 size{std::ceil(FromPango(logical.width)), std::ceil(FromPango(logical.height))};
    // A ring: once it is full, the oldest measure gives way.
    laid->measures[laid->measureCount++ % laid->measures.size()] = {width, size};
    return size;
  }

  /// Then it stands as if nothing limited it. Each other width would choose the letters anew.
  bool NeedsNoWrapping(float width) const {
    // Known only once the text has been measured at 0. If it is 80 wide then, that one measure
    // serves every width from 80 up.
    const Vector2* whole = laid->SizeAt(0);
    return whole && whole->x <= width;
  }

  float WrapWidth() const { return style.wraps ? box.x : 0; }

  /// Lays the lines out for the box.
  void Fit() {
    // Comes before the look at `isFitted`, since Measured may build the layout anew or change its
    // width and clear the flag.
    const Vector2 needed = Measured(WrapWidth());
    if (isFitted) {
      return;
    }
    isFitted = true;
    const bool isTooWide = box.x > 0 && needed.x > box.x;
    const bool isTooHigh = box.y > 0 && needed.y > box.y;
    // A text that doesn't wrap is cut for its width only, however high it is.
    const bool isCut = style.isCut && (isTooWide || (style.wraps && isTooHigh));
    pango_layout_set_ellipsize(laid->layout, isCut ? PANGO_ELLIPSIZE_END : PANGO_ELLIPSIZE_NONE);
    // With a height, Pango cuts at the last line that fits; with -1 it cuts each paragraph to one
    // line.
    pango_layout_set_height(laid->layout, isCut && style.wraps && box.y > 0 ? ToPango(box.y) : -1);
    const bool isWrapped = style.wraps && box.x > 0 && !NeedsNoWrapping(box.x);
    pango_layout_set_width(laid->layout, isCut || isWrapped ? ToPango(box.x) : -1);
    PangoRectangle logical;
    pango_layout_get_extents(laid->layout, nullptr, &logical);
    const Vector2 size{FromPango(logical.width), FromPango(logical.height)};
    const bool isPlacedByPango = pango_layout_get_width(laid->layout) >= 0;
    // As Pango does it: what is read from right to left begins at the right.
    const float share = ShareOf(style.align);
    const bool isFromRight = pango_layout_get_direction(laid->layout, 0) == PANGO_DIRECTION_RTL;
    // In a box of 200 a text of 120 moves by 0 for LEFT, 40 for the middle and 80 for RIGHT; if it
    // reads from right to left, LEFT gives 80. Once Pango has a width it aligns the lines itself,
    // and a shift would count twice. A text that is too large and isn't cut gets a negative shift
    // and sticks out of the box.
    shift.x = isPlacedByPango || box.x <= 0 ? 0 : (box.x - size.x) * (isFromRight ? 1 - share : share);
    shift.y = box.y <= 0 ? 0 : (box.y - size.y) * ShareOf(style.verticalAlign);
  }

  // A box without a height is as high as its text. Turning between y down and y up rests on this.
  float Height() { return box.y > 0 ? box.y : Measured(WrapWidth()).y; }

  void Place();
  void PlaceRun(const PangoGlyphItem& run, Vector2 at, float top, float bottom);
  const Color* ColorAt(size_t place) const {
    // Searched from the end: where several ranges hold a place, the last in the list wins.
    const auto found = std::find_if(laid->markup.colors.rbegin(), laid->markup.colors.rend(),
                                    [place](const auto& range) { return range.Holds(place); });
    return found == laid->markup.colors.rend() ? nullptr : &found->color;
  }
  std::optional<size_t> IndexAt(Vector2 point, bool isInside);
};

void TextLayout::State::Place() {
  Fit();
  if (placed) {
    return;
  }
  placed.emplace();
  PangoLayoutIter* lines = pango_layout_get_iter(laid->layout);
  do {
    const PangoLayoutLine* line = pango_layout_iter_get_line_readonly(lines);
    PangoRectangle logical;
    pango_layout_iter_get_line_extents(lines, nullptr, &logical);
    Vector2 at{shift.x + FromPango(logical.x), shift.y + FromPango(pango_layout_iter_get_baseline(lines))};
    const float top = shift.y + FromPango(logical.y);
    for (const GSList* runs = line->runs; runs; runs = runs->next) {
      const auto& run = *static_cast<const PangoGlyphItem*>(runs->data);
      PlaceRun(run, at, top, top + FromPango(logical.height));
      // Pango lists runs from left to right as they are seen, so the widths add up even where
      // directions mix.
      at.x += FromPango(pango_glyph_string_get_width(run.glyphs));
    }
  } while (pango_layout_iter_next_line(lines));
  pango_layout_iter_free(lines);
}

void TextLayout::State::PlaceRun(const PangoGlyphItem& run, Vector2 at, float top, float bottom) {
  const auto first = static_cast<size_t>(run.item->offset);
  // The offset counts bytes of the plain text, as the markup's ranges do. The first byte decides
  // the colour of the whole run.
  const Color* color = ColorAt(first);
  const Color drawn = color ? *color : Color{};
  const float width = FromPango(pango_glyph_string_get_width(run.glyphs));
  for (const GSList* one = run.item->analysis.extra_attrs; one; one = one->next) {
    const auto* attribute = static_cast<const PangoAttribute*>(one->data);
    const bool isUnder = attribute->klass->type == PANGO_ATTR_UNDERLINE;
    if (isUnder || attribute->klass->type == PANGO_ATTR_STRIKETHROUGH) {
      PangoFontMetrics* metrics = pango_font_get_metrics(run.item->analysis.font, nullptr);
      const int place = isUnder ? pango_font_metrics_get_underline_position(metrics)
                                : pango_font_metrics_get_strikethrough_position(metrics);
      const int thickness = isUnder ? pango_font_metrics_get_underline_thickness(metrics)
                                    : pango_font_metrics_get_strikethrough_thickness(metrics);
      // Pango counts the position upwards from the baseline while y runs down here, so -2 lands 2
      // below it. Strokes thinner than 1 are made 1 thick.
      placed->strokes.push_back({{at.x, at.y - FromPango(place), width, std::max(1.0f, FromPango(thickness))},
                                 color != nullptr,
                                 drawn});
      pango_font_metrics_unref(metrics);
    } else if (attribute->klass->type == PANGO_ATTR_SHAPE) {
      for (const auto& sprite : laid->markup.sprites) {
        if (sprite.place == first) {
          // A sprite of size 20 reaches 15.8 above the baseline and 4.2 below it; its width is
          // what the run takes up in the line.
          placed->sprites.push_back({sprite.sprite, {at.x, at.y - 0.79f * sprite.size, width, sprite.size}});
        }
      }
      // The run's glyphs only keep room for the sprite and must not be drawn as letters.
      return;
    }
  }
  for (int i = 0; i < run.glyphs->num_glyphs; ++i) {
    const PangoGlyphInfo& glyph = run.glyphs->glyphs[i];
    if (glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG) {
      // No font has it: an empty frame shows that something stands here.
      const Rect frame{at.x + 1, at.y - style.size * 0.7f, FromPango(glyph.geometry.width) - 2,
                       style.size * 0.7f};
      // At a text size of 20 the frame begins 14 above the baseline and ends on it. As y runs
      // down, Top() is the lower side here.
      for (const Rect& side :
           {Rect{frame.x, frame.y, frame.width, 1}, Rect{frame.x, frame.Top() - 1, frame.width, 1},
            Rect{frame.x, frame.y, 1, frame.height}, Rect{frame.Right() - 1, frame.y, 1, frame.height}}) {
        placed->strokes.push_back({side, color != nullptr, drawn});
      }
    }
    if (glyph.glyph != PANGO_GLYPH_EMPTY && !(glyph.glyph & PANGO_GLYPH_UNKNOWN_FLAG)) {
      const Vector2 offset{FromPango(glyph.geometry.x_offset), FromPango(glyph.geometry.y_offset)};
      placed->letters.push_back(
          {run.item->analysis.font, glyph.glyph, at + offset, top, bottom, color != nullptr, drawn});
    }
    // Glyphs that draw nothing, such as empty ones, still take their width.
    at.x += FromPango(glyph.geometry.width);
  }
}

/// None if there is no letter at the point and it must be inside one.
std::optional<size_t> TextLayout::State::IndexAt(Vector2 point, bool isInside) {
  Fit();
  int index = 0;
  int trailing = 0;
  // Turned to y down, then counted from the lines instead of the box: a height of 40, a point at
  // 30 and a shift of 5 give 5.
  const Vector2 at{point.x - shift.x, Height() - point.y - shift.y};
  const bool isHit = pango_layout_xy_to_index(laid->layout, static_cast<int>(at.x * PANGO_SCALE),
                                              static_cast<int>(at.y * PANGO_SCALE), &index, &trailing);
  if (isInside) {
    return isHit ? std::optional(static_cast<size_t>(index)) : std::nullopt;
  }
  // Pango tells the byte where the nearest letter begins, and how many characters to go on if the
  // point is nearer its far edge. An "é" at byte 3 with `trailing` 1 gives 5, since it takes two
  // bytes.
  const char* place = laid->markup.plain.data() + index;
  return static_cast<size_t>(g_utf8_offset_to_pointer(place, trailing) - laid->markup.plain.data());
}

TextLayout::TextLayout() : _state(std::make_unique<State>()) {}
TextLayout::TextLayout(std::string_view text, const TextStyle& style) : TextLayout() {
  _state->text = text;
  _state->style = style;
}
// Defaulted down here, where State is complete, since deleting it needs its full definition. After
// a move the old layout has no state and can only be assigned to or destroyed.
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

const std::string& TextLayout::Text() const { return _state->text; }

void TextLayout::SetText(std::string_view text) {
  if (_state->text != text) {
    _state->text = text;
    _state->Forget();
  }
}

const TextStyle& TextLayout::Style() const { return _state->style; }

void TextLayout::SetStyle(const TextStyle& style) {
  if (_state->style == style) {
    return;
  }
  // The new style with the old colours: if that equals the old style, nothing but colours has
  // changed. The layout and the placed letters then stay, since letters without a tag's colour are
  // marked as having none.
  TextStyle recolored = style;
  recolored.color = _state->style.color;
  recolored.color2 = _state->style.color2;
  const bool isOnlyColor = recolored == _state->style;
  _state->style = style;
  if (!isOnlyColor) {
    _state->Forget();
  }
}

Vector2 TextLayout::Box() const { return _state->box; }

void TextLayout::SetBox(Vector2 size) {
  if (_state->box != size) {
    _state->box = size;
    _state->isFitted = false;
    _state->placed.reset();
  }
}

Vector2 TextLayout::PreferredSize() const { return _state->Measured(_state->WrapWidth()); }
Vector2 TextLayout::SizeAt(float width) const { return _state->Measured(_state->style.wraps ? width : 0); }

Rect TextLayout::Bounds() const {
  _state->Fit();
  PangoRectangle ink;
  pango_layout_get_extents(_state->laid->layout, &ink, nullptr);
  const float top = _state->shift.y + FromPango(ink.y);
  const float height = FromPango(ink.height);
  // Turned to y up: with a height of 40, ink that begins 10 from the top and is 12 high has its
  // lower edge at 18.
  return {_state->shift.x + FromPango(ink.x), _state->Height() - top - height, FromPango(ink.width), height};
}

int TextLayout::LineCount() const {
  _state->Fit();
  return pango_layout_get_line_count(_state->laid->layout);
}

float TextLayout::Baseline() const {
  _state->Prepare();
  // Counted from the top of the lines, not of the box: the shift isn't added, and no fit is
  // needed.
  return FromPango(pango_layout_get_baseline(_state->laid->layout));
}

const std::string& TextLayout::PlainText() const {
  _state->Prepare();
  return _state->laid->markup.plain;
}

const std::string* TextLayout::LinkAt(Vector2 point) const {
  _state->Prepare();
  // Without links the fit and the search are spared.
  if (_state->laid->markup.links.empty()) {
    return nullptr;
  }
  const auto index = _state->IndexAt(point, true);
  for (const auto& link : _state->laid->markup.links) {
    // No index means that the point is beside the letters. Where links overlap, the first in the
    // list wins.
    if (index && link.Holds(*index)) {
      return &link.id;
    }
  }
  return nullptr;
}

// Needs no check: unless it must be inside a letter, IndexAt gives the nearest place.
size_t TextLayout::PlaceAt(Vector2 point) const { return *_state->IndexAt(point, false); }

Rect TextLayout::CaretAt(size_t place) const {
  _state->Fit();
  PangoRectangle caret;
  const std::string& plain = _state->laid->markup.plain;
  place = std::min(place, plain.size());
  // Pango wants the beginning of a character, and bytes of the form 10xxxxxx continue one: place 4
  // within an "é" at byte 3 goes back to 3. The end of the text is a valid place and has no byte
  // to look at.
  while (place > 0 && place < plain.size() && (plain[place] & 0xc0) == 0x80) {
    --place;
  }
  pango_layout_get_cursor_pos(_state->laid->layout, static_cast<int>(place), &caret, nullptr);
  const float top = _state->shift.y + FromPango(caret.y);
  const float height = FromPango(caret.height);
  return {_state->shift.x + FromPango(caret.x), _state->Height() - top - height, 0, height};
}

// The reference holds only until the text, the box or more than the style's colours change, or
// SizeAt has to measure a new width, since these drop what was placed.
const PlacedText& TextLayout::Placed() const {
  _state->Place();
  return *_state->placed;
}

#include <algorithm>
#include <cmath>
#include <set>
#include <utility>

#include "engine/draw/Fonts.h"
#include "engine/draw/PainterFrame.h"
#include "engine/draw/PlacedText.h"
#include "engine/draw/TextLayout.h"
#include "engine/text/CultureInfo.h"

namespace {

/// The scale at which the letters are drawn into their page.
float LetterScale(const PlacedText& text, float scale, bool& wantsFrame) {
  const float asked = std::exchange(text.askedScale, scale);
  if (scale == text.drawnScale) {
    return scale;
  }
  const float change = scale / text.drawnScale;
  if (text.drawnScale == 0 || asked == scale) {
    text.drawnScale = scale;
  } else if (change < 0.5f || change > 1.34f) {
    // It is growing or shrinking: a few sizes on the way will do.
    text.drawnScale = std::exp2(std::ceil(2 * std::log2(scale)) / 2);
  }
  if (scale != text.drawnScale) {
    wantsFrame = true;
  }
  return text.drawnScale;
}

class LetterPainter {
 public:
  LetterPainter(Painter::Frame& frame, Vector2 upperLeft, float letterScale, bool isUpright)
      : _frame(frame), _upperLeft(upperLeft), _scale(letterScale), _isUpright(isUpright) {}

  /// `color` is that of the line's upper edge, `color2` of its lower one. `drop` leads down, in units.
  void Paint(const PlacedText::Letter& letter, float outline, Color color, Color color2, float drop) {
    if (letter.font != _font) {
      _font = letter.font;
      _scaledFont = Fonts::Scaled(_font, _scale);
    }
    const Vector2 place{_upperLeft.x + letter.place.x, _upperLeft.y - letter.place.y - drop};
    const Vector2 screen = _frame.state.transform(place);
    const float quarters = _isUpright ? std::round(screen.x * 4) : 0;
    const float column = std::floor(quarters / 4);
    const int quarter = static_cast<int>(quarters - column * 4);
    const GlyphPlace& glyph = _frame.letters.Find(_scaledFont, letter.glyph, quarter, outline * _scale);
    if (glyph.place.page < 0) {
      return;
    }
    const auto left = static_cast<float>(glyph.left);
    const auto top = static_cast<float>(-glyph.top);
    const float right = left + static_cast<float>(glyph.width);
    const float bottom = top - static_cast<float>(glyph.height);
    const auto corner = [&](float x, float y, float u, float v) {
      // Letters stay sharp only on whole pixels.
      const Vector2 at = _isUpright ? Vector2{column + x, std::round(screen.y) + y}
                                    : _frame.state.transform(place + Vector2{x, y} / _scale);
      const float height = letter.bottom - letter.top;
      const float share = (letter.place.y - y / _scale - letter.top) / std::max(height, 1e-3f);
      PaintVertex made =
          _frame.Corner(at, glyph.isColored ? WHITE.WithAlpha(color.a) : Mix(color, color2, share));
      made.u = u;
      made.v = v;
      made.shape = Shape::PICTURE;
      return made;
    };
    const TexturePlace& in = glyph.place;
    const PaintVertex quad[] = {corner(left, bottom, in.u0, in.v1), corner(right, bottom, in.u1, in.v1),
                                corner(right, top, in.u1, in.v0), corner(left, top, in.u0, in.v0)};
    _frame.list.AddPolygon(quad, in.page, _frame.state.clip);
  }

 private:
  /// The colours run over where letters are, not in the room above and below them.
  static Color Mix(const Color& from, const Color& to, float share) {
    share = std::clamp((share - 0.25f) / 0.5f, 0.0f, 1.0f);
    return {std::lerp(from.r, to.r, share), std::lerp(from.g, to.g, share), std::lerp(from.b, to.b, share),
            std::lerp(from.a, to.a, share)};
  }

  Painter::Frame& _frame;
  Vector2 _upperLeft;
  float _scale;
  bool _isUpright;
  PangoFont* _font = nullptr;
  cairo_scaled_font_t* _scaledFont = nullptr;
};

/// What the texts of a language mostly consist of. Names may be Latin in any of them.
std::string LettersOf(const CultureInfo& culture) {
  std::string letters =
      "0123456789.,:%+-/()'!? tt ff fi fl abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";
  if (culture.TwoLetterName() == "ru") {
    letters += "абвгдежзийклмнопрстуфхцчшщъыьэюяАБВГДЕЖЗИЙКЛМНОПРСТУФХЦЧШЩЭЮЯ";
  }
  return letters;
}

/// Draws the letters ahead. The text may be another one by then, so that all are drawn that one in this style
/// may need; of large ones, as titles have, only its own.
void ExpectLetters(Painter::Frame& frame, const TextLayout& text, float scale) {
  constexpr float LARGE = 26;
  const TextStyle& style = text.Style();
  const float shadow = style.shadow > 0 ? style.outline / 2 : 0;
  const std::set outlines{0.0f, shadow, style.outline};
  const auto expect = [&](const TextLayout& letters) {
    for (const auto& letter : letters.Placed().letters) {
      cairo_scaled_font_t* const font = Fonts::Scaled(letter.font, scale);
      for (const float outline : outlines) {
        for (int quarters = 0; quarters < 4; ++quarters) {
          frame.letters.Expect(font, letter.glyph, quarters, outline * scale);
        }
      }
    }
  };
  expect(text);
  if (style.size * scale <= LARGE &&
      frame.expectedStyles.emplace(style.font, scale, style.size, style.outline, shadow).second) {
    TextStyle plain;
    plain.font = style.font;
    plain.size = style.size;
    plain.isRich = false;
    expect(TextLayout(LettersOf(CultureInfo::Current()), plain));
    if (style.isRich) {
      // Some words in it may be bold, or signs, or sprites: it takes a while to open their fonts.
      plain.isRich = true;
      TextLayout("<b>b</b>😀\uFFFC", plain).PreferredSize();
    }
  }
}

}  // namespace

void Painter::DrawText(const TextLayout& text, Vector2 origin) {
  const Affine& map = _frame->state.transform;
  const float scale = std::sqrt(std::abs(map.a * map.d - map.b * map.c));
  if (!(scale > 0) || scale > 100) {
    return;
  }
  if (_frame->state.isExpected) {
    ExpectLetters(*_frame, text, scale);
    return;
  }
  const Vector2 needed = text.PreferredSize();
  const Vector2 box{text.Box().x > 0 ? text.Box().x : needed.x, text.Box().y > 0 ? text.Box().y : needed.y};
  // Letters may stand out of their box.
  const float size = text.Style().size;
  const Vector2 over{size + std::max(0.0f, needed.x - box.x), size + std::max(0.0f, needed.y - box.y)};
  if (!IsVisible(Rect::Between(origin - over, origin + box + over))) {
    return;
  }
  const PlacedText& placed = text.Placed();
  const TextStyle& style = text.Style();
  const float letterScale = LetterScale(placed, scale, _frame->wantsFrame);
  const bool isUpright = letterScale == scale && map.b == 0 && map.c == 0 && map.a > 0 && map.d > 0;
  const Vector2 upperLeft{origin.x, origin.y + box.y};
  LetterPainter letters(*_frame, upperLeft, letterScale, isUpright);

  if (style.shadow > 0) {
    const Color shadow = BLACK.WithAlpha(style.shadow * style.color.a);
    // Less wide and lower instead: where the shadows of two letters meet they would be twice as dark.
    const float drop = std::max(1.0f, style.size / 14) + style.outline / 2;
    for (const auto& letter : placed.letters) {
      letters.Paint(letter, style.outline / 2, shadow, shadow, drop);
    }
  }
  if (style.outline > 0) {
    for (const auto& letter : placed.letters) {
      letters.Paint(letter, style.outline, style.outlineColor, style.outlineColor, 0);
    }
  }
  for (const auto& letter : placed.letters) {
    const Color color =
        letter.hasColor ? letter.color.WithAlpha(letter.color.a * style.color.a) : style.color;
    letters.Paint(letter, 0, color, letter.hasColor ? color : style.color2.value_or(color), 0);
  }
  for (const auto& stroke : placed.strokes) {
    const Rect& rect = stroke.rect;
    DrawBox(stroke.hasColor ? stroke.color : style.color,
            {upperLeft.x + rect.x, upperLeft.y - rect.y - rect.height, rect.width, rect.height});
  }
  for (const auto& sprite : placed.sprites) {
    const Rect& rect = sprite.rect;
    DrawPicture(*sprite.sprite,
                {upperLeft.x + rect.x, upperLeft.y - rect.y - rect.height, rect.width, rect.height},
                {.color = WHITE.WithAlpha(style.color.a)});
  }
}

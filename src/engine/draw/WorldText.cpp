/*
 * Carries the component's fields over into its text layout each time that the layout is asked for,
 * so bounds and painting follow the latest values.
 */
#include "engine/draw/WorldText.h"

#include "engine/draw/Painter.h"

COMPONENT(WorldText);

const TextLayout& WorldText::Layout() const {
  TextStyle style;
  style.font = *_font;
  style.size = _textSize;
  style.color = _color;
  // A clear second colour isn't handed on, so the style keeps its own default there.
  if (_color2->a > 0) {
    style.color2 = *_color2;
  }
  style.outline = _outline;
  style.outlineColor = _outlineColor;
  // Fading letters let the rim behind them shine through, so that it goes first.
  style.outlineColor.a *= _color->a * _color->a;
  style.shadow = _shadow;
  style.wraps = _wrap;
  style.align = _textAlign;
  style.verticalAlign = VerticalAlign::MIDDLE;
  _layout.SetStyle(style);
  _layout.SetText(*_text);
  _layout.SetBox(_size);
  return _layout;
}

// Layout() must come first, as it brings the box up to date that is read next. Each side counts
// for itself: a box of 200 x 0 around a text that needs 150 x 40 gives 200 x 40, starting at
// (-100, -20).
Rect WorldText::LocalBounds() const {
  const Vector2 needed = Layout().PreferredSize();
  const Vector2 box = _layout.Box();
  const Vector2 size{box.x > 0 ? box.x : needed.x, box.y > 0 ? box.y : needed.y};
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

void WorldText::Paint(Painter& painter) const { painter.DrawText(Layout(), LocalBounds().Min()); }

#include "engine/draw/WorldText.h"

#include "engine/draw/Painter.h"

COMPONENT(WorldText);

void WorldText::Awake() {
  // What was set before it woke counts more than the template.
  if (_isSet) {
    return;
  }
  TextStyle style;
  style.font = *_font;
  style.size = _textSize;
  style.color = _color;
  style.outline = _outline;
  style.outlineColor = _outlineColor;
  style.shadow = _shadow;
  style.wraps = _wrap;
  style.align = _textAlign;
  style.verticalAlign = VerticalAlign::MIDDLE;
  _layout.SetStyle(style);
  _layout.SetBox(_size);
  _layout.SetText(*_text);
}

void WorldText::SetText(std::string_view text) {
  _text = std::string(text);
  _layout.SetText(text);
}

void WorldText::SetStyle(const TextStyle& style) {
  _isSet = true;
  _layout.SetStyle(style);
}

void WorldText::SetColor(Color color) {
  _color = color;
  TextStyle style = Style();
  style.color = color;
  _layout.SetStyle(style);
}

void WorldText::SetSize(Vector2 size) {
  _size = size;
  _layout.SetBox(size);
}

Rect WorldText::LocalBounds() const {
  const Vector2 needed = _layout.PreferredSize();
  const Vector2 box = _layout.Box();
  const Vector2 size{box.x > 0 ? box.x : needed.x, box.y > 0 ? box.y : needed.y};
  return {-size.x / 2, -size.y / 2, size.x, size.y};
}

void WorldText::Paint(Painter& painter) const { painter.DrawText(_layout, LocalBounds().Min()); }

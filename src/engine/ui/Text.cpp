/*
 * Holds a text with its look and lays it out only when somebody asks. Setters that change
 * something end in Change, which marks the style as old, asks for layout and queues the text with
 * Canvases. Measures, links and drawing all go through Layout, which first brings style, text and
 * box up to date, so they agree with each other.
 */
#include "engine/ui/Text.h"

#include <cmath>

#include "engine/draw/Painter.h"
#include "engine/ui/Canvases.h"

void Text::Change() {
  _isStyled = false;
  MarkForLayout();
  AwaitRendering();
}

void Text::AwaitRendering() {
  // The order matters: a text that isn't live must not set the flag, or OnEnable could not queue
  // it later. While the flag is set, further changes add no second entry.
  if (IsLive() && !std::exchange(_awaitsRendering, true)) {
    Canvases::Get()._newTexts.push_back(this);
  }
}

void Text::OnEnable() {
  Graphic::OnEnable();
  AwaitRendering();
}

void Text::SetText(std::string_view text) {
  if (*_text != text) {
    _text = std::string(text);
    Change();
  }
}

template <class T>
void Text::Set(Authored<T>& field, T value) {
  if (field.Get() != value) {
    field = value;
    Change();
  }
}

void Text::SetAlign(TextAlign align) { Set(_textAlign, align); }
void Text::SetVerticalAlign(::VerticalAlign align) { Set(_verticalAlign, align); }
void Text::SetRich(bool isRich) { Set(_rich, isRich); }

const TextLayout& Text::Layout() const {
  // The colour belongs to Graphic and doesn't pass through Change, so it is compared here.
  if (!_isStyled || _layout.Style().color != GetColor()) {
    _isStyled = true;
    TextStyle style;
    style.font = _font;
    style.size = _textSize;
    style.color = GetColor();
    // A fully transparent second colour means none, and the style keeps its default.
    if (_color2->a > 0) {
      style.color2 = *_color2;
    }
    style.outline = _outline;
    style.outlineColor = _outlineColor;
    style.shadow = _shadow;
    style.align = _textAlign;
    style.verticalAlign = _verticalAlign;
    style.wraps = _wrap;
    style.isCut = _cut;
    style.isRich = _rich;
    _layout.SetStyle(style);
    _layout.SetText(*_text);
  }
  // The box can change without Change being called, so it is compared at each call and set only if
  // it differs.
  if (const Vector2 box = ContentRect().Size(); _layout.Box() != box) {
    _layout.SetBox(box);
  }
  return _layout;
}

Vector2 Text::Origin() const { return ContentRect().Min(); }

Rect Text::TextBounds() const {
  const Rect bounds = Layout().Bounds();
  return {bounds.x + Origin().x, bounds.y + Origin().y, bounds.width, bounds.height};
}

int Text::LineCount() const { return Layout().LineCount(); }

std::optional<std::string> Text::LinkAt(Vector2 screenPoint) const {
  // The point goes from the screen to the object and then to the layout's box, where links are
  // looked up. The id is copied, so the result doesn't depend on the layout's later changes.
  const std::string* id = Layout().LinkAt(GetRect().FromScreen(screenPoint) - Origin());
  return id ? std::optional(*id) : std::nullopt;
}

// Whole units keep a text from breaking one letter too early in a box that was made for it.

float Text::PreferredWidth() const { return std::ceil(Layout().SizeAt(0).x); }
// Without wrapping the given width doesn't matter, so the text is measured at 0, as for the
// preferred width. A height of 40.2 becomes 41.
float Text::PreferredHeight(float width) const { return std::ceil(Layout().SizeAt(_wrap ? width : 0).y); }

float Text::Baseline() const {
  const float height = Layout().SizeAt(0).y;
  // Holds only for a centred text to which wrapping adds no height; otherwise the result is UNSET.
  // The baseline is counted from the middle: 14 in a height of 20 gives 4.
  const bool isLine = _verticalAlign == ::VerticalAlign::MIDDLE &&
                      (!_wrap || Layout().SizeAt(ContentRect().width).y == height);
  return isLine ? Layout().Baseline() - height / 2 : UNSET;
}

void Text::Draw(Painter& painter) { painter.DrawText(Layout(), Origin()); }

COMPONENT(Text);

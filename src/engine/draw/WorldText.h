#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"

/// A text that stands in the world, in a box about its object's place.
class WorldText final : public Renderer {
 public:
  const std::string& GetText() const { return _text; }
  void SetText(std::string_view text) { _text = std::string(text); }
  Color GetColor() const { return _color; }
  void SetColor(Color color) { _color = color; }
  /// Of the box; 0 takes what the text needs.
  Vector2 Size() const { return _size; }
  void SetSize(Vector2 size) { _size = size; }
  /// The text as it stands now, for its lines, bounds and links.
  const TextLayout& Layout() const;

  Rect LocalBounds() const override;
  void Paint(Painter& painter) const override;

 private:
  Authored<std::string> _text{"_text"};
  Authored<std::string> _font{"_font", "body"};
  Authored<float> _textSize{"_textSize", 15.0f};
  Authored<Color> _color{"_color"};
  /// At the foot of the letters; a clear one leaves them in one colour.
  Authored<Color> _color2{"_color2", CLEAR};
  Authored<float> _outline{"_outline", 0.0f};
  Authored<Color> _outlineColor{"_outlineColor", BLACK};
  Authored<float> _shadow{"_shadow", 0.0f};
  Authored<bool> _wrap{"_wrap", false};
  Authored<TextAlign> _textAlign{"_textAlign", TextAlign::CENTER};
  Authored<Vector2> _size{"_size"};
  mutable TextLayout _layout;
};

#pragma once

#include "engine/draw/Renderer.h"
#include "engine/draw/TextLayout.h"

/// A text that stands in the world, in a box about its object's place.
class WorldText final : public Renderer {
 public:
  const std::string& GetText() const { return _layout.Text(); }
  void SetText(std::string_view text);
  const TextStyle& Style() const { return _layout.Style(); }
  void SetStyle(const TextStyle& style);
  Color GetColor() const { return Style().color; }
  void SetColor(Color color);
  /// 0 = what the text needs.
  Vector2 Size() const { return _size; }
  void SetSize(Vector2 size);

  void Awake() override;
  Rect LocalBounds() const override;
  void Paint(Painter& painter) const override;

 private:
  void Read();

  Authored<std::string> _text{"_text"};
  Authored<std::string> _font{"_font", "body"};
  Authored<float> _textSize{"_textSize", 15.0f};
  Authored<Color> _color{"_color"};
  Authored<float> _outline{"_outline", 0.0f};
  Authored<Color> _outlineColor{"_outlineColor", BLACK};
  Authored<float> _shadow{"_shadow", 0.0f};
  Authored<bool> _wrap{"_wrap", false};
  Authored<Vector2> _size{"_size"};
  TextLayout _layout;
};

#pragma once

#include <optional>

#include "engine/draw/TextLayout.h"
#include "engine/ui/Graphic.h"

/// A text with tags, see `TextLayout`. All measures hold as soon as the text is set. Lets the pointer
/// through.
class Text : public Graphic {
 public:
  Text() : Graphic(false) {}

  const std::string& GetText() const { return _text; }
  void SetText(std::string_view text);
  TextAlign Align() const { return _textAlign; }
  void SetAlign(TextAlign align);
  ::VerticalAlign VerticalAlign() const { return _verticalAlign; }
  void SetVerticalAlign(::VerticalAlign align);
  /// Without tags it is shown as it stands, like what the player types.
  void SetRich(bool isRich);

  // Of the present text at the present width; rectangles are seen from the object's pivot.

  Rect TextBounds() const;
  int LineCount() const;
  /// The id of the link under a point of the screen.
  std::optional<std::string> LinkAt(Vector2 screenPoint) const;
  /// Everything else that a layout can tell.
  const TextLayout& Layout() const;
  /// Where the layout's box begins.
  Vector2 Origin() const;

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;
  float Baseline() const override;
  bool IsBackdrop() const override { return false; }
  bool Yields() const override { return _wrap || _cut; }
  void Draw(Painter& painter) override;

  /// The text or its size has changed: raised once after the layout, before the next drawing.
  Event<> BeforeRenderEvent;

  void OnEnable() override;
  void OnResized() override { AwaitRendering(); }

 private:
  friend class Canvases;

  void Change();
  template <class T>
  void Set(Authored<T>& field, T value);
  void AwaitRendering();

  Authored<std::string> _text{"_text"};
  Authored<std::string> _font{"_font", "body"};
  Authored<float> _textSize{"_textSize", 15};
  /// With a second colour the letters run into it from top to bottom.
  Authored<Color> _color2{"_color2", CLEAR};
  Authored<float> _outline{"_outline", 0};
  Authored<Color> _outlineColor{"_outlineColor", BLACK};
  Authored<float> _shadow{"_shadow", 0};
  Authored<TextAlign> _textAlign{"_textAlign", TextAlign::LEFT};
  Authored<::VerticalAlign> _verticalAlign{"_verticalAlign", ::VerticalAlign::MIDDLE};
  Authored<bool> _wrap{"_wrap", false};
  Authored<bool> _cut{"_cut", false};
  Authored<bool> _rich{"_rich", true};
  mutable TextLayout _layout;
  mutable bool _isStyled = false;
  bool _awaitsRendering = false;
};

#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/draw/TextStyle.h"
#include "engine/Geometry.h"

struct PlacedText;

/// A text that is broken into lines and ready to be painted into a box. Everything it tells is right as soon
/// as text, style or width are set, without a display.
///
/// Rich texts know `<b>`, `<i>`, `<u>`, `<s>`, `<color=#RRGGBB>`, `<size=24>`, `<br>`, `<line-height=150%>`,
/// `<link="id">` and `<sprite name="x"/>`; values stand with or without quotes. Tags left open run to the
/// end, unknown ones are left out. `<lt/>` is a plain "<": `EscapeMarkup` writes it into players' words.
class TextLayout final {
 public:
  TextLayout();
  TextLayout(std::string_view text, const TextStyle& style);
  ~TextLayout();
  TextLayout(TextLayout&&) noexcept;
  TextLayout& operator=(TextLayout&&) noexcept;

  const std::string& Text() const;
  void SetText(std::string_view text);
  const TextStyle& Style() const;
  void SetStyle(const TextStyle& style);
  /// The box: alignment, wrapping and cutting off follow it. A width or height of 0 or less takes what the
  /// text needs.
  Vector2 Box() const;
  void SetBox(Vector2 size);

  /// What the text needs, wrapped at the present width.
  Vector2 PreferredSize() const;
  /// What it needs in one line for each paragraph, and wrapped at the given width.
  Vector2 SizeAt(float width) const;
  /// Where the letters stand in the box, from its lower left.
  Rect Bounds() const;
  int LineCount() const;
  /// From the top of the first line down to where its letters stand.
  float Baseline() const;
  /// The text as it is shown, without tags.
  const std::string& PlainText() const;

  // Points are seen from the lower left of the box.

  /// The id of the link there; none if there is none.
  const std::string* LinkAt(Vector2 point) const;
  /// The place between two letters of the plain text that is nearest to the point, in bytes.
  size_t PlaceAt(Vector2 point) const;
  /// Where the caret stands; it has no width.
  Rect CaretAt(size_t place) const;

  /// The letters with their places, for whoever draws them; lasts until something is set.
  const PlacedText& Placed() const;

 private:
  struct State;
  std::unique_ptr<State> _state;
};

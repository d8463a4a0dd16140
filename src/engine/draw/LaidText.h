#pragma once

#include <pango/pango.h>

#include <array>
#include <memory>
#include <string>

#include "engine/draw/TextMarkup.h"
#include "engine/draw/TextStyle.h"

/// A text with its letters chosen, which is the costly part of showing it. It depends on neither box nor
/// colours.
struct LaidText {
  LaidText() = default;
  LaidText(const LaidText&) = delete;
  ~LaidText() { g_clear_object(&layout); }

  /// By width; whoever places texts asks for a few over and over.
  struct Measure {
    float width;
    Vector2 size;
  };

  std::string text;
  const PangoFontDescription* font = nullptr;
  float size = 0;
  float lineHeight = 0;
  TextAlign align = TextAlign::LEFT;
  bool isRich = false;

  TextMarkup markup;
  PangoLayout* layout = nullptr;
  std::array<Measure, 4> measures;
  size_t measureCount = 0;
  /// None if it hasn't been measured at this width lately.
  const Vector2* SizeAt(float width) const;

  /// Those that were shown lately are kept, since windows are opened again and lists scroll back.
  static std::unique_ptr<LaidText> Of(const std::string& text, const TextStyle& style);
  static void Keep(std::unique_ptr<LaidText> text);
};

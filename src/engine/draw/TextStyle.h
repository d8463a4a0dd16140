#pragma once

#include <optional>
#include <string>

#include "engine/Geometry.h"

enum class TextAlign : uint8_t { LEFT, CENTER, RIGHT };
enum class VerticalAlign : uint8_t { TOP, MIDDLE, BOTTOM };

/// How a text looks.
struct TextStyle {
  /// A name of the style file, or a family with its weight: "Manrope SemiBold".
  std::string font = "body";
  float size = 15;
  Color color;
  /// The letters' lower end, if their colour runs over.
  std::optional<Color> color2;
  float outline = 0;
  Color outlineColor = BLACK;
  /// How dark the shadow below the letters is, 0 to 1.
  float shadow = 0;
  TextAlign align = TextAlign::LEFT;
  VerticalAlign verticalAlign = VerticalAlign::TOP;
  /// A share of what the font asks for.
  float lineHeight = 1;
  /// Goes on in the next line where the width ends.
  bool wraps = false;
  /// What doesn't fit into the box ends in "…".
  bool isCut = false;
  /// Reads tags.
  bool isRich = true;

  bool operator==(const TextStyle&) const = default;
};

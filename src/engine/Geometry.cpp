/*
 * Reads colours from text and composes, inverts and builds plane maps. Parse answers bad text with
 * an empty optional, while the map functions return a map for every input. Nothing here changes
 * shared state, so calls may come in any order.
 */
#include "engine/Geometry.h"

#include <array>
#include <charconv>
#include <numbers>

std::optional<Color> Color::Parse(std::string_view text) {
  struct Named {
    std::string_view name;
    Color color;
  };
  static constexpr Named NAMES[] = {
      {"white", {1, 1, 1, 1}},
      {"black", {0, 0, 0, 1}},
      {"clear", {0, 0, 0, 0}},
      {"red", {1, 0, 0, 1}},
      {"green", {0, 0.5f, 0, 1}},
      {"lime", {0, 1, 0, 1}},
      {"blue", {0, 0, 1, 1}},
      {"yellow", {1, 1, 0, 1}},
      {"orange", {1, 0.647f, 0, 1}},
      {"cyan", {0, 1, 1, 1}},
      {"magenta", {1, 0, 1, 1}},
      {"purple", {0.5f, 0, 0.5f, 1}},
      {"grey", {0.5f, 0.5f, 0.5f, 1}},
      {"gray", {0.5f, 0.5f, 0.5f, 1}},
      {"silver", {0.753f, 0.753f, 0.753f, 1}},
  };
  if (!text.starts_with('#')) {
    for (const Named& named : NAMES) {
      if (named.name == text) {
        return named.color;
      }
    }
    return std::nullopt;
  }
  text.remove_prefix(1);
  const size_t digits = text.size();
  if (digits != 3 && digits != 4 && digits != 6 && digits != 8) {
    return std::nullopt;
  }
  const size_t width = digits < 6 ? 1 : 2;
  // Alpha stays 1 when the text has only three parts.
  std::array<float, 4> parts{1, 1, 1, 1};
  for (size_t i = 0; i * width < digits; ++i) {
    unsigned value = 0;
    const char* begin = text.data() + i * width;
    // The parse stops at the first character that is no hex digit, so "1g" is caught only by
    // comparing the end.
    if (auto [end, error] = std::from_chars(begin, begin + width, value, 16);
        error != std::errc() || end != begin + width) {
      return std::nullopt;
    }
    // A single digit counts as itself doubled: 8 gives 8 * 17 = 136 = 0x88.
    parts[i] = static_cast<float>(width == 1 ? value * 17 : value) / 255;
  }
  return Color{parts[0], parts[1], parts[2], parts[3]};
}

Affine Affine::operator*(const Affine& inner) const {
  return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
          b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
}

Affine Affine::Inverse() const {
  const float determinant = a * d - b * c;
  if (determinant == 0) {
    return {};
  }
  const float k = 1 / determinant;
  // With scale 2 and tx 6, k is 0.25, a becomes 0.5 and tx becomes -12 * 0.25 = -3, so 6 maps back
  // to 0.
  return {d * k, -b * k, -c * k, a * k, (c * ty - d * tx) * k, (b * tx - a * ty) * k};
}

// Scales first, then turns counter-clockwise, then moves: 90 degrees and scale (2, 1) take (1, 0)
// to about (0, 2) from the position.
Affine Affine::Of(Vector2 position, float degrees, Vector2 scale) {
  if (degrees == 0) {
    return {scale.x, 0, 0, scale.y, position.x, position.y};
  }
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  const float cosine = std::cos(angle);
  const float sine = std::sin(angle);
  return {cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y};
}

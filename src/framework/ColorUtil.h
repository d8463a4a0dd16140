#pragma once

#include <cstdint>

#include "engine/Geometry.h"

namespace ColorUtil {

/// Opaque, from a number like 0xFF8800; higher bits don't count.
inline void SetRGB(Color& color, uint32_t value) {
  const auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xFF) / 255; };
  color = {part(16), part(8), part(0), 1};
}

}  // namespace ColorUtil

#pragma once

#include <cstdint>

/// How a tween spreads its way over its time: IN starts slowly, OUT ends slowly, IN_OUT does both.
enum class Ease : uint8_t {
  LINEAR,
  IN_SINE,
  OUT_SINE,
  IN_OUT_SINE,
  IN_QUAD,
  OUT_QUAD,
  IN_OUT_QUAD,
  IN_CUBIC,
  OUT_CUBIC,
  IN_OUT_CUBIC,
  IN_QUART,
  OUT_QUART,
  IN_OUT_QUART,
  IN_QUINT,
  OUT_QUINT,
  IN_OUT_QUINT,
  IN_CIRC,
  OUT_CIRC,
  IN_OUT_CIRC,
  IN_BACK,
  OUT_BACK,
  IN_OUT_BACK
};

/// What moves without a named ease.
inline constexpr Ease DEFAULT_EASE = Ease::OUT_QUAD;
/// How far the BACK eases go beyond their ends: a tenth of the way.
inline constexpr float DEFAULT_OVERSHOOT = 1.70158f;

/// The share of the way covered at the share `t` of the time: exactly 0 at 0 and 1 at 1.
float ApplyEase(Ease ease, float t, float overshoot = DEFAULT_OVERSHOOT);

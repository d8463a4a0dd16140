#include "engine/motion/Ease.h"

#include <cmath>
#include <numbers>

namespace {

/// The curve that starts slowly; the other two of each kind are this one mirrored.
float ApplyIn(int curve, float t, float overshoot) {
  switch (curve) {
    case 0:
      return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
    case 1:
      return t * t;
    case 2:
      return t * t * t;
    case 3:
      return t * t * t * t;
    case 4:
      return t * t * t * t * t;
    case 5:
      return 1 - std::sqrt(1 - t * t);
    default:
      return t * t * ((overshoot + 1) * t - overshoot);
  }
}

}  // namespace

float ApplyEase(Ease ease, float t, float overshoot) {
  if (!(t > 0)) {
    return 0;
  }
  if (t >= 1 || ease == Ease::LINEAR) {
    return t >= 1 ? 1 : t;
  }
  const int place = static_cast<int>(ease) - static_cast<int>(Ease::IN_SINE);
  const int curve = place / 3;
  switch (place % 3) {
    case 0:
      return ApplyIn(curve, t, overshoot);
    case 1:
      return 1 - ApplyIn(curve, 1 - t, overshoot);
    default:
      // Both halves are shorter, so going equally far beyond the ends takes a larger overshoot.
      overshoot *= 1.525f;
      return t < 0.5f ? ApplyIn(curve, 2 * t, overshoot) / 2 : 1 - ApplyIn(curve, 2 - 2 * t, overshoot) / 2;
  }
}

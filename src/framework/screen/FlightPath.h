#pragma once

#include <cmath>

#include "engine/motion/Tween.h"

/// The way of what a player gets, from where he sees it to its counter. It leaves the straight line by `bend`
/// in the middle, to the right of it.
inline BezierCurve FlightPath(Vector2 from, Vector2 to, float bend) {
  const Vector2 way = to - from;
  const float length = std::hypot(way.x, way.y);
  const Vector2 aside = length < 1e-5f ? Vector2{} : Vector2{way.y, -way.x} / length;
  const Vector2 middle = (from + to) / 2 + aside * bend;
  return {Vector3(to), Vector3(from + (middle - from) * (2.0f / 3)),
          Vector3(to + (middle - to) * (2.0f / 3))};
}

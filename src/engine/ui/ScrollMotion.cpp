#include "engine/ui/ScrollMotion.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

/// What is left of the speed after a second.
constexpr float GLIDE = 0.135f;
/// In units per second; slower means at rest.
constexpr float SLOWEST = 4;
/// How fast it springs back, per second.
constexpr float SPRING = 14;

}  // namespace

void ScrollMotion::SetPosition(float position) { _position = _pulled = _before = position; }

float ScrollMotion::Beyond() const {
  if (_length == ENDLESS) {
    return 0;
  }
  return _position < 0 ? _position : std::max(0.0f, _position - _length);
}

void ScrollMotion::Grip() {
  _isHeld = true;
  _velocity = 0;
  _pulled = _before = _position;
}

void ScrollMotion::Pull(float distance, float view) {
  _pulled += distance;
  _position = _pulled;
  if (const float beyond = Beyond(); beyond != 0 && view > 0) {
    // The farther it is pulled, the less it follows.
    const float give = view * (1 - 1 / (std::abs(beyond) * 0.55f / view + 1));
    _position = _pulled - beyond + std::copysign(give, beyond);
  }
}

bool ScrollMotion::Step(float seconds) {
  if (seconds <= 0) {
    return false;
  }
  if (_isHeld) {
    const float speed = (_position - std::exchange(_before, _position)) / seconds;
    _velocity += (speed - _velocity) * std::min(1.0f, seconds * 12);
    return false;
  }
  if (const float beyond = Beyond(); beyond != 0) {
    // A damped spring, exact for any length of a frame.
    const float rest = _position - beyond;
    const float push = _velocity + SPRING * beyond;
    const float fade = std::exp(-SPRING * seconds);
    const float left = (beyond + push * seconds) * fade;
    _velocity = (push - SPRING * (beyond + push * seconds)) * fade;
    const bool isBack = std::abs(left) < 0.5f || std::signbit(left) != std::signbit(beyond);
    SetPosition(isBack ? rest : rest + left);
    _velocity = isBack ? 0 : _velocity;
    return true;
  }
  if (_velocity == 0) {
    return false;
  }
  SetPosition(_position + _velocity * seconds);
  _velocity *= std::pow(GLIDE, seconds);
  _velocity = std::abs(_velocity) < SLOWEST ? 0 : _velocity;
  return true;
}

/*
 * Moves and lights small parts of an isle by the game's clock. Swaying, window light and fruit
 * glow take a start offset in `Awake` and work out each frame from a sine of the time, so no state
 * builds up between frames. Flowing water keeps no state at all and derives its shift while
 * painting.
 */
#include "world/isles/IsleMotions.h"

#include <cmath>
#include <numbers>

#include "engine/draw/Painter.h"
#include "engine/Random.h"
#include "engine/Time.h"

COMPONENT(world::Swaying);
COMPONENT(world::WindowLight);
COMPONENT(world::FruitGlow);
COMPONENT(world::FlowingWater);

namespace world {

namespace {

constexpr double ROUND = 2 * std::numbers::pi;
constexpr double GLOW_SECONDS = 2.4;

}  // namespace

void Swaying::Awake() {
  // Each frame is reckoned from this resting place, not from the last position, so the motion
  // can't drift.
  _rest = GetObject().LocalPosition();
  // Without an offset, parts with the same `_seconds` sway in step.
  _start = _isAlone ? _seconds * Random::Unit() : 0;
}

void Swaying::Update() {
  // Runs from -1 to 1: with a period of 6 seconds and no offset it is 1 after 1.5 seconds and -1
  // after 4.5.
  const auto share = static_cast<float>(std::sin(ROUND * (Time::Game() + _start) / _seconds));
  const float degrees = _turn * share;
  const Vector2 about = _about;
  const Vector2 turned = Affine::Of({}, degrees, {1, 1})(about);
  // Turning happens about the object's origin, so the shift `about - turned` brings the chosen
  // point back. With `about` (0, -10) and half a turn, `turned` is (0, 10) and the shift (0, -20).
  GetObject().SetLocalPosition(_rest + Vector3(about - turned + Vector2{0, _rise * share}));
  GetObject().SetLocalRotation(degrees);
}

void WindowLight::Awake() { _start = 100 * Random::Unit(); }

void WindowLight::Update() {
  const double time = Time::Game() + _start;
  const bool isThere = !_building || _building->AssetView().GetObject().IsActive();
  // Two waves of unequal pace make an uneven flicker, between 0.75 and 0.95.
  const auto light = static_cast<float>(0.85 + 0.06 * std::sin(7 * time) + 0.04 * std::sin(11.3 * time));
  const auto sprite = Get<SpriteRenderer>();
  sprite->SetColor(sprite->GetColor().WithAlpha(isThere ? light : 0));
}

void FruitGlow::Awake() { _start = GLOW_SECONDS * Random::Unit(); }

void FruitGlow::Update() {
  const double time = Time::Game() + _start;
  // Swings between 0.2 and 0.9 once in `GLOW_SECONDS`.
  const auto light = static_cast<float>(0.55 + 0.35 * std::sin(ROUND * time / GLOW_SECONDS));
  const auto sprite = Get<SpriteRenderer>();
  sprite->SetColor(sprite->GetColor().WithAlpha(_fruit->GetSprite() ? light * _fruit->GetColor().a : 0));
}

Rect FlowingWater::LocalBounds() const {
  const float width = *_sprite ? (*_sprite)->Size().x : 0;
  return {-width / 2, -_length, width, _length};
}

void FlowingWater::Paint(Painter& painter) const {
  if (!*_sprite) {
    return;
  }
  const Rect box = LocalBounds();
  const float height = (*_sprite)->Size().y;
  const auto passed = static_cast<float>(std::fmod(Time::Game() * _speed, height));
  painter.Clip(box, {0, _length / 4});
  // Starts up to one picture above the box so that no gap opens at its top. With height 40, length
  // 100 and 20 passed, the tops are 20, -20 and -60, which cover 0 down to -100.
  for (float top = height - passed; top > -_length; top -= height) {
    painter.DrawPicture(**_sprite, {box.x, top - height, box.width, height});
  }
}

}  // namespace world

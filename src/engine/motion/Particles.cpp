/*
 * Simulates and paints the particles of one emitter. Play or enabling begins a cycle, then Advance
 * calls Step, which moves the living, drops the dead, emits what rate and burst owe and measures
 * the bounds. With `_leaves` places are kept in world space, otherwise in the object's own units;
 * Emit converts on the way in and ToOwn on the way out. Painting derives size and colour from a
 * particle's age without changing it.
 */
#include "engine/motion/Particles.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/draw/Pictures.h"
#include "engine/Random.h"
#include "engine/Time.h"

namespace {

constexpr float RADIANS = std::numbers::pi_v<float> / 180;
/// As many quads as one mesh can number.
constexpr int MOST = 14000;

/// Between the least and the most.
float Any(Vector2 range) { return range.x + (range.y - range.x) * static_cast<float>(Random::Unit()); }

template <class F>
void ForEach(const Component& self, Particles::Reach reach, F act) {
  if (reach == Particles::Reach::WITH_CHILDREN) {
    for (const auto& child : self.GetObject().Children()) {
      for (const auto& particles : child->AllBelow<Particles>(true)) {
        act(*particles);
      }
    }
  }
}

}  // namespace

void Particles::Play() {
  Begin();
  ForEach(Self(), Reach::WITH_CHILDREN, [](Particles& particles) { particles.Begin(); });
}

void Particles::Begin() {
  _isPlaying = true;
  _time = 0;
  _due = 0;
  // On an inactive object it begins when that appears.
  if (Self().IsLive()) {
    Emit(_burst, 0);
  }
}

void Particles::Stop(Reach reach) {
  _isPlaying = false;
  // ALONE keeps each one found from walking its own children again.
  ForEach(Self(), reach, [](Particles& particles) { particles.Stop(Reach::ALONE); });
}

void Particles::StopAndClear(Reach reach) {
  _isPlaying = false;
  _particles.clear();
  ForEach(Self(), reach, [](Particles& particles) { particles.StopAndClear(Reach::ALONE); });
}

void Particles::HandleEnabled() {
  // `_isPlaying` is set here if Play was called while the object was inactive; its burst was held
  // back until now.
  if (_starts || _isPlaying) {
    Begin();
    constexpr float STEP = 0.1f;
    // Runs whole steps: a `_warm` of 0.25 takes three, so 0.3 seconds pass.
    for (float passed = 0; passed < _warm; passed += STEP) {
      Step(STEP);
    }
  }
}

void Particles::HandleDisabled() {
  // A pooled effect must not show what was left of its last use.
  _isPlaying = false;
  _particles.clear();
}

void Particles::Advance() {
  if (IsRunning()) {
    Step(_realTime ? Time::UnscaledDelta() : Time::Delta());
  }
}

void Particles::Step(float seconds) {
  // The old ones move before new ones come, because Emit already moves each new one by its part of
  // this step.
  for (Particle& particle : _particles) {
    Move(particle, seconds);
  }
  std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });

  if (_isPlaying) {
    // A single cycle sends only for what is left of it: at 0.95 of 1 second, a step of 0.1 counts
    // as 0.05.
    const float sending = _loops ? seconds : std::clamp(_duration - _time, 0.0f, seconds);
    _time += seconds;
    if (_emits) {
      // Fractions wait in `_due`: at a rate of 10 and steps of 0.016 each adds 0.16, so the
      // seventh sends the first particle.
      _due += std::max(_rate.Get(), 0.0f) * sending;
      const float whole = std::floor(std::min(_due, static_cast<float>(MOST)));
      _due -= whole;
      Emit(static_cast<int>(whole), sending);
    }
    if (_time >= _duration) {
      _isPlaying = _loops;
      _time = 0;
      if (_loops && _emits) {
        Emit(_burst, 0);
      }
    }
  }

  const Affine toOwn = ToOwn();
  Vector2 min{INFINITY, INFINITY};
  Vector2 max{-INFINITY, -INFINITY};
  for (const Particle& particle : _particles) {
    const Vector2 at = toOwn(particle.position);
    min = {std::min(min.x, at.x - particle.size), std::min(min.y, at.y - particle.size)};
    max = {std::max(max.x, at.x + particle.size), std::max(max.y, at.y + particle.size)};
  }
  _bounds = _particles.empty() ? Rect{} : Rect::Between(min, max);
}

void Particles::Move(Particle& particle, float seconds) const {
  particle.age += seconds;
  particle.velocity += *_gravity * seconds;
  // Held at 0, so that strong drag stops a particle instead of turning it back: drag 3 over 0.5
  // seconds would give -0.5.
  particle.velocity = particle.velocity * std::max(0.0f, 1 - _drag * seconds);
  particle.position += (particle.velocity + *_drift) * seconds;
  particle.turn += particle.spin * seconds;
  particle.roll += particle.rollSpeed * seconds;
}

void Particles::Emit(int count, float seconds) {
  // What finds no room is dropped: with `_most` 1000 and 995 living, a burst of 20 sends 5.
  // Negative room sends none.
  const int room = std::clamp(*_most, 0, MOST) - static_cast<int>(_particles.size());
  const Affine toWorld = _leaves ? Self().GetObject().ToWorld() : Affine();
  const float scale = std::hypot(toWorld.a, toWorld.b);
  const int tiles = std::max(1, static_cast<int>(_tiles->x * _tiles->y));
  for (int i = std::min(count, room); i > 0; --i) {
    const float angle = (_direction + Any({-_spread / 2, _spread / 2})) * RADIANS;
    const float speed = Any(_speed);
    Vector2 at{Any({-1, 1}), Any({-1, 1})};
    if (!_isBox) {
      const float round = Any({0, 2 * std::numbers::pi_v<float>});
      // The root spreads them evenly over the area: about a quarter of them falls within half the
      // radius.
      at = Vector2{std::cos(round), std::sin(round)} * std::sqrt(Any({0, 1}));
    }
    const Vector2 way = Vector2{std::cos(angle), std::sin(angle)} * speed;
    // Velocity takes the matrix without its offset, since a direction has no place. The least life
    // keeps age / life defined, and one that never rolls starts at 0 to face the viewer instead of
    // standing edge-on at random.
    Particle particle{
        .position = toWorld(at * *_area),
        .velocity = {toWorld.a * way.x + toWorld.c * way.y, toWorld.b * way.x + toWorld.d * way.y},
        .age = 0,
        .life = std::max(Any(_life), 0.001f),
        .size = Any(_diameter) * scale,
        .turn = Any(_turn),
        .spin = Any(_spin),
        .roll = _roll->x == 0 && _roll->y == 0 ? 0 : Any({0, 360}),
        .rollSpeed = Any(_roll),
        .color = _startColor,
        .tile = _sent++ % tiles,
    };
    // Scatters those of one step along their way; a burst passes 0 seconds and starts exactly in
    // its area.
    Move(particle, Any({0, seconds}));
    _particles.push_back(particle);
  }
}

Affine Particles::ToOwn() const { return _leaves ? Self().GetObject().ToWorld().Inverse() : Affine(); }

void Particles::PaintParticles(Painter& painter, Texture* texture) const {
  if (_particles.empty()) {
    return;
  }
  const Ref<Sprite> sprite = *_sprite || texture ? *_sprite : Pictures::Get().Find("particles/glow");
  if (!texture && !sprite) {
    return;
  }
  const Vector2 whole = texture ? texture->Size() : sprite->Texture().Size();
  const Rect sheet = texture ? Rect{0, 0, whole.x, whole.y} : sprite->TextureRect();
  const int columns = std::max(1, static_cast<int>(_tiles->x));
  const int rows = std::max(1, static_cast<int>(_tiles->y));
  const Vector2 tile{sheet.width / static_cast<float>(columns), sheet.height / static_cast<float>(rows)};
  const Affine toOwn = ToOwn();

  // Kept between frames, so that a running effect allocates nothing.
  static std::vector<MeshVertex> vertices;
  static std::vector<uint16_t> indices;
  vertices.clear();
  indices.clear();
  for (const Particle& particle : _particles) {
    const float share = particle.age / particle.life;
    const float size = particle.size * std::lerp(1.0f, *_endSize, share) / 2;
    const float facing = std::cos(particle.roll * RADIANS);
    // `size` is half the height; a tile of 64 by 32 becomes twice as wide. The roll's cosine
    // narrows the width and mirrors it when negative.
    const Affine pose =
        toOwn * Affine::Of(particle.position, particle.turn, {size * facing * tile.x / tile.y, size});
    const float shown = *_fadeIn > 0 ? std::min(share / *_fadeIn, 1.0f) : 1;
    // Seen from the edge it lies in its own shade.
    const float light = 0.75f + 0.25f * std::abs(facing);
    const Color& end = *_endColor;
    // The squared share holds the alpha longer: on its way from 1 to 0 it is still 0.75 at half
    // the life.
    const Color color{particle.color.r * std::lerp(1.0f, end.r, share) * light,
                      particle.color.g * std::lerp(1.0f, end.g, share) * light,
                      particle.color.b * std::lerp(1.0f, end.b, share) * light,
                      particle.color.a * std::lerp(1.0f, end.a, share * share) * shown};
    // Tiles count from the top left: with 4 columns, tile 5 lies in the second column of the
    // second row.
    const Vector2 low{(sheet.x + static_cast<float>(particle.tile % columns) * tile.x) / whole.x,
                      (sheet.Top() - static_cast<float>(particle.tile / columns + 1) * tile.y) / whole.y};
    const Vector2 high = low + Vector2{tile.x / whole.x, tile.y / whole.y};
    const auto first = static_cast<uint16_t>(vertices.size());
    vertices.push_back({pose({-1, -1}), low, color});
    vertices.push_back({pose({1, -1}), {high.x, low.y}, color});
    vertices.push_back({pose({1, 1}), high, color});
    vertices.push_back({pose({-1, 1}), {low.x, high.y}, color});
    for (const int corner : {0, 1, 2, 0, 2, 3}) {
      indices.push_back(static_cast<uint16_t>(first + corner));
    }
  }
  Painter::Saved saved(painter);
  painter.Glow(_glow);
  painter.DrawMesh(texture ? texture : &sprite->Texture(), vertices, indices);
}

COMPONENT_INTERFACE(Particles);

/*
 * Keeps a list of the enabled colliders and finds which of them lies under a point of the screen.
 * Hit turns that point into one in each collider's own plane through the main camera, tests it
 * with Contains and keeps the front-most by Order. Bounds and Contains take the corners from the
 * virtual Points and map them into the world, so a new shape has only to supply corners.
 */
#include "engine/ui/Collider.h"

#include <algorithm>
#include <tuple>

#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"

namespace {

std::vector<Collider*>& Live() {
  static std::vector<Collider*> colliders;
  return colliders;
}

/// What is drawn later is hit first, then what is nearer.
auto Order(const Collider& collider) {
  const auto renderer = collider.GetBelow<Renderer>();
  // Tuples compare from left to right. The z is negated so that the smaller one wins: z 1 gives
  // -1, which beats -5 from z 5.
  return std::tuple(renderer ? renderer->SortingLayerId() : 0, renderer ? renderer->SortingOrder() : 0,
                    -collider.GetObject().Position().z);
}

}  // namespace

void Collider::OnEnable() { Live().push_back(this); }
void Collider::OnDisable() { std::erase(Live(), this); }

Rect Collider::Bounds() const {
  const Affine map = GetObject().ToWorld();
  const auto points = Points();
  if (points.empty()) {
    return {map.tx, map.ty, 0, 0};
  }
  Vector2 min = map(points[0]);
  Vector2 max = min;
  for (const Vector2 local : points) {
    const Vector2 point = map(local);
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }
  return Rect::Between(min, max);
}

bool Collider::Contains(Vector2 worldPoint) const {
  const Affine map = GetObject().ToWorld();
  const auto points = Points();
  bool isInside = false;
  // Each edge that a ray toward larger x crosses flips the result, so an odd count means inside.
  // Without corners the start of `before` wraps, but the loop doesn't run.
  for (size_t i = 0, before = points.size() - 1; i < points.size(); before = i++) {
    const Vector2 a = map(points[i]);
    const Vector2 b = map(points[before]);
    // A level edge fails this first test, so the division below gets no zero.
    if ((a.y > worldPoint.y) != (b.y > worldPoint.y) &&
        worldPoint.x < (b.x - a.x) * (worldPoint.y - a.y) / (b.y - a.y) + a.x) {
      isInside = !isInside;
    }
  }
  return isInside;
}

Ref<SceneObject> Collider::Hit(Vector2 screenPoint, uint32_t layers) {
  const Ref<Camera> camera = Camera::Main();
  const Collider* hit = nullptr;
  if (!camera) {
    return {};
  }
  for (const Collider* collider : Live()) {
    const SceneObject& object = collider->GetObject();
    if (!collider->IsAlive() || !(layers >> object.Layer() & 1u)) {
      continue;
    }
    const auto view = camera->ViewOf(object.Position().z);
    if (view && collider->Contains(view->Inverse()(screenPoint)) &&
        (!hit || Order(*collider) >= Order(*hit))) {
      // On a tie the collider that was enabled later wins, as the list is in that order.
      hit = collider;
    }
  }
  return hit ? &hit->GetObject() : nullptr;
}

std::span<const Vector2> BoxCollider::Points() const {
  const Vector2 half = *_size / 2;
  // In order round the box, as Contains joins neighbours. The span points into this member, so the
  // next call overwrites it.
  _corners = {*_offset - half, *_offset + Vector2{half.x, -half.y}, *_offset + half,
              *_offset + Vector2{-half.x, half.y}};
  return _corners;
}

COMPONENT_INTERFACE(Collider);
COMPONENT(BoxCollider);
COMPONENT(PolygonCollider);

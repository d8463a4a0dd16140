#pragma once

#include <array>
#include <span>
#include <vector>

#include "engine/scene/Authored.h"

/// A shape in the world that takes presses. Disabled, or on an inactive object, it takes none.
class Collider : public Component {
 public:
  /// Around it in the world.
  Rect Bounds() const;
  /// Its corners, in the object's own units.
  virtual std::span<const Vector2> Points() const = 0;
  /// A point of the plane in which the object stands.
  bool Contains(Vector2 worldPoint) const;

  void OnEnable() override;
  void OnDisable() override;

  static constexpr uint32_t ALL_LAYERS = ~0u;
  /// The topmost object in the world under a point of the screen, as the main camera sees it: the one drawn
  /// last, or nearest. `layers` has a bit for each layer that is asked.
  static Ref<SceneObject> Hit(Vector2 screenPoint, uint32_t layers = ALL_LAYERS);
};

class BoxCollider : public Collider {
 public:
  Vector2 Size() const { return _size; }
  void SetSize(Vector2 size) { _size = size; }
  Vector2 Offset() const { return _offset; }
  void SetOffset(Vector2 offset) { _offset = offset; }
  std::span<const Vector2> Points() const override;

 private:
  Authored<Vector2> _size{"_size", {100, 100}};
  Authored<Vector2> _offset{"_offset"};
  mutable std::array<Vector2, 4> _corners;
};

class PolygonCollider : public Collider {
 public:
  std::span<const Vector2> Points() const override { return *_points; }
  void SetPoints(std::vector<Vector2> points) { _points = std::move(points); }

 private:
  Authored<std::vector<Vector2>> _points{"_points"};
};

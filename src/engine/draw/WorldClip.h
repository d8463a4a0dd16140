#pragma once

#include "engine/scene/Authored.h"

/// Cuts everything in the world below its object to a rectangle, in the object's own units. It may be moved
/// and scaled, not turned.
class WorldClip final : public Component {
 public:
  Rect Area() const { return {_offset->x - _size->x / 2, _offset->y - _size->y / 2, _size->x, _size->y}; }
  void SetArea(const Rect& area) {
    _size = area.Size();
    _offset = area.Min() + area.Size() / 2;
  }

 private:
  Authored<Vector2> _size{"_size"};
  /// Of its middle.
  Authored<Vector2> _offset{"_offset"};
};

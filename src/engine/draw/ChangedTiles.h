#pragma once

#include <cstdint>
#include <vector>

#include "engine/Geometry.h"

/// Whole pixels of the screen, without those at the right and the top end.
struct PixelArea {
  int left = 0, bottom = 0, right = 0, top = 0;

  int Size() const { return (right - left) * (top - bottom); }
  bool Contains(const PixelArea& other) const {
    return other.left >= left && other.right <= right && other.bottom >= bottom && other.top <= top;
  }
};

/// Tells where a frame differs from the one before. It is told all that is painted from the front to the
/// back: what lies under a cover changes nothing.
class ChangedTiles {
 public:
  /// `look`: a number for all that holds for the whole screen.
  void Begin(Vector2 screen, uint64_t look);
  void Add(const PixelArea& area, uint64_t look);
  void Cover(const PixelArea& area);
  /// A few rectangles around all that has changed since the last time, or the whole screen if that is most of
  /// it.
  std::vector<PixelArea> Take();
  PixelArea Screen() const { return {0, 0, _width, _height}; }

 private:
  static constexpr int SIDE = 32;

  struct Tile {
    uint64_t look = 0;
    bool isCovered = false;
  };

  int _width = 0;
  int _height = 0;
  int _columns = 0;
  std::vector<Tile> _tiles;
  std::vector<uint64_t> _before;
};

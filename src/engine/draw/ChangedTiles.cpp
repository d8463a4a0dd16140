/*
 * Finds what has to be painted again by keeping one number per tile of the screen. Begin resets
 * the tiles, Add mixes a look into those that an area touches, and Cover closes those that lie
 * wholly under something. Take compares the numbers with the last frame's and joins the differing
 * tiles into a few rectangles.
 */
#include "engine/draw/ChangedTiles.h"

#include <algorithm>

namespace {

constexpr size_t MAX_AREAS = 12;
/// When more of the screen changes it is quicker to draw all of it.
constexpr float MOST = 0.6f;
/// So few are quickly drawn anew.
constexpr size_t FEW_TILES = 64;

PixelArea Around(const PixelArea& a, const PixelArea& b) {
  return {std::min(a.left, b.left), std::min(a.bottom, b.bottom), std::max(a.right, b.right),
          std::max(a.top, b.top)};
}

}  // namespace

void ChangedTiles::Begin(Vector2 screen, uint64_t look) {
  _width = static_cast<int>(screen.x);
  _height = static_cast<int>(screen.y);
  // Rounded up, so a width of 1000 has 32 columns, the last one 8 pixels wide.
  _columns = (_width + SIDE - 1) / SIDE;
  _tiles.assign(static_cast<size_t>(_columns * ((_height + SIDE - 1) / SIDE)), {look, false});
}

void ChangedTiles::Add(const PixelArea& area, uint64_t look) {
  // Nothing is clipped here: the area must lie within the screen, or the index leaves the tiles.
  for (int row = area.bottom / SIDE; row * SIDE < area.top; ++row) {
    for (int column = area.left / SIDE; column * SIDE < area.right; ++column) {
      Tile& tile = _tiles[static_cast<size_t>(row * _columns + column)];
      if (!tile.isCovered) {
        // The product makes the order count, so two things that change places are noticed; the
        // shift below brings the high bits down.
        tile.look = (tile.look ^ look) * 0x9e3779b97f4a7c15u;
        tile.look ^= tile.look >> 32;
      }
    }
  }
}

void ChangedTiles::Cover(const PixelArea& area) {
  // Where the screen ends within a tile that is its end, too.
  const int right = area.right >= _width ? _columns * SIDE : area.right;
  const int top = area.top >= _height ? _height + SIDE : area.top;
  // Rounds inwards: an area from 10 to 100 covers the tiles from 32 to 96, as the others still
  // show something behind it.
  for (int row = (area.bottom + SIDE - 1) / SIDE; (row + 1) * SIDE <= top && row * SIDE < _height; ++row) {
    for (int column = (area.left + SIDE - 1) / SIDE; (column + 1) * SIDE <= right; ++column) {
      _tiles[static_cast<size_t>(row * _columns + column)].isCovered = true;
    }
  }
}

std::vector<PixelArea> ChangedTiles::Take() {
  const bool isOther = _before.size() != _tiles.size();
  _before.resize(_tiles.size());
  std::vector<PixelArea> areas;
  for (size_t i = 0; i < _tiles.size(); ++i) {
    // Stores the new number while comparing, so the next frame is measured against this one.
    if (std::exchange(_before[i], _tiles[i].look) == _tiles[i].look) {
      continue;
    }
    const int x = static_cast<int>(i) % _columns * SIDE;
    const int y = static_cast<int>(i) / _columns * SIDE;
    const PixelArea tile{x, y, std::min(x + SIDE, _width), std::min(y + SIDE, _height)};
    const auto growth = [&](const PixelArea& area) { return Around(area, tile).Size() - area.Size(); };
    const auto nearest = std::ranges::min_element(areas, {}, growth);
    // Joins a rectangle that grows by at most two tiles' worth of pixels, 2048. With twelve
    // rectangles the nearest takes the tile at whatever cost.
    if (nearest != areas.end() && (growth(*nearest) <= 2 * SIDE * SIDE || areas.size() == MAX_AREAS)) {
      *nearest = Around(*nearest, tile);
    } else {
      areas.push_back(tile);
    }
  }
  // Rectangles may overlap, and shared pixels then count twice.
  int size = 0;
  for (const PixelArea& area : areas) {
    size += area.Size();
  }
  const bool isMost = static_cast<float>(size) > MOST * static_cast<float>(Screen().Size());
  return isOther || isMost || _tiles.size() < FEW_TILES ? std::vector{Screen()} : areas;
}

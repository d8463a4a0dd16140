/*
 * Holds the square field of stones and tells which swaps make a line. Draw lays out a field that
 * has a move but no line, TrySwap changes it, and Lines names the cells that can then be given to
 * Burst. Burst refills without looking for lines, so Lines has to be asked again after it. The
 * order of All runs through Draw, Lines and Moves.
 */
#include "practice/combat/StoneField.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace practice {
namespace {

using Cell = StoneField::Cell;
using Stone = StoneField::Stone;

/// The last one belongs to a kind of fight of its own.
constexpr std::array STONES{protocol::combat::RED,   protocol::combat::YELLOW, protocol::combat::GREEN,
                            protocol::combat::SKULL, protocol::combat::CROSS,  protocol::combat::THEME};

}  // namespace

std::span<const Stone> StoneField::Stones() const {
  // THEME must stay last in STONES: without a theme the span is cut from six kinds to five.
  return std::span(STONES).first(STONES.size() - (_hasTheme ? 0 : 1));
}

const std::vector<Cell>& StoneField::All() {
  static const std::vector<Cell> cells = [] {
    std::vector<Cell> all;
    for (int x = 0; x < SIZE; ++x) {
      for (int y = 0; y < SIZE; ++y) {
        all.push_back({x, y});
      }
    }
    return all;
  }();
  return cells;
}

void StoneField::Draw(Chance& chance) {
  do {
    _columns = {};
    for (const Cell cell : All()) {
      // The pair to the left and the pair below bar at most one kind each, so with five kinds
      // there is always something to choose from.
      std::vector<Stone> fitting;
      for (const Stone stone : Stones()) {
        _columns[cell.x][cell.y] = stone;
        if (!IsInLine(cell)) {
          fitting.push_back(stone);
        }
      }
      _columns[cell.x][cell.y] = fitting[chance(fitting.size())];
    }
  } while (Moves(1).empty());
}

// The stone itself isn't counted, so two more of its kind make three: one on the left and one on
// the right are a line, one on the left and one below are not.
bool StoneField::IsInLine(Cell cell) const {
  const Stone stone = At(cell);
  const auto reach = [&](int dx, int dy) {
    int count = 0;
    int x = cell.x + dx;
    int y = cell.y + dy;
    for (; x >= 0 && x < SIZE && y >= 0 && y < SIZE && _columns[x][y] == stone; x += dx, y += dy) {
      ++count;
    }
    return count;
  };
  return reach(-1, 0) + reach(1, 0) >= 2 || reach(0, -1) + reach(0, 1) >= 2;
}

std::vector<Cell> StoneField::Lines() const {
  std::vector<Cell> lines;
  std::ranges::copy_if(All(), std::back_inserter(lines), [this](Cell cell) { return IsInLine(cell); });
  return lines;
}

void StoneField::Exchange(Swap swap) {
  std::swap(_columns[swap.from.x][swap.from.y], _columns[swap.to.x][swap.to.y]);
}

bool StoneField::TrySwap(Swap swap) {
  const auto [from, to] = swap;
  // At doesn't check its cell, so the bounds come first. Equal stones are refused because changing
  // them does nothing.
  if (!IsInside(from) || !IsInside(to) || std::abs(from.x - to.x) + std::abs(from.y - to.y) != 1 ||
      At(from) == At(to)) {
    return false;
  }
  Exchange(swap);
  // A new line must contain one of the two stones that moved, so the other cells needn't be looked
  // at.
  if (IsInLine(from) || IsInLine(to)) {
    return true;
  }
  Exchange(swap);
  return false;
}

std::vector<StoneField::Swap> StoneField::Moves(size_t most) const {
  std::vector<Swap> moves;
  // TrySwap leaves a good swap in place, so the search works on a copy and takes each one back.
  StoneField trial = *this;
  for (const Cell cell : All()) {
    // Looking only right and up meets each pair once. Neighbours beyond the edge are refused by
    // TrySwap.
    for (const Cell neighbour : {Cell{cell.x + 1, cell.y}, Cell{cell.x, cell.y + 1}}) {
      if (moves.size() == most) {
        return moves;
      }
      if (trial.TrySwap({cell, neighbour})) {
        moves.push_back({cell, neighbour});
        trial.Exchange(moves.back());
      }
    }
  }
  return moves;
}

std::vector<Cell> StoneField::Burst(std::span<const Cell> cells, Chance& chance) {
  for (const Cell cell : cells) {
    _columns[cell.x][cell.y] = protocol::combat::EMPTY;
  }
  std::vector<Cell> fresh;
  for (int x = 0; x < SIZE; ++x) {
    auto& column = _columns[x];
    // The stones that stay keep their order. If rows 1 and 3 are empty, those of rows 0, 2, 4 and
    // 5 move to 0 to 3, and rows 4 and 5 are filled anew.
    const auto top = std::stable_partition(column.begin(), column.end(),
                                           [](Stone stone) { return stone != protocol::combat::EMPTY; });
    for (auto place = top; place != column.end(); ++place) {
      *place = Stones()[chance(Stones().size())];
      fresh.push_back({x, static_cast<int>(place - column.begin())});
    }
  }
  return fresh;
}

}  // namespace practice

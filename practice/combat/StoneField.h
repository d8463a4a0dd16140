#pragma once

#include <array>
#include <cstdint>
#include <random>
#include <span>
#include <vector>

#include "protocol/ModCombat.pb.h"

namespace practice {

/// Numbers from 0 to below `end`, the same for a seed with every library, which distributions are not.
class Chance {
 public:
  explicit Chance(uint32_t seed) : _random(seed) {}
  size_t operator()(size_t end) { return _random() % end; }

 private:
  std::mt19937 _random;
};

/// The stones of a duel. They lie still: three of a kind in a row or column only until `Burst`.
class StoneField {
 public:
  static constexpr int SIZE = 6;
  using Stone = protocol::combat::StonesTypes;
  /// Row 0 is the lowest.
  struct Cell {
    int x = 0;
    int y = 0;
    bool operator==(const Cell&) const = default;
  };
  struct Swap {
    Cell from;
    Cell to;
  };

  /// With a move and without a line. Stones of an event fall only if it `hasTheme`.
  explicit StoneField(Chance& chance, bool hasTheme = false) : _hasTheme(hasTheme) { Draw(chance); }
  void Draw(Chance& chance);

  static bool IsInside(Cell cell) { return cell.x >= 0 && cell.x < SIZE && cell.y >= 0 && cell.y < SIZE; }
  Stone At(Cell cell) const { return _columns[cell.x][cell.y]; }
  /// Every cell, column by column and each from below, as the client is told them.
  static const std::vector<Cell>& All();
  /// What stands in lines of three and more, in that order.
  std::vector<Cell> Lines() const;
  /// All swaps that make a line, or so many of them.
  std::vector<Swap> Moves(size_t most = ~size_t{0}) const;
  /// Two neighbours change places. Without a line they go back, and it is false.
  bool TrySwap(Swap swap);
  /// Takes stones away, lets the others fall, and fills the top with new ones, whose cells it returns.
  std::vector<Cell> Burst(std::span<const Cell> cells, Chance& chance);

 private:
  /// The kinds that fall.
  std::span<const Stone> Stones() const;
  bool IsInLine(Cell cell) const;
  void Exchange(Swap swap);

  std::array<std::array<Stone, SIZE>, SIZE> _columns{};
  bool _hasTheme;
};

}  // namespace practice

/*
 * Looks through the field row by row for two neighbouring stones of which at least one would stand
 * in a line of three after a swap. Nothing is moved: the check only imagines the stone in its new
 * cell and counts equal ones around it.
 */
#include "client/Swaps.h"

#include "combat/field/GameFieldComponent.h"

namespace {

constexpr int MATCH = 3;

FieldCell operator+(FieldCell a, FieldCell b) { return {a.col + b.col, a.row + b.row}; }

/// Whether the stone would match at the cell, to which it comes from another one.
bool IsMatch(const GameFieldComponent& field, const StoneComponent& stone, FieldCell cell) {
  const auto count = [&](FieldCell way) {
    int equal = 0;
    for (FieldCell at = cell + way;; at = at + way) {
      const auto next = field.TryGetStoneComponentByCoords(at.col, at.row);
      // The stone still lies in its old cell, so it must not count itself. An empty cell or the
      // field's edge ends the line too.
      if (!next || next.Get() == &stone || next->StoneType() != stone.StoneType()) {
        return equal;
      }
      ++equal;
    }
  };
  // The stone itself is the 1: two equal ones to the left and none to the right give 3.
  return 1 + count({1, 0}) + count({-1, 0}) >= MATCH || 1 + count({0, 1}) + count({0, -1}) >= MATCH;
}

}  // namespace

std::pair<Ref<StoneComponent>, Ref<StoneComponent>> FindSwap(const GameFieldComponent& field) {
  for (int32_t row = 0; row < static_cast<int32_t>(field.RowNum()); ++row) {
    for (int32_t column = 0; column < static_cast<int32_t>(field.ColNum()); ++column) {
      const FieldCell cell{column, row};
      const auto stone = field.TryGetStoneComponentByCoords(column, row);
      // Right and the next row are enough: the other two ways would meet the same pairs again.
      for (const FieldCell way : {FieldCell{1, 0}, FieldCell{0, 1}}) {
        const FieldCell next = cell + way;
        const auto neighbour = field.TryGetStoneComponentByCoords(next.col, next.row);
        if (stone && neighbour && (IsMatch(field, *stone, next) || IsMatch(field, *neighbour, cell))) {
          return {stone, neighbour};
        }
      }
    }
  }
  return {};
}

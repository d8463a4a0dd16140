/*
 * Places the children of a grid on both axes in one pass. It works out how many cells a line holds
 * and how many lines there are, then finds one origin for the full lines and another for the last,
 * and sets each child from its index.
 */
#include "ui/elements/DynamicGridLayoutGroup.h"

#include <algorithm>

void DynamicGridLayoutGroup::SetLayoutVertical() {
  const auto children = LaidOutChildren();
  const int count = static_cast<int>(children.size());
  if (count == 0) {
    return;
  }
  const Counts fitting = CountCells(count, GetRect().Size());
  const bool isInRows = StartAxis() == Axis::HORIZONTAL;
  // At least 1, because the index is divided by it below.
  const int line = std::max(isInRows ? fitting.columns : fitting.rows, 1);
  // Rounds up: 5 items in lines of 3 give 4 / 3 + 1 = 2 lines, and 6 items also give 2.
  const int lines = (count - 1) / line + 1;
  const int columns = isInRows ? std::min(line, count) : std::min(fitting.columns, lines);
  const int rows = isInRows ? std::min(fitting.rows, lines) : std::min(line, count);
  const bool isMirroredX = StartCorner() == Corner::UPPER_RIGHT || StartCorner() == Corner::LOWER_RIGHT;
  const bool isMirroredY = StartCorner() == Corner::LOWER_LEFT || StartCorner() == Corner::LOWER_RIGHT;

  const Vector2 cell = CellSize();
  const Vector2 spacing = GetRect().Style().spacing;
  const auto start = [&](int axis, int cells) {
    const float size = axis == 0 ? cell.x : cell.y;
    const float gap = axis == 0 ? spacing.x : spacing.y;
    // There is one gap fewer than cells: 3 cells of 10 with gaps of 2 take 3 * 12 - 2 = 34.
    return StartOffset(axis, static_cast<float>(cells) * (size + gap) - gap);
  };
  // What the last line holds: 5 items in lines of 3 leave 2. When the last line is full this
  // equals the line, as 6 - 3 = 3, and both origins agree.
  const int rest = count - (lines - 1) * line;
  const Vector2 full{start(0, columns), start(1, rows)};
  const Vector2 last = isInRows ? Vector2{start(0, rest), full.y} : Vector2{full.x, start(1, rest)};

  for (int i = 0; i < count; ++i) {
    const bool isLast = i >= count - rest;
    // A short line that runs the other way ends where it would begin, not at the full line's end.
    const int columnsHere = isLast && isInRows ? rest : columns;
    const int rowsHere = isLast && !isInRows ? rest : rows;
    int column = isInRows ? i % line : i / line;
    int row = isInRows ? i / line : i % line;
    // Mirroring counts from the line's own end: in a last row of 2, the item in column 0 goes to
    // column 1.
    column = isMirroredX ? columnsHere - 1 - column : column;
    row = isMirroredY ? rowsHere - 1 - row : row;
    const Vector2 origin = isLast ? last : full;
    RectTransform& child = *children[static_cast<size_t>(i)];
    SetChildAlongAxis(child, 0, origin.x + (cell.x + spacing.x) * static_cast<float>(column), cell.x);
    SetChildAlongAxis(child, 1, origin.y + (cell.y + spacing.y) * static_cast<float>(row), cell.y);
  }
}

COMPONENT(DynamicGridLayoutGroup);

/*
 * Lets a component take over the placing of an object's children, and implements an even grid on
 * top of that. An enabled group enters itself in the `RectTransform` of its object; from then on
 * it answers how much room it wants and writes sizes and slots into the children. The grid derives
 * its counts of columns and rows from the style's padding and spacing, the constraint and the
 * number of children that take part. The vertical pass needs the final size of the object, as it
 * alone decides the places.
 */
#include "engine/ui/LayoutGroup.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/SceneObject.h"

void LayoutGroup::OnEnable() {
  GetRect()._group = this;
  GetRect().MarkForRebuild();
}

void LayoutGroup::OnDisable() {
  // Another group on the same object may have entered itself since; its entry must survive.
  if (GetRect()._group == this) {
    GetRect()._group = nullptr;
  }
  GetRect().MarkForRebuild();
}

std::vector<RectTransform*> LayoutGroup::LaidOutChildren() const {
  std::vector<RectTransform*> children;
  for (size_t i = 0; i < GetObject().ChildCount(); ++i) {
    SceneObject& child = GetObject().Child(i);
    if (child.IsActiveSelf() && !child.GetRect().Style().isFloating) {
      children.push_back(&child.GetRect());
    }
  }
  return children;
}

// The place goes only into the slot. A new layout of the child is asked for only when its size
// differs, so repeating a pass with equal sizes costs nothing below.
void LayoutGroup::SetChildAlongAxis(RectTransform& child, int axis, float position, float size) {
  float& present = axis == 0 ? child._size.x : child._size.y;
  (axis == 0 ? child._slot.x : child._slot.y) = position;
  if (present != size) {
    present = size;
    child._needsLayout = true;
  }
}

float LayoutGroup::StartOffset(int axis, float length) const {
  const BoxStyle& style = GetRect().Style();
  const Vector2 size = GetRect().Size();
  const float lead = axis == 0 ? style.paddingLeft : style.paddingTop;
  const float room = axis == 0 ? size.x - style.paddingLeft - style.paddingRight
                               : size.y - style.paddingTop - style.paddingBottom;
  const Align align = axis == 0 ? style.justify : style.align;
  // With padding 10, room 300 and length 220, CENTER gives 10 + 40 = 50 and END gives 10 + 80 =
  // 90. Every other value, AUTO included, begins at the padding. Content longer than the room
  // makes the share negative, so it then sticks out before the padding.
  return lead + (align == Align::CENTER ? (room - length) / 2 : align == Align::END ? room - length : 0);
}

namespace {

// Gaps stand only between cells: 3 cells of 100 with spacing 10 take 320. No cells take 0.
float Length(float cell, float spacing, int count) {
  return static_cast<float>(count) * cell + static_cast<float>(std::max(0, count - 1)) * spacing;
}

// n cells need one gap fewer than n, so one spacing is added to the room before dividing: (320 +
// 10) / 110 = 3. The small extra keeps rounding from losing a cell that just fits. At least one is
// returned even if none fits, and a step of zero or less never reaches the division.
int Fitting(float room, float cell, float spacing) {
  return cell + spacing <= 0 ? std::numeric_limits<int>::max()
                             : std::max(1, static_cast<int>((room + spacing + 0.001f) / (cell + spacing)));
}

// Rounds up: 7 children at 3 per line make 3 lines. Callers handle a count of 0 first, since it
// doesn't reliably give 0 here.
int Lines(int count, int perLine) { return (count - 1) / perLine + 1; }

}  // namespace

GridLayoutGroup::Counts GridLayoutGroup::CountCells(int children, Vector2 size) const {
  const BoxStyle& style = GetRect().Style();
  // `Lines` divides by this, so it must not be 0.
  const int given = std::max(1, *_constraintCount);
  if (children == 0) {
    return {};
  }
  if (_constraint == Constraint::FIXED_COLUMN_COUNT) {
    return {given, Lines(children, given)};
  }
  if (_constraint == Constraint::FIXED_ROW_COUNT) {
    return {Lines(children, given), given};
  }
  return {Fitting(size.x - style.paddingLeft - style.paddingRight, CellSize().x, style.spacing.x),
          Fitting(size.y - style.paddingTop - style.paddingBottom, CellSize().y, style.spacing.y)};
}

// A flexible grid takes the rounded-up root: 5 children ask for 3 columns. With a fixed count the
// size passed on isn't read, so an empty one will do.
float GridLayoutGroup::PreferredWidth() const {
  const BoxStyle& style = GetRect().Style();
  const int count = static_cast<int>(LaidOutChildren().size());
  // Without a given number it likes to be about square.
  const int columns = _constraint == Constraint::FLEXIBLE ? static_cast<int>(std::ceil(std::sqrt(count)))
                                                          : CountCells(count, {}).columns;
  return style.paddingLeft + style.paddingRight + Length(CellSize().x, style.spacing.x, columns);
}

float GridLayoutGroup::PreferredHeight(float width) const {
  const BoxStyle& style = GetRect().Style();
  const int count = static_cast<int>(LaidOutChildren().size());
  Counts counts = CountCells(count, {width, 0});
  if (_constraint == Constraint::FLEXIBLE && count > 0) {
    // The height passed above is 0, so the rows of a flexible grid mean nothing yet; they follow
    // from the columns that fit the width.
    counts.rows = Lines(count, counts.columns);
  }
  return style.paddingTop + style.paddingBottom + Length(CellSize().y, style.spacing.y, counts.rows);
}

// Only the width matters here. The place 0 is provisional until `SetLayoutVertical` overwrites it.
void GridLayoutGroup::SetLayoutHorizontal() {
  for (RectTransform* child : LaidOutChildren()) {
    SetChildAlongAxis(*child, 0, 0, CellSize().x);
  }
}

void GridLayoutGroup::SetLayoutVertical() {
  const BoxStyle& style = GetRect().Style();
  const auto children = LaidOutChildren();
  const int count = static_cast<int>(children.size());
  if (count == 0) {
    return;
  }
  const Counts fitting = CountCells(count, GetRect().Size());
  const bool isByRow = _startAxis == Axis::HORIZONTAL;
  const int perLine = isByRow ? fitting.columns : fitting.rows;
  // Only lines in use count for the alignment: 2 children where 5 columns fit are centred as 2
  // columns, not as 5.
  const int columns = std::min(fitting.columns, isByRow ? count : Lines(count, perLine));
  const int rows = std::min(fitting.rows, isByRow ? Lines(count, perLine) : count);
  const Vector2 step = CellSize() + style.spacing;
  const Vector2 start{StartOffset(0, Length(CellSize().x, style.spacing.x, columns)),
                      StartOffset(1, Length(CellSize().y, style.spacing.y, rows))};
  const bool isRight = _startCorner == Corner::UPPER_RIGHT || _startCorner == Corner::LOWER_RIGHT;
  const bool isLow = _startCorner == Corner::LOWER_LEFT || _startCorner == Corner::LOWER_RIGHT;
  for (int i = 0; i < count; ++i) {
    // By row with 3 per line, child 3 comes to column 0, row 1. From a right corner with 3 columns
    // that turns into column 2.
    int column = isByRow ? i % perLine : i / perLine;
    int row = isByRow ? i / perLine : i % perLine;
    column = isRight ? columns - 1 - column : column;
    row = isLow ? rows - 1 - row : row;
    RectTransform& child = *children[static_cast<size_t>(i)];
    SetChildAlongAxis(child, 0, start.x + step.x * static_cast<float>(column), CellSize().x);
    SetChildAlongAxis(child, 1, start.y + step.y * static_cast<float>(row), CellSize().y);
  }
}

COMPONENT_INTERFACE(LayoutGroup);
COMPONENT(GridLayoutGroup);

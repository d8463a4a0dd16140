#pragma once

#include <vector>

#include "engine/scene/Authored.h"
#include "engine/ui/RectTransform.h"

/// Places the children of its object in its own way, instead of the row, column, grid or stack that the
/// object's style names. Padding, spacing and alignment stand in that style.
class LayoutGroup : public Component {
 public:
  /// How much room the children would like.
  virtual float PreferredWidth() const = 0;
  virtual float PreferredHeight(float width) const = 0;
  /// Runs when the object's own width is known; sets the children's widths, may set their places.
  virtual void SetLayoutHorizontal() = 0;
  /// Runs after it, when the object's own height is known.
  virtual void SetLayoutVertical() = 0;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  /// Those that take part: active, not floating.
  std::vector<RectTransform*> LaidOutChildren() const;
  /// `position` counts from the left or from the top of the object, padding included.
  static void SetChildAlongAxis(RectTransform& child, int axis, float position, float size);
  /// Where content of this length begins: the leading padding and the alignment's share of the free room.
  float StartOffset(int axis, float length) const;
};

/// Equal cells in rows or columns.
class GridLayoutGroup : public LayoutGroup {
 public:
  enum class Corner : uint8_t { UPPER_LEFT, UPPER_RIGHT, LOWER_LEFT, LOWER_RIGHT };
  enum class Axis : uint8_t { HORIZONTAL, VERTICAL };
  enum class Constraint : uint8_t { FLEXIBLE, FIXED_COLUMN_COUNT, FIXED_ROW_COUNT };

  Vector2 CellSize() const { return _cellSize; }
  Corner StartCorner() const { return _startCorner; }
  Axis StartAxis() const { return _startAxis; }
  struct Counts {
    int columns = 0;
    int rows = 0;
  };
  /// How many cells fit, or are given, whatever the number of children.
  Counts CountCells(int children, Vector2 size) const;

  float PreferredWidth() const override;
  float PreferredHeight(float width) const override;
  void SetLayoutHorizontal() override;
  void SetLayoutVertical() override;

 private:
  Authored<Vector2> _cellSize{"_cellSize", {100, 100}};
  Authored<Corner> _startCorner{"_startCorner", Corner::UPPER_LEFT};
  Authored<Axis> _startAxis{"_startAxis", Axis::HORIZONTAL};
  Authored<Constraint> _constraint{"_constraint", Constraint::FLEXIBLE};
  Authored<int> _constraintCount{"_constraintCount", 2};
};

#pragma once

#include <algorithm>

#include "engine/ui/ScrollList.h"

/// A cell of a grid that is on the screen.
class CellHolder : public Object {
 public:
  void Init(const SceneObject& original, SceneObject& parent);

  SceneObject& Root() const { return *_root; }
  /// -1 while it fills up the last row.
  int ItemIndex() const { return _itemIndex; }
  /// A cell that takes no room; the others close up.
  void SetIgnoresLayout(bool ignoresLayout);

 protected:
  virtual void CollectViews() {}

 private:
  friend class ScrollGrid;

  Ref<SceneObject> _root;
  int _itemIndex = -1;
};

/// A row of cells. Features may derive theirs to show more in it, like a heading.
class CellRowHolder : public ListHolder {
 public:
  /// Those that show an item, from the left.
  const std::vector<Ref<CellHolder>>& Cells() const { return _cells; }

 private:
  friend class ScrollGrid;

  std::vector<Ref<CellHolder>> _cells;
  /// Also those that wait for a longer row.
  std::vector<Ref<CellHolder>> _all;
};

/// A list whose rows hold several cells. The `_row` template holds the cells in its object named "Cells", or
/// in itself; without one a plain row is made.
class ScrollGrid : public ScrollList {
 public:
  void ResetCells(int count, bool keepsVelocity = false);
  /// As many as fit the width, or as the template says; known once the list is initialised.
  int CellsPerRow() const { return _cellsPerRow; }
  /// Brings the cell's row to a place of the view.
  void ScrollToCell(int index, float placeInView = 0, float placeInRow = 0);

 protected:
  virtual Ref<CellHolder> CreateCellHolder() = 0;
  virtual void UpdateCellHolder(CellHolder& cell) = 0;
  virtual Ref<CellRowHolder> CreateRowHolder() { return Make<CellRowHolder>(); }
  /// After its cells were bound.
  virtual void UpdateRowHolder([[maybe_unused]] CellRowHolder& row) {}
  /// A row may have fewer cells than fit, even none; the places behind them stay free.
  virtual int CellsIn(int row) const { return std::min(_cellsPerRow, _cellCount - row * _cellsPerRow); }
  /// Another number of cells fits a row now.
  virtual void OnCellsPerRowChanged() {}

  Ref<ListHolder> CreateViewsHolder(int index) final;
  void UpdateViewsHolder(ListHolder& holder) final;
  void OnViewResized() override;
  void OnViewKnown() override { CountColumns(); }

 private:
  void CountColumns();

  Template<SceneObject> _cell{"_cell"};
  Authored<float> _cellWidth{"_cellWidth", 0};
  Authored<int> _columns{"_columns", 0};
  int _cellCount = 0;
  int _cellsPerRow = 1;
};

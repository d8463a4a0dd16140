/*
 * Arranges cells in rows on top of ScrollList, whose items are the rows here. ResetCells turns the
 * number of cells into a number of rows; the list then asks for row holders, which keep cell
 * holders of their own and have them bound. The number of cells per row must be known before rows
 * are counted, and a resize that changes it deals the cells out anew.
 */
#include "engine/ui/ScrollGrid.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/RectTransform.h"

namespace {

/// Where the cells of a row go.
SceneObject& CellsOf(const SceneObject& row) {
  const auto cells = row.Find("Cells");
  return cells ? *cells : const_cast<SceneObject&>(row);
}

}  // namespace

void CellHolder::Init(const SceneObject& original, SceneObject& parent) {
  _root = original.Copy(&parent);
  _root->SetActive(true);
  CollectViews();
}

void CellHolder::SetIgnoresLayout(bool ignoresLayout) {
  if (BoxStyle& style = _root->GetRect().Style(); style.isFloating != ignoresLayout) {
    style.isFloating = ignoresLayout;
    _root->GetRect().MarkForRebuild();
  }
}

void ScrollGrid::CountColumns() {
  const BoxStyle& style = GetRect().Style();
  const float room = GetRect().Size().x - style.paddingLeft - style.paddingRight;
  const float own = _cell.Original()->GetRect().Style().width;
  const float width = _cellWidth > 0 ? *_cellWidth : std::isnan(own) ? 100 : own;
  // n cells have only n - 1 gaps, so one gap is added to the room: 320 units with cells of 100 and
  // a spacing of 10 give 330 / 110 = 3. The 0.001 absorbs rounding, and at least 1 keeps the
  // divisions by it valid.
  _cellsPerRow =
      _columns > 0
          ? *_columns
          : std::max(1, static_cast<int>((room + style.spacing.x + 0.001f) / (width + style.spacing.x)));
}

void ScrollGrid::ResetCells(int count, bool keepsVelocity) {
  // How many cells fit a row is known from then on.
  Init();
  _cellCount = count;
  // Rounds up: 10 cells at 4 per row make 3 rows. The cell count is stored before, as binding a
  // row reads it through CellsIn.
  ResetItems((count + _cellsPerRow - 1) / _cellsPerRow, keepsVelocity);
}

void ScrollGrid::ScrollToCell(int index, float placeInView, float placeInRow) {
  ScrollTo(index / _cellsPerRow, placeInView, placeInRow);
}

Ref<ListHolder> ScrollGrid::CreateViewsHolder(int index) {
  Ref<CellRowHolder> row = CreateRowHolder();
  if (HasRowTemplate()) {
    row->Init(RowTemplate(), Content(), index);
  } else {
    row->Init(*SceneObject::NewDetached("Row"), Content(), index);
  }
  BoxStyle& style = CellsOf(row->Root()).GetRect().Style();
  style.layout = LayoutKind::GRID;
  style.columns = _cellsPerRow;
  style.spacing = GetRect().Style().spacing;
  return row;
}

void ScrollGrid::UpdateViewsHolder(ListHolder& holder) {
  auto& row = static_cast<CellRowHolder&>(holder);
  SceneObject& parent = CellsOf(row.Root());
  if (BoxStyle& style = parent.GetRect().Style(); style.columns != _cellsPerRow) {
    style.columns = _cellsPerRow;
    parent.GetRect().MarkForRebuild();
  }
  const int first = row.ItemIndex() * _cellsPerRow;
  const int count = CellsIn(row.ItemIndex());
  while (static_cast<int>(row._all.size()) < count) {
    Ref<CellHolder> cell = CreateCellHolder();
    cell->Init(*_cell.Original(), parent);
    row._all.push_back(std::move(cell));
  }
  // With 10 cells at 4 per row, row 2 shows cells 8 and 9; further holders it has from a longer
  // row are kept, switched off and given index -1.
  row._cells.assign(row._all.begin(), row._all.begin() + count);
  for (int i = 0; i < static_cast<int>(row._all.size()); ++i) {
    CellHolder& cell = *row._all[static_cast<size_t>(i)];
    cell.Root().SetActive(i < count);
    cell._itemIndex = i < count ? first + i : -1;
  }
  // Walks a copy, so that a hook may change the row's cells meanwhile.
  for (const auto& cell : std::vector<Ref<CellHolder>>(row._cells)) {
    UpdateCellHolder(*cell);
  }
  UpdateRowHolder(row);
}

void ScrollGrid::OnViewResized() {
  const int before = _cellsPerRow;
  CountColumns();
  if (_cellsPerRow != before) {
    OnCellsPerRowChanged();
    ResetCells(_cellCount, true);
  }
}

COMPONENT_INTERFACE(ScrollGrid);

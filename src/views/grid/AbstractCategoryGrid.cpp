/*
 * Lays out groups of items as rows of a scrolling grid, each group with a heading row followed by
 * its cell rows. `Arrange` turns the group sizes into `_rows`, and the overrides look there to
 * learn what a row or cell index means. `_rows` therefore has to be rebuilt whenever the groups or
 * the number of cells per row change.
 */
#include "views/grid/AbstractCategoryGrid.h"

#include "engine/text/CultureInfo.h"
#include "engine/ui/Text.h"

namespace {

constexpr float GLIDE_SECONDS = 0.3f;

/// Serves headings or cells, whichever it showed first: so neither is made anew while the grid scrolls.
class RowHolder final : public CellRowHolder {
 public:
  Ref<CategoryHeading> Heading;
  Ref<SceneObject> CellGroup;
  // Empty until the holder first shows a row, and fixed from then on.
  std::optional<bool> IsHeading;

 private:
  void CollectViews() override {
    Heading = Root().GetBelow<CategoryHeading>(true);
    CellGroup = Root().Find("Cells");
  }
};

}  // namespace

void CategoryHeading::Show(std::string_view title, int count) {
  _label->SetText(CultureInfo::Current().ToUpper(title));
  if (_count) {
    _count->SetText(std::to_string(count));
  }
}

void AbstractCategoryGrid::SetGroups(std::vector<Group> groups) {
  // The groups are replaced first, since `Arrange` reads them.
  _groups = std::move(groups);
  Init();
  Arrange();
}

// With four cells per row, groups of 5 and 0 items give four rows: heading, items from 0, items
// from 4, heading. An empty group keeps its heading.
void AbstractCategoryGrid::Arrange() {
  _rows.clear();
  for (int group = 0; group < static_cast<int>(_groups.size()); ++group) {
    _rows.push_back({Row::Kind::HEADING, group});
    for (int item = 0; item < _groups[static_cast<size_t>(group)].Count; item += CellsPerRow()) {
      _rows.push_back({Row::Kind::CELLS, group, item});
    }
  }
  // Counts every row as full, here 4 * 4 = 16, so that an index divided by `CellsPerRow()` gives
  // its row. `CellsIn` tells how many cells are really there.
  ResetCells(static_cast<int>(_rows.size()) * CellsPerRow(), true);
}

void AbstractCategoryGrid::SmoothScrollToCategory(int index) {
  for (int row = 0; row < static_cast<int>(_rows.size()); ++row) {
    // The first row of a group is its heading. An index without a group matches no row, so
    // `_groups` isn't read with it.
    if (_rows[static_cast<size_t>(row)].group == index && _groups[static_cast<size_t>(index)].Count > 0) {
      SmoothScrollTo(row, GLIDE_SECONDS);
      return;
    }
  }
}

Ref<CellRowHolder> AbstractCategoryGrid::CreateRowHolder() { return Make<RowHolder>(); }

bool AbstractCategoryGrid::CanServe(const ListHolder& holder, int index) const {
  const bool isHeading = _rows.at(static_cast<size_t>(index)).kind == Row::Kind::HEADING;
  // A holder not used yet has no kind and can serve either.
  return static_cast<const RowHolder&>(holder).IsHeading.value_or(isHeading) == isHeading;
}

int AbstractCategoryGrid::CellsIn(int index) const {
  const Row& row = _rows.at(static_cast<size_t>(index));
  return row.kind == Row::Kind::HEADING
             ? 0
             : std::min(CellsPerRow(), _groups[static_cast<size_t>(row.group)].Count - row.firstItem);
}

void AbstractCategoryGrid::UpdateCellHolder(CellHolder& cell) {
  // In the same example cell 8 lies in row 2, which begins with item 4, so it shows item 4 + 8 % 4
  // = 4.
  const Row& row = _rows.at(static_cast<size_t>(cell.ItemIndex() / CellsPerRow()));
  ShowItem(cell, row.group, row.firstItem + cell.ItemIndex() % CellsPerRow());
}

void AbstractCategoryGrid::UpdateRowHolder(CellRowHolder& holder) {
  auto& view = static_cast<RowHolder&>(holder);
  const Row& row = _rows.at(static_cast<size_t>(holder.ItemIndex()));
  const bool isHeading = row.kind == Row::Kind::HEADING;
  // Done once for each holder: `CanServe` offers it only rows of the same kind afterwards.
  if (!view.IsHeading) {
    view.IsHeading = isHeading;
    view.Heading->GetObject().SetActive(isHeading);
    view.CellGroup->SetActive(!isHeading);
  }
  if (isHeading) {
    const Group& group = _groups[static_cast<size_t>(row.group)];
    view.Heading->Show(group.Name, group.Count);
  }
}

COMPONENT(CategoryHeading);
COMPONENT_INTERFACE(AbstractCategoryGrid);

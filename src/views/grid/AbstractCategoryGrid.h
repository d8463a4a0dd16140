#pragma once

#include <string>
#include <vector>

#include "engine/ui/ScrollGrid.h"

class Text;

/// Stands above the cells of a category.
class CategoryHeading final : public Component {
 public:
  void Show(std::string_view title, int count);

 private:
  Authored<Text> _label{"_label"};
  Authored<Text> _count{"_count", Field::MAY_MISS};
};

/// What `CategoryGrid` does whatever its cells are: it knows which rows are headings, and which items stand
/// in all others.
class AbstractCategoryGrid : public ScrollGrid {
 public:
  struct Group {
    std::string Name;
    int Count = 0;
  };
  const std::vector<Group>& Groups() const { return _groups; }

  /// Glides until the category's heading stands at the top. Nothing happens if it is empty.
  void SmoothScrollToCategory(int index);

 protected:
  /// The view stays where it is, as far as there is still something.
  void SetGroups(std::vector<Group> groups);
  virtual void ShowItem(CellHolder& cell, int group, int item) = 0;

 private:
  /// A heading, or the cells that begin with an item.
  struct Row {
    enum class Kind : uint8_t { HEADING, CELLS };

    Kind kind = Kind::HEADING;
    int group = 0;
    int firstItem = 0;
  };

  void Arrange();
  Ref<CellRowHolder> CreateRowHolder() override;
  bool CanServe(const ListHolder& holder, int index) const override;
  int CellsIn(int row) const override;
  void UpdateCellHolder(CellHolder& cell) override;
  void UpdateRowHolder(CellRowHolder& row) override;
  void OnCellsPerRowChanged() override { Arrange(); }

  std::vector<Group> _groups;
  std::vector<Row> _rows;
};

#pragma once

#include "ui/tabs/TabBar.h"
#include "views/grid/AbstractCategoryGrid.h"

/// A group of things under its name. Features may add more to theirs.
template <class T>
struct GridCategory {
  std::string Name;
  std::vector<T> Items;
};

/// A grid of any length, in which each category has its heading and begins a row of its own. Only cells in
/// sight are there; `TCell` is the component that shows one thing.
///
///     class PetsGrid final : public CategoryGrid<GridCategory<Ref<PetData>>, PetCard> {
///       void ShowItem(PetCard& card, const Ref<PetData>& pet) override { card.SetData(pet); }
///     };
///
///     <PetsGrid field="_grid" row="CategoryRow" grow="1" height="0" spacing="10">
///       <Template field="_cell"><PetCard size="88"/></Template>
///     </PetsGrid>
template <class TCategory, class TCell>
class CategoryGrid : public AbstractCategoryGrid {
 public:
  using Category = TCategory;
  using Item = typename decltype(TCategory::Items)::value_type;

  const std::vector<Category>& Data() const { return _categories; }
  void SetData(std::vector<Category> categories) {
    _categories = std::move(categories);
    std::vector<Group> groups;
    for (const Category& category : _categories) {
      groups.push_back({category.Name, static_cast<int>(category.Items.size())});
    }
    SetGroups(std::move(groups));
  }

  /// Who overrides it calls it too.
  void OnDestroy() override {
    AbstractCategoryGrid::OnDestroy();
    _categories.clear();
  }

 protected:
  virtual void ShowItem(TCell& cell, const Item& item) = 0;

 private:
  class Holder final : public CellHolder {
   public:
    Ref<TCell> Cell;

   private:
    void CollectViews() override { Cell = this->Root().template Get<TCell>(); }
  };

  Ref<CellHolder> CreateCellHolder() final { return Make<Holder>(); }
  void ShowItem(CellHolder& cell, int group, int item) final {
    ShowItem(*static_cast<Holder&>(cell).Cell,
             _categories.at(static_cast<size_t>(group)).Items.at(static_cast<size_t>(item)));
  }

  std::vector<Category> _categories;
};

/// A grid below a tab for each of its categories; a tab brings its category to the top.
///
///     class PetsGridView final : public CategoryGridView<PetsGrid> {};
template <class TGrid>
class CategoryGridView : public Component {
 public:
  TGrid& Grid() const { return *_grid; }

  /// View and tab stay where they are, as far as there is still something.
  void SetData(std::vector<typename TGrid::Category> categories) {
    _grid->SetData(std::move(categories));
    const auto before = _tabBar->SelectedItem();
    int selected = 0;
    TabBar::Records tabs;
    for (const auto& group : _grid->Groups()) {
      if (before && before->Title == group.Name) {
        selected = static_cast<int>(tabs.size());
      }
      tabs.push_back(Make<TabBarItemData<>>(group.Name, static_cast<uint32_t>(tabs.size())));
    }
    _tabBar->GetObject().SetActive(!tabs.empty());
    if (_nothing) {
      _nothing->SetActive(tabs.empty());
    }
    _tabBar->Init(std::move(tabs));
    _tabBar->SelectByIndex(selected, true);
  }
  /// Back to the first category.
  void ShowFirst() {
    _tabBar->SelectByIndex(0, true);
    _grid->SetNormalizedPosition(1);
  }

  /// Who overrides it calls it too.
  void Awake() override {
    Listen(_tabBar, &TabBar::ChangeEvent, {this, &CategoryGridView::HandleTabChanged});
  }

 private:
  void HandleTabChanged() { _grid->SmoothScrollToCategory(_tabBar->SelectedIndex()); }

  Authored<TabBar> _tabBar{"_tabBar"};
  Authored<TGrid> _grid{"_grid"};
  /// Says so instead of an empty grid.
  Authored<SceneObject> _nothing{"_nothing", Field::MAY_MISS};
};

#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"
#include "ui/renderers/SameData.h"
#include "ui/tabs/ITabBarItemView.h"

class Button;
class ScrollArea;

/// A strip of tabs, of which one is selected. The feature owns the records, the bar makes a view for each:
///
///     _tabBar->ChangeEvent += {this, &BankView::HandleTabChanged};
///     _tabBar->Init(std::vector{Make<TabBarItemData<BankTab>>("Best offers", best), ...});
///     _tabBar->SelectByIndex(0);
///
/// The change handler reads `SelectedItem()`.
class TabBar : public Component {
 public:
  using Records = std::vector<Ref<TabBarItemData<>>>;

  /// A tab was selected, maybe the same again.
  Event<> ChangeEvent;

  /// Replaces all tabs and selects none.
  virtual void Init(Records data);
  template <class T>
  void Init(const std::vector<Ref<T>>& data) {
    Init(Records(data.begin(), data.end()));
  }
  const Records& Data() const { return _data; }

  void SelectByIndex(int index, bool silent = false);
  int SelectedIndex() const { return _selectedIndex; }
  /// Empty if there is no such tab.
  Ref<TabBarItemData<>> SelectedItem() const { return GetItem(_selectedIndex); }
  Ref<TabBarItemData<>> GetItem(int index) const;
  /// The first one that carries this value.
  template <class T>
  Ref<TabBarItemData<T>> GetItem(const T& value) const {
    for (const auto& record : _data) {
      const auto typed = As<TabBarItemData<T>>(record);
      if (typed && SameData(typed->Data, value)) {
        return typed;
      }
    }
    return {};
  }

  // Who overrides these calls them too.

  void Awake() override;
  void OnDestroy() override;

 protected:
  /// Takes the tabs away.
  virtual void ResetView();
  /// A tab was selected; the variants show it in their own way.
  virtual void HandleSelected() {}
  /// The view of the selected tab; none if there is no such tab.
  Ref<ITabBarItemView> SelectedView() const;

 private:
  void SelectNext(int by) { SelectByIndex(_selectedIndex + by); }
  void HandleItemSelected(Ref<TabBarItemData<>> record);
  void ScrollToSelected();

  Template<ITabBarItemView> _itemTemplate{"_itemTemplate"};
  Template<SceneObject> _separatorTemplate{"_separatorTemplate", Field::MAY_MISS};
  Authored<SceneObject> _container{"_container"};
  Authored<ScrollArea> _scrollRect{"_scrollRect"};
  Authored<Button> _prevButton{"_prevButton", Field::MAY_MISS};
  Authored<Button> _nextButton{"_nextButton", Field::MAY_MISS};
  Records _data;
  std::vector<Ref<ITabBarItemView>> _items;
  int _selectedIndex = 0;
  Tween _scrolling;
};

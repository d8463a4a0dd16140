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
///     _tabBar->Init<BankTab>({{"Best offers", best}, {"Diamonds", diamonds}});
///     _tabBar->SelectByIndex(0);
///
/// The change handler reads `SelectedValue<BankTab>()`.
class TabBar : public Component {
 public:
  using Records = std::vector<Ref<TabBarItemData<>>>;

  /// A tab was selected, maybe the same again.
  Event<> ChangeEvent;

  /// Replaces all tabs and selects none.
  virtual void Init(Records data);
  template <std::derived_from<TabBarItemData<>> T>
  void Init(const std::vector<Ref<T>>& data) {
    Init(Records(data.begin(), data.end()));
  }
  /// Tabs that need no more than a title and what they stand for.
  template <class T>
  void Init(std::initializer_list<std::pair<std::string_view, T>> tabs) {
    Records data;
    for (const auto& [title, value] : tabs) {
      data.push_back(Make<TabBarItemData<T>>(title, value));
    }
    Init(std::move(data));
  }
  const Records& Data() const { return _data; }

  void SelectByIndex(int index, bool silent = false);
  int SelectedIndex() const { return _selectedIndex; }
  /// Empty if there is no such tab.
  Ref<TabBarItemData<>> SelectedItem() const { return GetItem(_selectedIndex); }
  Ref<TabBarItemData<>> GetItem(int index) const;
  /// What the selected tab carries; `T()` if there is no such tab.
  template <class T>
  T SelectedValue() const {
    const auto typed = As<TabBarItemData<T>>(SelectedItem());
    return typed ? typed->Data : T();
  }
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

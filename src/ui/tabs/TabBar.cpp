/*
 * Builds a view for each record and keeps one index as the selection. Init clears the old tabs
 * through the virtual ResetView, makes the new ones and listens to their clicks. Clicks and the
 * two side buttons end in SelectByIndex, which marks the tabs, tells the listeners, then scrolls
 * and lets the variant react. After Init _items runs parallel to _data, so one index serves both.
 */
#include "ui/tabs/TabBar.h"

#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollArea.h"

namespace {

constexpr float SCROLL_SECONDS = 0.5f;

/// Without tabs nothing is seen of the strip.
void SetSeen(RectTransform& strip, bool isSeen) {
  DrawEffect effect = strip.Effect();
  effect.alpha = isSeen ? 1 : 0;
  strip.SetEffect(effect);
}

}  // namespace

void TabBar::Awake() {
  // Init may have come before Awake, so the tabs decide.
  SetSeen(GetRect(), !_items.empty());
  if (_prevButton) {
    Listen(_prevButton, &Button::ClickedEvent, {this, &TabBar::SelectNext, -1});
  }
  if (_nextButton) {
    Listen(_nextButton, &Button::ClickedEvent, {this, &TabBar::SelectNext, 1});
  }
}

void TabBar::OnDestroy() {
  _scrolling.Kill();
  // Named with its class, so that a variant's ResetView isn't run while the bar is being
  // destroyed.
  TabBar::ResetView();
}

void TabBar::Init(Records data) {
  ResetView();
  _data = std::move(data);
  for (const auto& record : _data) {
    // Before each tab but the first: three tabs get two separators.
    if (_separatorTemplate && !_items.empty()) {
      _separatorTemplate.Make(&*_container);
    }
    const Ref<ITabBarItemView> item = _itemTemplate.Make(&*_container);
    item->SetData(record);
    item->SelectEvent += {this, &TabBar::HandleItemSelected};
    _items.push_back(item);
  }
  SetSeen(GetRect(), !_items.empty());
  // The first selection needs to know where the tabs stand.
  _container->GetRect().RebuildNow();
}

void TabBar::ResetView() {
  for (const auto& item : std::exchange(_items, {})) {
    item->SelectEvent -= {this, &TabBar::HandleItemSelected};
  }
  _container->DestroyChildren();
}

Ref<TabBarItemData<>> TabBar::GetItem(int index) const {
  return index >= 0 && index < static_cast<int>(_data.size()) ? _data[static_cast<size_t>(index)] : nullptr;
}

Ref<ITabBarItemView> TabBar::SelectedView() const {
  return _selectedIndex >= 0 && _selectedIndex < static_cast<int>(_items.size())
             ? _items[static_cast<size_t>(_selectedIndex)]
             : nullptr;
}

void TabBar::SelectByIndex(int index, bool silent) {
  if (_items.empty()) {
    return;
  }
  // An index outside the tabs is kept too: no tab is then marked, listeners still hear of it, and
  // scrolling is skipped.
  _selectedIndex = index;
  for (int i = 0; i < static_cast<int>(_items.size()); ++i) {
    _items[static_cast<size_t>(i)]->SetSelected(i == index);
  }
  if (!silent) {
    ChangeEvent();
  }
  // Whoever heard of it may have filled the bar anew, or closed it.
  if (!IsAlive()) {
    return;
  }
  // From here on the members count, not `index`, as a listener may have selected another tab.
  if (_prevButton) {
    _prevButton->SetInteractable(_selectedIndex > 0);
  }
  if (_nextButton) {
    _nextButton->SetInteractable(_selectedIndex < static_cast<int>(_items.size()) - 1);
  }
  if (SelectedView()) {
    ScrollToSelected();
    HandleSelected();
  }
}

void TabBar::HandleItemSelected(Ref<TabBarItemData<>> record) {
  for (size_t i = 0; i < _items.size(); ++i) {
    // If two tabs share a record, the first is selected.
    if (_items[i]->Data() == record) {
      SelectByIndex(static_cast<int>(i));
      return;
    }
  }
}

void TabBar::ScrollToSelected() {
  const RectTransform& tab = SelectedView()->GetSceneObject().GetRect();
  const RectTransform& container = _container->GetRect();
  const float view = _scrollRect->ViewSize().x;
  const float position = container.AnchoredPosition().x;
  // Where the content stands when the tab touches the left edge of the view, and the right one.
  const float atLeft = container.LocalRect().x - tab.GetObject().LocalPosition().x - tab.LocalRect().x;
  // For a view of 250 and a tab 100 wide that starts 300 into the content, atLeft is -300 and
  // atRight -150. At position 0 the tab lies beyond the right edge, so the target is -150.
  const float atRight = view + atLeft - tab.Size().x;
  if (atLeft <= position && position <= atRight) {
    return;
  }
  const float target = position < atLeft ? atLeft : atRight;
  // Turns the offset into a share of the scroll range: with content 600 wide this is -350, and
  // -150 becomes about 0.43. At equal widths it is 0 and can't divide.
  const float hidden = view - container.Size().x;
  _scrolling.Kill();
  _scrolling = Tween::To(*_scrollRect, &ScrollArea::HorizontalPosition, &ScrollArea::SetHorizontalPosition,
                         hidden == 0 ? target : target / hidden, SCROLL_SECONDS)
                   .Ease(Ease::OUT_QUAD);
}

COMPONENT(TabBar);

/*
 * Shows the page of the selected tab and hides the one before. The bar's ChangeEvent leads to
 * HandleChanged, which calls the tab's callback and keeps the returned part in _parts for Hide and
 * Dispose. _shown is empty while no page is open.
 */
#include "ui/tabs/TabPages.h"

#include <algorithm>

void TabPages::Init(Ref<TabBar> tabBar, TabBar::Records tabs, std::optional<uint32_t> first) {
  // Also empties _shown, or HandleChanged would skip a tab that was open before.
  Hide();
  if (_tabBar != tabBar) {
    if (_tabBar) {
      _tabBar->ChangeEvent -= {this, &TabPages::HandleChanged};
    }
    _tabBar = std::move(tabBar);
    _tabBar->ChangeEvent += {this, &TabPages::HandleChanged};
  }
  // Sought before `tabs` is moved away: among the Ids 5, 7 and 9, 7 gives index 1 and an unknown 4
  // gives 0.
  const auto wanted = std::ranges::find(tabs, first, [](const auto& tab) { return std::optional(tab->Id); });
  const auto index = wanted == tabs.end() ? 0 : static_cast<int>(wanted - tabs.begin());
  _tabBar->Init(std::move(tabs));
  if (first) {
    _tabBar->SelectByIndex(index);
  }
}

void TabPages::HandleChanged() {
  const auto tab = _tabBar->SelectedItem();
  if (!tab || _shown == tab->Id) {
    return;
  }
  Hide();
  if (const auto show = _shows.find(tab->Id); show != _shows.end()) {
    _shown = tab->Id;
    // It may choose another tab itself.
    const Ref<IHideableMediator> part = Callback(show->second)();
    _parts[tab->Id] = part;
    // If this callback opened another tab, Hide may not have found this part in _parts yet.
    if (_shown != tab->Id && part) {
      part->Hide();
    }
  }
}

void TabPages::Hide() {
  if (const auto shown = std::exchange(_shown, {})) {
    if (const auto part = _parts.find(*shown); part != _parts.end() && part->second) {
      Ref(part->second)->Hide();
    }
  }
}

void TabPages::Dispose() {
  // Clearing callbacks and parts might drop the last other reference to this object.
  const Ref<Object> alive(this);
  if (const auto tabBar = std::exchange(_tabBar, {})) {
    tabBar->ChangeEvent -= {this, &TabPages::HandleChanged};
  }
  _shown.reset();
  _shows.clear();
  for (const auto& [tab, part] : std::exchange(_parts, {})) {
    if (part) {
      part.CountedObject()->Dispose();
    }
  }
}

/*
 * Makes the toggles in their sorted order and keeps ActiveFilters in step with them.
 */
#include "ui/filters/CraftFiltersView.h"

#include "protocol/DicItems.pb.h"
#include "ui/filters/FilterRows.h"

// Meant for one call, as a second one would add all toggles again beside the first.
void CraftFiltersView::Init() {
  const auto filters = GameTable::Get().GetItemFilters(protocol::dic::ArtikulTypeFilters::SHOW_IN_CRAFT);
  for (const ItemFilter& filter : FilterRows::Sorted(filters)) {
    const auto toggle = _filterTemplate.Make(_contentParent.Get());
    toggle->Init(filter);
    toggle->FilterToggleClickedEvent += {this, &CraftFiltersView::HandleToggled};
  }
}

void CraftFiltersView::HandleToggled(AbstractFilterToggleView<ItemFilter>& toggle) {
  // The shared list changes before the event, so listeners already read the new choice.
  FilterRows::SetOn(*ActiveFilters, toggle.Data(), toggle.IsOn());
  ChangedEvent();
}

COMPONENT(CraftFiltersView);

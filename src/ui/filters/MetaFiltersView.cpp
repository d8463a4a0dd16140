/*
 * Makes a toggle for each group of the given type and keeps the list of those that are on. A
 * toggle's event leads to `HandleToggled`, which updates the list and the flag of `FilterInfo`
 * before it raises `ChangedEvent`.
 */
#include "ui/filters/MetaFiltersView.h"

#include "ui/filters/FilterRows.h"

void MetaFiltersView::Init(uint32_t type, const std::map<uint32_t, ItemFilter>& allFilters) {
  _filterType = type;
  for (const MetaFilter& filter : FilterRows::Sorted(GameTable::Get().GetMetaFilters(type))) {
    const auto toggle = _filterTemplate.Make(_contentParent.Get());
    toggle->Init({filter, FilterRows::SubFilters({filter}, allFilters)});
    toggle->FilterToggleClickedEvent += {this, &MetaFiltersView::HandleToggled};
  }
  _filterInfo = Make<::FilterInfo>();
  // Set just once: later changes alter the list in place and touch only `Enabled`.
  _filterInfo->Data = ::FilterInfo::Shared<MetaFilter>(_activeMetaFilters);
}

void MetaFiltersView::HandleToggled(AbstractFilterToggleView<MetaFilterData>& toggle) {
  FilterRows::SetOn(*_activeMetaFilters, toggle.Data().Filter, toggle.IsOn());
  _filterInfo->Enabled = !_activeMetaFilters->empty();
  ChangedEvent();
}

COMPONENT(MetaFiltersView);

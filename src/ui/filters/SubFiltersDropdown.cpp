/*
 * Offers the filters of the active groups as rows and publishes the outcome through `FilterInfo`.
 * A change of the groups rebuilds the rows in `AdjustFilters`, while a tick on a row or on the
 * toggle for all alters `_activeFilters`. Each of these ways ends in `ApplyFilters`, which updates
 * caption, data and flag before it raises `ChangedEvent`. `Init` has to come first, as the offered
 * filters are taken from `_allFilters`. An open list depends on the selection: once that leaves
 * the dropdown and its children, the list closes.
 */
#include "ui/filters/SubFiltersDropdown.h"

#include "engine/motion/Tween.h"
#include "engine/ui/Selection.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "framework/locale/GameLocalization.h"
#include "ui/filters/FilterRows.h"
#include "ui/filters/MetaFiltersView.h"

void SubFiltersDropdown::Awake() {
  _metaFiltersView->ChangedEvent += {this, &SubFiltersDropdown::AdjustFilters};
  _toggle->ChangedEvent += {this, &SubFiltersDropdown::HandleOpened};
  _allToggle->Toggle().ChangedEvent += {this, &SubFiltersDropdown::HandleAllToggled};
  // An empty list doesn't open.
  _toggle->GetObject().SetActive(false);
}

void SubFiltersDropdown::AdjustFilters() {
  for (const auto& row : std::exchange(_avaliableToggles, {})) {
    row->GetObject().Destroy();
  }
  _activeFilters->clear();
  *_avaliableFilters = FilterRows::SubFilters(_metaFiltersView->ActiveMetaFilters(), _allFilters);
  _toggle->GetObject().SetActive(!_avaliableFilters->empty());
  _allToggle->GetObject().SetActive(!_avaliableFilters->empty());
  for (const ItemFilter& filter : *_avaliableFilters) {
    const auto row = _toggleTemplate.Make(_content.Get());
    // The size is the new row's index, as the row is added only below: 0 and 2 get the dark look,
    // 1 and 3 the light one.
    row->BG().GetRect().SetLook(_avaliableToggles.size() % 2 == 0 ? *_darkBg : *_lightBg);
    row->Init(filter, FilterRows::Title(filter));
    row->ToggleEvent += {this, &SubFiltersDropdown::HandleToggled};
    _avaliableToggles.push_back(row);
    // Reads the new row's toggle, so that the list of active filters agrees with what the row
    // shows.
    SetFilterState(*row);
  }
  ApplyFilters();
}

void SubFiltersDropdown::SetFilterState(const SimpleToggleWithData& row) {
  FilterRows::SetOn(*_activeFilters, std::any_cast<const ItemFilter&>(row.Data()), row.Toggle().IsOn());
}

void SubFiltersDropdown::HandleToggled(SimpleToggleWithData& row) {
  SetFilterState(row);
  ApplyFilters();
}

void SubFiltersDropdown::HandleAllToggled(bool isOn) {
  for (const auto& row : _avaliableToggles) {
    if (row->Toggle().IsOn() != isOn) {
      // Silent, or each row would go through `HandleToggled`: five rows would raise `ChangedEvent`
      // five times before the one below.
      row->Toggle().SetIsOnSilently(isOn);
      SetFilterState(*row);
    }
  }
  ApplyFilters();
}

void SubFiltersDropdown::ApplyFilters() {
  std::string caption;
  for (const ItemFilter& filter : *_activeFilters) {
    caption += (caption.empty() ? "" : ", ") + FilterRows::Title(filter);
  }
  const bool isChosen = !_activeFilters->empty();
  _text->SetText(isChosen ? caption : GameLocalization::GetTranslation("FILTER/NONE_SELECTED"));
  // With A and B offered and neither ticked, both are handed on although the caption says that
  // none is selected; with A ticked, only A is.
  FilterInfo->Data = ::FilterInfo::Shared<ItemFilter>(isChosen ? _activeFilters : _avaliableFilters);
  FilterInfo->Enabled = !_avaliableFilters->empty();
  // Silent, since an event would run `HandleAllToggled`: unticking one row of three would then
  // untick the other two as well.
  _allToggle->Toggle().SetIsOnSilently(AllSelected());
  ChangedEvent();
}

void SubFiltersDropdown::HandleOpened(bool isOpen) {
  if (isOpen) {
    // Makes this object the one that hears `OnDeselect`, on which closing relies.
    Selection::Get().Select(&GetObject());
  }
}

void SubFiltersDropdown::OnDeselect(PointerData*) {
  // What is selected instead is known only after this call.
  DelayedCall(0, {this, &SubFiltersDropdown::HandleSelectionLeft}).RealTime().Link(*this);
}

void SubFiltersDropdown::HandleSelectionLeft() {
  const auto selected = Selection::Get().Current();
  const SceneObject* object = selected.Get();
  // Climbs through the parents; `object` ends up null if nothing is selected or the selection lies
  // outside the dropdown.
  while (object && object != &GetObject()) {
    object = object->Parent();
  }
  if (!object) {
    _toggle->SetIsOn(false);
  } else if (selected.Get() != &GetObject()) {
    // One of its rows: it takes the selection back, to hear when that leaves for good.
    Selection::Get().Select(&GetObject());
  }
}

COMPONENT(SubFiltersDropdown);

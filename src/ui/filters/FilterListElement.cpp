/*
 * Fills the entries of filter lists and passes their button's clicks on. A click changes nothing
 * in the entry itself: the owner hears ClickedEvent and decides whom to mark with SetSelected.
 */
#include "ui/filters/FilterListElement.h"

#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

void FilterListElement::Awake() { _button->ClickedEvent += {this, &FilterListElement::HandleClicked}; }

void FilterListElement::Init(const FilterData& data) {
  _title->SetText(data.Title);
  _data = data.Data;
}

void FilterListElement::SetSelected(bool selected) {
  _selector->SetActive(selected);
  _selected = selected;
}

void FilterWithIconListElement::Init(const FilterData& data) {
  // The base part sets the title and keeps the data, which this override would otherwise leave
  // out.
  FilterListElement::Init(data);
  _icon->SetAssetId(data.AssetId);
}

void SubFilterListElement::Awake() { _button->ClickedEvent += {this, &SubFilterListElement::HandleClicked}; }

void SubFilterListElement::Init(const SubFilterData& data) {
  _icon->SetAssetId(data.IconAssetId);
  _label->SetText(data.Label);
  _data = data.Data;
}

COMPONENT(FilterListElement);
COMPONENT(FilterWithIconListElement);
COMPONENT(SubFilterListElement);

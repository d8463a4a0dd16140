/*
 * Builds lists of clickable elements from data and, in two of the three views, keeps the chosen
 * one. There a click or an index ends in `SelectElement`, which moves the mark and raises
 * `SelectedEvent` if asked to. The third view keeps no choice and just passes clicks on. Another
 * `Init` destroys the former elements, so don't hold on to what `GetElementByIndex` returned.
 */
#include "ui/filters/GenericFilterView.h"

#include <algorithm>

void GenericFilterView::Init(const std::vector<FilterListElement::FilterData>& data) {
  PopulateList(data);
  // The owner isn't told of this first choice and has to read it. Without data nothing is chosen.
  SelectByIndexSilent(0);
}

void GenericFilterView::PopulateList(const std::vector<FilterListElement::FilterData>& data) {
  for (const auto& element : std::exchange(_listElements, {})) {
    element->GetObject().Destroy();
  }
  // Forgotten without an event, so that the next `SelectElement` doesn't unmark an element of the
  // old list.
  _selectedElement = {};
  for (const auto& entry : data) {
    const auto element = _listElementTemplate.Make(_content.Get());
    element->Init(entry);
    element->ClickedEvent += {this, &GenericFilterView::ListElementClickedEventHandler};
    _listElements.push_back(element);
  }
}

// With three elements, index 5 gives the one at 2 and -1 gives none. An empty list is caught
// first, as `min` would yield -1 and the cast a huge index.
Ref<FilterListElement> GenericFilterView::ElementAt(int index) const {
  const int last = static_cast<int>(_listElements.size()) - 1;
  return index < 0 || last < 0 ? Ref<FilterListElement>()
                               : _listElements[static_cast<size_t>(std::min(index, last))];
}

int GenericFilterView::CurrentIndex() const {
  const auto found = std::ranges::find(_listElements, _selectedElement);
  return found == _listElements.end() ? -1 : static_cast<int>(found - _listElements.begin());
}

FilterListElement& GenericFilterView::GetElementByIndex(int index) const {
  // Unlike `ElementAt` this doesn't clamp: an index beyond the end throws, and so does a negative
  // one, which the cast makes huge.
  return *_listElements.at(static_cast<size_t>(index));
}

// Choosing the same element again changes nothing and raises no event. The marks and
// `_selectedElement` are set before the event, so listeners may already call `CurrentIndex` or
// `SelectedValue`.
void GenericFilterView::SelectElement(Ref<FilterListElement> element, bool notify) {
  if (element == _selectedElement) {
    return;
  }
  if (_selectedElement) {
    _selectedElement->SetSelected(false);
  }
  if (element) {
    element->SetSelected(true);
  }
  _selectedElement = element;
  if (notify) {
    SelectedEvent(element ? element->Data() : std::any());
  }
}

void DeselectableGenericFilterView::ListElementClickedEventHandler(FilterListElement& element) {
  if (SelectedElement().Get() == &element) {
    // Without notice, or listeners would get `SelectedEvent` with an empty value besides
    // `DeselectedEvent`.
    SelectElement({}, false);
    DeselectedEvent();
  } else {
    SelectElement(&element, true);
  }
}

void GenericSubFilterView::Init(const std::vector<SubFilterListElement::SubFilterData>& subFilterData) {
  for (const auto& element : std::exchange(_instances, {})) {
    element->GetObject().Destroy();
  }
  for (const auto& entry : subFilterData) {
    const auto element = _listElementTemplate.Make(_content.Get());
    element->Init(entry);
    element->ClickedEvent += {this, &GenericSubFilterView::HandleClicked};
    _instances.push_back(element);
  }
}

SubFilterListElement& GenericSubFilterView::GetElementByIndex(int index) const {
  return *_instances.at(static_cast<size_t>(index));
}

COMPONENT(GenericFilterView);
COMPONENT(DeselectableGenericFilterView);
COMPONENT(GenericSubFilterView);

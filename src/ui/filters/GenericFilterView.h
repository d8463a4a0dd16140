#pragma once

#include <vector>

#include "ui/filters/FilterListElement.h"

/// A short list of which one element is always chosen, at first the first one.
class GenericFilterView : public Component {
 public:
  virtual void Init(const std::vector<FilterListElement::FilterData>& data);
  /// Below 0 nothing, beyond the end the last one.
  void SelectByIndex(int index) { SelectElement(ElementAt(index), true); }
  void SelectByIndexSilent(int index) { SelectElement(ElementAt(index), false); }
  /// -1 if nothing is chosen.
  int CurrentIndex() const;
  FilterListElement& GetElementByIndex(int index) const;
  /// What the chosen element stands for; `T()` if nothing is chosen.
  template <class T>
  T SelectedValue() const {
    const T* value = _selectedElement ? std::any_cast<T>(&_selectedElement->Data()) : nullptr;
    return value ? *value : T();
  }

  /// With the data of the chosen element; empty if nothing is chosen any more.
  Event<const std::any&> SelectedEvent;

 protected:
  void PopulateList(const std::vector<FilterListElement::FilterData>& data);
  void SelectElement(Ref<FilterListElement> element, bool notify);
  const Ref<FilterListElement>& SelectedElement() const { return _selectedElement; }
  virtual void ListElementClickedEventHandler(FilterListElement& element) { SelectElement(&element, true); }

 private:
  Ref<FilterListElement> ElementAt(int index) const;

  Template<FilterListElement> _listElementTemplate{"_listElementTemplate"};
  Authored<SceneObject> _content{"_content"};
  std::vector<Ref<FilterListElement>> _listElements;
  Ref<FilterListElement> _selectedElement;
};

/// Begins with nothing chosen; a click on the chosen element gives it up.
class DeselectableGenericFilterView final : public GenericFilterView {
 public:
  void Init(const std::vector<FilterListElement::FilterData>& data) override { PopulateList(data); }

  Event<> DeselectedEvent;

 private:
  void ListElementClickedEventHandler(FilterListElement& element) override;
};

/// A row of buttons that only tells of clicks. Its owner keeps the choice and sets the marks.
class GenericSubFilterView final : public Component {
 public:
  void Init(const std::vector<SubFilterListElement::SubFilterData>& subFilterData);
  /// Marks one more.
  void SelectByIndexSilent(int index) { GetElementByIndex(index).SetSelected(true); }
  SubFilterListElement& GetElementByIndex(int index) const;

  Event<SubFilterListElement&> ClickedEvent;

 private:
  void HandleClicked(SubFilterListElement& element) { ClickedEvent(element); }

  Template<SubFilterListElement> _listElementTemplate{"_listElementTemplate"};
  Authored<SceneObject> _content{"_content"};
  std::vector<Ref<SubFilterListElement>> _instances;
};

#pragma once

#include <algorithm>

#include "ui/lists/PooledGenericList.h"

/// What a list with a selection shows, and which row is selected first; -1 for none.
template <class TElementArgs>
class SelectedGenericListArgs : public GenericListArgs<TElementArgs> {
 public:
  SelectedGenericListArgs() = default;
  SelectedGenericListArgs(std::vector<Ref<TElementArgs>> elements, int selected = -1)
      : GenericListArgs<TElementArgs>(std::move(elements)), selectedIndex(selected) {}

  int selectedIndex = -1;
};

/// A row that the list selects; derived classes override `SetSelected` to show it.
template <class TElementArgs>
class SelectedGenericListElement : public GenericListElement<TElementArgs> {
 public:
  bool Selected() const { return _selected; }
  virtual void SetSelected(bool selected) { _selected = selected; }

 private:
  bool _selected = false;
};

/// The selection of a list, of either kind. A click selects a row, a click on the selected one deselects it.
/// `onClick` tells which row is selected now.
template <class TBase, class TElementArgs>
class ListWithSelection : public TBase {
 public:
  /// The selection was cleared, by a click or by code that isn't silent; with what was selected.
  Event<Ref<TElementArgs>> onDeselect;

  /// -1 for none.
  int SelectedIndex() const { return _selectedIndex; }
  /// The selected row again clears the selection.
  void SelectByIndex(int index, bool silent = false) {
    if (index == _selectedIndex) {
      index = -1;
    }
    Ref<TElementArgs> selected;
    Ref<TElementArgs> deselected;
    const auto elements = this->_elements;
    for (int i = 0; i < static_cast<int>(elements.size()); ++i) {
      auto& element = *elements[static_cast<size_t>(i)];
      if (i == index) {
        selected = element.Args();
      } else if (i == _selectedIndex && element.Selected()) {
        deselected = element.Args();
      }
      element.SetSelected(i == index);
    }
    _selectedIndex = index;
    if (silent) {
      return;
    }
    if (selected) {
      this->onClick(selected);
    } else if (deselected) {
      onDeselect(deselected);
    }
  }
  void Deselect() { SelectByIndex(-1, true); }

  using TBase::Remove;
  /// The selection stays with its row, and goes with it.
  void Remove(typename TBase::Element& element) override {
    const auto& elements = this->_elements;
    const auto place = std::find(elements.begin(), elements.end(), &element) - elements.begin();
    TBase::Remove(element);
    if (place == _selectedIndex) {
      _selectedIndex = -1;
    } else if (place < _selectedIndex) {
      --_selectedIndex;
    }
  }
  void Clear() override {
    const int selectedIndex = _selectedIndex;
    TBase::Clear();
    _selectedIndex = selectedIndex;
  }

 protected:
  /// Selects the row that was clicked, wherever removed rows or reused arguments have left its index.
  void OnClickElement(Ref<TElementArgs> elementArgs) override {
    for (size_t i = 0; i < this->_elements.size(); ++i) {
      if (this->_elements[i]->Args() == elementArgs) {
        SelectByIndex(static_cast<int>(i));
        return;
      }
    }
  }

 private:
  int _selectedIndex = -1;
};

/// A list of which one row can be selected.
template <class TArgs, class TElement, class TElementArgs = typename TElement::ElementArgs>
class SelectorGenericList
    : public ListWithSelection<GenericList<TArgs, TElement, TElementArgs>, TElementArgs> {
  using Base = GenericList<TArgs, TElement, TElementArgs>;

 public:
  /// Keeps the selected index: what was selected already is deselected. `SetData` begins anew.
  void Init(const TArgs& args) override {
    const int selectedIndex = args.selectedIndex;
    Base::Init(args);
    this->SelectByIndex(selectedIndex);
  }
  const TArgs& Data() const { return _data; }
  /// Shows other rows and selects the one that the arguments name, which raises `onClick`.
  void SetData(TArgs data) {
    _data = std::move(data);
    this->Deselect();
    Init(_data);
  }

 private:
  TArgs _data;
};

/// The same with rows that are used again. It selects a frame after it was filled.
template <class TArgs, class TElement, class TElementArgs = typename TElement::ElementArgs>
class PooledSelectorGenericList
    : public ListWithSelection<PooledGenericList<TArgs, TElement, TElementArgs>, TElementArgs> {
  using Base = PooledGenericList<TArgs, TElement, TElementArgs>;

 public:
  void Init(const TArgs& args) override {
    const int selectedIndex = args.selectedIndex;
    Base::Init(args);
    // Filled twice in a frame, it selects once: the second time would deselect.
    if (_selecting) {
      _selecting->Stop();
    }
    _selecting = this->StartRoutine(StartSelect(selectedIndex));
  }
  void SetData(const TArgs& data) {
    Init(data);
    for (const auto& element : this->_elements) {
      element->SetSelected(false);
    }
  }

 private:
  Task<> StartSelect(int index) {
    co_await NextFrame();
    this->SelectByIndex(index);
  }

  Ref<Routine> _selecting;
};

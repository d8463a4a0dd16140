#pragma once

#include "ui/lists/GenericListElement.h"

/// Arguments that know whether they are selected, and tell the row that shows them of each change. So a
/// selection outlives the rows of a recycling list.
template <class TListElement = void>
class SelectableListElementArgs;

template <>
class SelectableListElementArgs<void> : public GenericListElementArgs {
 public:
  bool Selected() const { return _selected; }
  void SetSelected(bool selected) {
    if (_selected != selected) {
      _selected = selected;
      SelectChangedEvent(selected);
    }
  }
  /// To be called after a change of what the arguments carry.
  void CallDataChangedEvent() { DataChangedEvent(); }

  Event<bool> SelectChangedEvent;
  Event<> DataChangedEvent;

 private:
  bool _selected = false;
};

/// With the feature's answer to a click on the row, which is handed on.
template <class TListElement>
class SelectableListElementArgs : public SelectableListElementArgs<> {
 public:
  using Row = TListElement;

  Callback<void(TListElement&)> ListElementClickedEventHandler;
};

/// A row that follows its arguments, `T`. Derived classes fill it in `ApplyArgs`.
template <class T>
class SelectableListElement : public GenericListElement<T> {
 public:
  const Ref<T>& Data() const { return this->Args(); }
  /// Shows these arguments from now on; for rows of recycling lists.
  void SetData(const Ref<T>& data) {
    if (this->Initted()) {
      this->SetArgs(data);
      OnInit(data);
    } else {
      this->Init(data);
    }
  }

 protected:
  /// Draws the row from `Args()`.
  virtual void ApplyArgs() = 0;
  /// Hands a click on, at first to the arguments' own handler.
  virtual void CallElementClickedEvent(T& args) {
    if constexpr (requires { typename T::Row; }) {
      args.ListElementClickedEventHandler(static_cast<typename T::Row&>(*this));
    }
  }
  virtual void Select(bool isSelected) {
    if (_selectedImage) {
      _selectedImage->SetActive(isSelected);
    }
  }

  void OnInit(const Ref<T>& args) final {
    const Ref<T> shown = args;
    this->ListenToData(shown, &T::SelectChangedEvent, {this, &SelectableListElement::Select});
    this->ListenToData(shown, &T::DataChangedEvent, {this, &SelectableListElement::ApplyArgs});
    this->GetObject().SetActive(true);
    ApplyArgs();
    Select(shown->Selected());
  }
  void HandleClicked() override {
    if (const Ref<T> args = this->Args()) {
      CallElementClickedEvent(*args);
    }
    GenericListElement<T>::HandleClicked();
  }

 private:
  Authored<SceneObject> _selectedImage{"_selectedImage", Field::MAY_MISS};
};

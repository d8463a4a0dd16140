#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Input.h"
#include "ui/renderers/SameData.h"

/// What a row shows; each kind of row derives its own.
class GenericListElementArgs : public Object {
 public:
  /// The place in the list, from 0; -1 before the row is placed.
  int index = -1;
};

/// A row of a list. Derived classes fill it in `OnInit`; a row may also be used alone.
///
/// Its button is the one that the template binds to `_button`, else the one on the row's own object; a row
/// without either can't be clicked.
template <class TElementArgs>
class GenericListElement : public Component {
 public:
  using ElementArgs = TElementArgs;

  /// The row was clicked.
  Event<Ref<TElementArgs>> onClick;

  /// Shows the arguments, in place of those before.
  void Init(Ref<TElementArgs> args) {
    SetArgs(std::move(args));
    UnregisterEvents();
    RegisterEvents();
    GetObject().SetActive(true);
    OnInit(_args);
    _initted = true;
  }
  const Ref<TElementArgs>& Args() const { return _args; }
  bool Initted() const { return _initted; }

  /// Who overrides it calls it too.
  void OnDestroy() override {
    onClick.Clear();
    UnregisterEvents();
    // They may call the window that the row stands in.
    _args = nullptr;
  }

 protected:
  virtual void OnInit(const Ref<TElementArgs>& args) = 0;
  virtual void RegisterEvents() {
    if (const Ref<Button> button = FindButton()) {
      button->ClickedEvent += {this, &GenericListElement::HandleClicked};
    }
  }
  virtual void UnregisterEvents() {
    if (const Ref<Button> button = FindButton()) {
      button->ClickedEvent -= {this, &GenericListElement::HandleClicked};
    }
  }
  virtual void HandleClicked() { onClick(_args); }
  /// Ends what belongs to the arguments before: their subscriptions, and a finger that is down on them.
  void SetArgs(Ref<TElementArgs> args) {
    if (!SameData(_args, args)) {
      Input::Get().ForgetPress(GetObject());
    }
    ForgetData();
    _args = std::move(args);
  }

 private:
  Ref<Button> FindButton() const { return _button ? Ref<Button>(_button) : this->template Get<Button>(); }

  Authored<Button> _button{"_button", Field::MAY_MISS};
  Ref<TElementArgs> _args;
  bool _initted = false;
};

/// Whether the row shows this, by the arguments' own equality.
template <class TElementArgs>
bool HasThisData(const GenericListElement<TElementArgs>& element, const Ref<TElementArgs>& args) {
  return SameData(element.Args(), args);
}

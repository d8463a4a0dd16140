#pragma once

#include <typeinfo>

#include "framework/AbstractController.h"

/// What a window keeps of a mediator whose classes it doesn't know. Writing an object of another class than
/// the mediator's own throws `std::bad_cast` and changes nothing.
template <class TView = void>
class IViewMediator;

template <>
class IViewMediator<void> {
 public:
  virtual void Dispose() = 0;

  Ref<AbstractModel> Model() const { return AnyModel(); }
  void SetModel(const Ref<AbstractModel>& model) { SetAnyModel(model); }
  Ref<AbstractMVCEvents> Events() const { return AnyEvents(); }
  void SetEvents(const Ref<AbstractMVCEvents>& events) { SetAnyEvents(events); }
  Ref<AbstractController<>> Controller() const { return AnyController(); }
  void SetController(const Ref<AbstractController<>>& controller) { SetAnyController(controller); }
  Ref<Object> View() const { return AnyView(); }
  void SetView(const Ref<Object>& view) { SetAnyView(view); }

 protected:
  ~IViewMediator() = default;

  /// The given object as one of the mediator's own class.
  template <class T, class U>
  static Ref<T> Cast(const Ref<U>& value) {
    Ref<T> cast = As<T>(value);
    if (value && !cast) {
      throw std::bad_cast();
    }
    return cast;
  }

 private:
  virtual Ref<AbstractModel> AnyModel() const = 0;
  virtual void SetAnyModel(const Ref<AbstractModel>& model) = 0;
  virtual Ref<AbstractMVCEvents> AnyEvents() const = 0;
  virtual void SetAnyEvents(const Ref<AbstractMVCEvents>& events) = 0;
  virtual Ref<AbstractController<>> AnyController() const = 0;
  virtual void SetAnyController(const Ref<AbstractController<>>& controller) = 0;
  virtual Ref<Object> AnyView() const = 0;
  virtual void SetAnyView(const Ref<Object>& view) = 0;
};

/// A mediator whose view's class is known.
template <class TView>
class IViewMediator : public IViewMediator<> {
 public:
  Ref<TView> View() const { return As<TView>(IViewMediator<>::View()); }
  void SetView(const Ref<TView>& view) { IViewMediator<>::SetView(view); }
};

/// The mediator of a tab, told when the window shows another one.
class IHideableMediator {
 public:
  virtual void Hide() = 0;

 protected:
  ~IHideableMediator() = default;
};

#pragma once

#include <functional>

#include "engine/Log.h"
#include "framework/IViewMediator.h"

/// Binds a view to a feature's model, events and controller. It owns none of them; `Dispose` unbinds them
/// all.
///
/// Overridden setters run from `OnMade` on, never from a constructor: first the events, then the controller,
/// then the view. A mediator that listens to its view or events best derives from `AbstractCozyViewMediator`.
/// Who derives from another feature's mediator may hide a getter by one that answers with its own class.
template <class M, class E, class C, class V>
class AbstractViewMediator : public Object, public IViewMediator<> {
 public:
  AbstractViewMediator(Ref<M> model, Ref<E> events, Ref<C> controller, Ref<V> view = {})
      : _model(std::move(model)),
        _events(std::move(events)),
        _controller(std::move(controller)),
        _view(std::move(view)) {}

  Ref<M> Model() const { return _model; }
  Ref<E> Events() const { return _events; }
  virtual void SetEvents(Ref<E> events) { _events = std::move(events); }
  Ref<C> Controller() const { return _controller; }
  virtual void SetController(Ref<C> controller) { _controller = std::move(controller); }
  Ref<V> View() const { return _view; }
  virtual void SetView(Ref<V> view) { _view = std::move(view); }

  void Dispose() override {
    Ref<Object> alive(this);
    _model = nullptr;
    SetEvents({});
    SetController({});
    SetView({});
  }

 protected:
  void OnMade() override {
    Ref<V> view = std::exchange(_view, {});
    try {
      SetEvents(std::exchange(_events, {}));
      SetController(std::exchange(_controller, {}));
      if (view) {
        SetView(std::move(view));
      }
    } catch (...) {
      // Nobody else has it who could: what it listens to by now would call it for ever.
      Guarded([&] { Dispose(); });
      throw;
    }
  }

 private:
  Ref<AbstractModel> AnyModel() const final { return _model; }
  void SetAnyModel(const Ref<AbstractModel>& model) final { _model = Cast<M>(model); }
  Ref<AbstractMVCEvents> AnyEvents() const final { return Events(); }
  void SetAnyEvents(const Ref<AbstractMVCEvents>& events) final { SetEvents(Cast<E>(events)); }
  Ref<AbstractController<>> AnyController() const final { return Controller(); }
  void SetAnyController(const Ref<AbstractController<>>& controller) final {
    SetController(Cast<C>(controller));
  }
  Ref<Object> AnyView() const final { return View(); }
  void SetAnyView(const Ref<Object>& view) final { SetView(Cast<V>(view)); }

  Ref<M> _model;
  Ref<E> _events;
  Ref<C> _controller;
  Ref<V> _view;
};

/// A mediator that binds each view in `SetupView`: it listens to the view and to the feature's events, and
/// shows what is there already. So none of its handlers runs without a view, which may come and go while the
/// feature lives on. What has to be heard without a view too is for `SetupEvents`.
///
/// Whatever is subscribed there through `Listen` ends by itself; the Reset functions undo the rest. Another
/// events object takes over what `SetupView` has subscribed to the old one; without one, as in a hidden tab,
/// that rests.
template <class M, class E, class C, class V>
class AbstractCozyViewMediator : public AbstractViewMediator<M, E, C, V> {
  using Base = AbstractViewMediator<M, E, C, V>;

 public:
  AbstractCozyViewMediator(Ref<M> model, Ref<E> events, Ref<C> controller)
      : Base(std::move(model), std::move(events), std::move(controller)) {}
  AbstractCozyViewMediator(Ref<V> view, Ref<M> model, Ref<E> events, Ref<C> controller)
      : Base(std::move(model), std::move(events), std::move(controller), std::move(view)) {}

  void SetEvents(Ref<E> events) override {
    const Ref<Object> alive(this);
    if (!_isUnbound) {
      EndEvents();
    }
    Base::SetEvents(events);
    if (events && !_isUnbound) {
      _listening = &_eventsSubscriptions;
      SetupEvents(events);
      _listening = &_viewSubscriptions;
      MoveEventsHandlers(*events, true);
    }
  }
  void SetView(Ref<V> view) override {
    const Ref<Object> alive(this);
    if (!_isUnbound) {
      EndView();
    }
    Base::SetView(view);
    if (view && !_isUnbound) {
      _listening = &_viewSubscriptions;
      SetupView(view);
    }
  }

  /// Ends all subscriptions for good and keeps the objects: for a feature that may be ended inside one of its
  /// own events, so that the code behind the raise still finds them. `Dispose` begins with it.
  void Unbind() {
    if (!std::exchange(_isUnbound, true)) {
      const Ref<Object> alive(this);
      EndEvents();
      _eventsHandlers.clear();
      EndView();
    }
  }
  void Dispose() override {
    const Ref<Object> alive(this);
    Unbind();
    Base::Dispose();
  }

 protected:
  virtual void ResetEvents(const Ref<E>&) {}
  virtual void SetupEvents(const Ref<E>&) {}
  virtual void ResetView(const Ref<V>&) {}
  virtual void SetupView(const Ref<V>& view) = 0;

  /// Subscribes until the view goes; in `SetupEvents`, until the events object goes. Unbound it does nothing:
  /// `Listen(view->FeedButton(), &Button::ClickedEvent, {this, &PetsViewMediator::HandleFeed});`
  template <class Source, class Owner, class AnyEvent>
  void Listen(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    if (_isUnbound) {
      return;
    }
    if constexpr (std::derived_from<Owner, AbstractMVCEvents> && requires { source.CountedObject(); }) {
      const Ref<E> events = Base::Events();
      if (events && _listening == &_viewSubscriptions && events.CountedObject() == source.CountedObject()) {
        _eventsHandlers.push_back([event, handler](E& current, bool isAdded) {
          auto& owner = dynamic_cast<Owner&>(current);
          if (isAdded) {
            owner.*event += handler;
          } else {
            owner.*event -= handler;
          }
        });
        _eventsHandlers.back()(*events, true);
        return;
      }
    }
    _listening->Listen(source, event, std::move(handler));
  }

 private:
  void EndEvents() {
    if (const Ref<E> old = Base::Events()) {
      ResetEvents(old);
      _eventsSubscriptions.Clear();
      MoveEventsHandlers(*old, false);
    }
  }
  void EndView() {
    if (const Ref<V> old = Base::View()) {
      ResetView(old);
      _viewSubscriptions.Clear();
      if (const Ref<E> events = Base::Events()) {
        MoveEventsHandlers(*events, false);
      }
      _eventsHandlers.clear();
    }
  }
  void MoveEventsHandlers(E& events, bool isAdded) {
    // Each may drop the last reference to an object whose end comes back here.
    for (const auto& move : std::vector(_eventsHandlers)) {
      move(events, isAdded);
    }
  }

  Subscriptions _eventsSubscriptions;
  Subscriptions _viewSubscriptions;
  Subscriptions* _listening = &_viewSubscriptions;
  /// What the view's handlers are in the events object, to be added to the next one, too.
  std::vector<std::function<void(E& events, bool isAdded)>> _eventsHandlers;
  bool _isUnbound = false;
};

#pragma once

#include "engine/Object.h"

/// A feature's model, events and controller, as its manager owns them. The events outlive the rest, so that
/// whoever listens needn't come again when the feature is built anew.
template <class M, class E, class C>
struct Feature {
  Ref<M> Model;
  Ref<E> Events = Make<E>();
  Ref<C> Controller;

  /// The controller gets `args` behind model and events. It doesn't run yet.
  template <class... Args>
  void Build(Ref<M> model, Args&&... args) {
    End();
    Model = std::move(model);
    Controller = Make<C>(Model, Events, std::forward<Args>(args)...);
  }
  /// Does nothing if there is none.
  void End() {
    if (const Ref<C> controller = std::exchange(Controller, {})) {
      controller->End();
    }
    Model = nullptr;
  }
};

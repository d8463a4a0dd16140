#pragma once

#include <functional>
#include <vector>

#include "engine/Event.h"

/// Handlers that an object keeps in the events of others, taken off together:
/// `Listen(view, &PetsView::FeedEvent, {this, &PetsViewMediator::HandleFeed})`.
/// It keeps the listened-to objects until then.
class Subscriptions {
 public:
  Subscriptions() = default;
  Subscriptions(const Subscriptions&) = delete;
  Subscriptions& operator=(const Subscriptions&) = delete;

  template <class T, class Owner, class AnyEvent>
  requires std::convertible_to<T*, Owner*>
  void Listen(const Ref<T>& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    (*source).*event += handler;
    _undo.push_back([source, event, handler = std::move(handler)] { (*source).*event -= handler; });
  }
  void Clear() {
    // Each may drop the last reference to an object whose end comes back here.
    for (const auto& undo : std::exchange(_undo, {})) {
      undo();
    }
  }

 private:
  std::vector<std::function<void()>> _undo;
};

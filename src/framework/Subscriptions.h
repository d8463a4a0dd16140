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

  /// The source is an object, or whatever holds a reference to one.
  template <class Source, class Owner, class AnyEvent>
  void Listen(Source&& source, AnyEvent Owner::*event, typename AnyEvent::Handler handler) {
    const Ref<Owner> owner(PointerTo<Owner>(source));
    (*owner).*event += handler;
    _undo.push_back([owner, event, handler = std::move(handler)] { (*owner).*event -= handler; });
  }
  void Clear() {
    // Each may drop the last reference to an object whose end comes back here.
    for (const auto& undo : std::exchange(_undo, {})) {
      undo();
    }
  }

 private:
  template <class Owner, class Source>
  static Owner* PointerTo(Source& source) {
    if constexpr (std::convertible_to<Source*, Owner*>) {
      return &source;
    } else {
      return source.Get();
    }
  }

  std::vector<std::function<void()>> _undo;
};

#pragma once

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
    Add(owner.CountedObject(), (*owner).*event, std::move(handler));
  }
  void Clear();

 private:
  struct Subscription {
    Ref<Object> owner;
    detail::EventBase* event;
    detail::AnyCallback handler;
  };

  template <class Owner, class Source>
  static Owner* PointerTo(Source& source) {
    if constexpr (std::convertible_to<Source*, Owner*>) {
      return &source;
    } else {
      return source.Get();
    }
  }
  void Add(Object* owner, detail::EventBase& event, detail::AnyCallback handler);

  std::vector<Subscription> _subscriptions;
};

#include "engine/Subscriptions.h"

void Subscriptions::Add(Object* owner, detail::EventBase& event, detail::AnyCallback handler) {
  event.Add(handler);
  _subscriptions.push_back({owner, &event, std::move(handler)});
}

void Subscriptions::Clear() {
  // Each may drop the last reference to an object whose end comes back here.
  for (const Subscription& subscription : std::exchange(_subscriptions, {})) {
    subscription.event->Remove(subscription.handler);
  }
}

#pragma once

#include <string>
#include <vector>

#include "engine/Event.h"
#include "engine/Shared.h"
#include "framework/bus/FeatureTypes.h"
#include "framework/EventProperties.h"

/// What every event of the bus tells: the application and the present game, filled in by themselves.
struct BaseEventBusEventArgs {
  BaseEventBusEventArgs();
  virtual ~BaseEventBusEventArgs() = default;

  /// What analytics reports of it, made anew at each call.
  virtual EventProperties GetEventProperties() const { return {}; }

  Ref<IApp> App;
  Ref<IGame> Game;  // none during start-up and login
};

/// One area of the game: its events, for whoever wants to know without knowing the publisher.
class AbstractEventBusScope : public Object {
 public:
  /// Drops all subscribers.
  void Dispose() override;

 protected:
  AbstractEventBusScope() = default;

 private:
  template <class Args>
  friend class BusEvent;

  std::vector<detail::EventBase*> _events;
};

/// An event of a scope. Subscribers receive `const Args&`; they may copy it.
template <class Args = void>
class BusEvent final : public detail::EventOf<void(const Args&)> {
 public:
  explicit BusEvent(AbstractEventBusScope* scope) { scope->_events.push_back(this); }

  /// Tells the subscribers. Without any, `fill` doesn't run:
  /// `scope->GiftSendEvent.Publish([&](auto& args) { args.GiftId = id; });`
  template <class Fill>
  void Publish(const Fill& fill) const {
    if (!this->IsEmpty()) {
      Args args;
      fill(args);
      (*this)(args);
    }
  }
  void Publish() const {
    Publish([](Args&) {});
  }
};

template <>
class BusEvent<void> final : public detail::EventOf<void()> {
 public:
  explicit BusEvent(AbstractEventBusScope* scope) { scope->_events.push_back(this); }
  void Publish() const { (*this)(); }
};

#pragma once

#include <vector>

#include "engine/Callback.h"

class Subscriptions;

namespace detail {

/// All that events of every signature have in common: their handlers, in order.
class EventBase {
 public:
  EventBase();
  EventBase(const EventBase&) = delete;
  EventBase& operator=(const EventBase&) = delete;

  virtual void Clear() { ClearAll(); }
  /// Its component was removed: nothing is raised any more.
  virtual void End() { ClearAll(); }
  bool IsEmpty() const { return !_list || _list->handlers.empty(); }
  explicit operator bool() const { return !IsEmpty(); }

  /// A component finds its events by these, to end them when it is removed.
  EventBase* nextOfComponent = nullptr;

 protected:
  ~EventBase() = default;

  void Add(AnyCallback handler);
  void Remove(const AnyCallback& handler);
  bool Has(const AnyCallback& handler) const;
  void ClearAll();
  /// The handlers, to be changed at once.
  std::vector<AnyCallback>& Change();

 private:
  friend class ::Subscriptions;

  /// Shared by the event and the raises under way; whoever changes a list that a raise walks takes a copy.
  struct List {
    std::vector<AnyCallback> handlers;
    int32_t count = 1;
  };
  static void Release(List* list);

  List* _list = nullptr;

 protected:
  /// Keeps the handlers as they are now.
  class Raising {
   public:
    explicit Raising(const EventBase& event) : _list(event._list) { ++_list->count; }
    Raising(const Raising&) = delete;
    ~Raising() { Release(_list); }
    size_t Count() const { return _list->handlers.size(); }
    const AnyCallback& operator[](size_t i) const { return _list->handlers[i]; }

   private:
    List* _list;
  };
};

template <class... Args>
struct EventSignature {
  using Type = void(Args...);
};
template <class R, class... Args>
struct EventSignature<R(Args...)> {
  using Type = R(Args...);
};

template <class Signature>
class EventOf;

template <class R, class... Args>
class EventOf<R(Args...)> : public EventBase {
 public:
  using Handler = Callback<R(Args...)>;

  EventOf() = default;
  // While it is still whole: a handler's target that ends with the event may come back to unsubscribe.
  ~EventOf() { ClearAll(); }

  EventOf& operator+=(Handler handler) {
    Add(std::move(handler));
    return *this;
  }
  EventOf& operator-=(const Handler& handler) {
    Remove(handler);
    return *this;
  }
  /// Adds the handler unless an equal one is there.
  void AddOnce(Handler handler) {
    if (!Has(handler)) {
      Add(std::move(handler));
    }
  }
  bool Has(const Handler& handler) const { return EventBase::Has(handler); }

  /// Calls the handlers that stand there now, in order, also those removed meanwhile; the last answer counts.
  /// A handler that throws ends the raise.
  R operator()(Args... args) const {
    if (IsEmpty()) {
      return R();
    }
    const Raising handlers(*this);
    const size_t last = handlers.Count() - 1;
    for (size_t i = 0; i < last; ++i) {
      Handler::Call(handlers[i], args...);
    }
    return Handler::Call(handlers[last], args...);
  }
};

}  // namespace detail

/// An ordered list of callbacks. `+=` adds one, `-=` removes the latest equal one, the call raises it over
/// the handlers that stood there when it began. `Event<int, bool>` hands two arguments on; `Event<bool(int)>`
/// also takes an answer.
template <class... Args>
class Event final : public detail::EventOf<typename detail::EventSignature<Args...>::Type> {};

#pragma once

#include <vector>

#include "engine/Callback.h"

namespace detail {

/// What a component keeps of its events, to clear them when it is removed.
class EventBase {
 public:
  EventBase();
  EventBase(const EventBase&) = delete;
  EventBase& operator=(const EventBase&) = delete;
  virtual void Clear() = 0;
  /// Its component was removed: nothing is raised any more.
  virtual void End() { Clear(); }

  EventBase* nextOfComponent = nullptr;

 protected:
  ~EventBase() = default;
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
  // A handler's target that ends with it may still come back to unsubscribe.
  ~EventOf() { Release(std::exchange(_list, nullptr)); }

  EventOf& operator+=(Handler handler) {
    if (handler) {
      Change().push_back(std::move(handler));
    }
    return *this;
  }
  EventOf& operator-=(const Handler& handler) {
    if (_list) {
      for (size_t i = _list->handlers.size(); i-- > 0;) {
        if (_list->handlers[i] == handler) {
          auto& handlers = Change();
          // The handler may be the last to hold its target, whose end may come back here.
          Handler removed = std::move(handlers[i]);
          handlers.erase(handlers.begin() + static_cast<std::ptrdiff_t>(i));
          break;
        }
      }
    }
    return *this;
  }
  /// Adds the handler unless an equal one is there.
  void AddOnce(Handler handler) {
    if (!Has(handler)) {
      *this += std::move(handler);
    }
  }
  bool Has(const Handler& handler) const {
    if (_list) {
      for (const Handler& other : _list->handlers) {
        if (other == handler) {
          return true;
        }
      }
    }
    return false;
  }
  void Clear() override { Release(std::exchange(_list, nullptr)); }
  bool IsEmpty() const { return !_list || _list->handlers.empty(); }
  explicit operator bool() const { return !IsEmpty(); }

  /// Calls the handlers that stand there now, in order, also those removed meanwhile; the last answer counts.
  /// A handler that throws ends the raise.
  R operator()(Args... args) const {
    if (IsEmpty()) {
      return R();
    }
    Raising list(_list);
    const size_t count = list->handlers.size();
    for (size_t i = 0; i + 1 < count; ++i) {
      list->handlers[i](args...);
    }
    return list->handlers[count - 1](args...);
  }

 protected:
  /// The handlers, to be changed at once.
  std::vector<Handler>& Change() {
    if (!_list) {
      _list = new List;
    } else if (_list->count > 1) {
      List* copy = new List{_list->handlers};
      Release(std::exchange(_list, copy));
    }
    return _list->handlers;
  }

 private:
  /// Shared by the event and the raises under way; whoever changes a list that a raise walks takes a copy.
  struct List {
    std::vector<Handler> handlers;
    int32_t count = 1;
  };
  class Raising {
   public:
    explicit Raising(List* list) : _list(list) { ++list->count; }
    Raising(const Raising&) = delete;
    Raising& operator=(const Raising&) = delete;
    ~Raising() { Release(_list); }
    List* operator->() const { return _list; }

   private:
    List* _list;
  };

  static void Release(List* list) {
    if (list && --list->count == 0) {
      delete list;
    }
  }
  List* _list = nullptr;
};

}  // namespace detail

/// An ordered list of callbacks. `+=` adds one, `-=` removes the latest equal one, the call raises it over
/// the handlers that stood there when it began. `Event<int, bool>` hands two arguments on; `Event<bool(int)>`
/// also takes an answer.
template <class... Args>
class Event final : public detail::EventOf<typename detail::EventSignature<Args...>::Type> {};

#include "engine/Event.h"

#include <algorithm>

#include "engine/UnderConstruction.h"

namespace detail {

void AnyCallback::Free(CallbackBody* body) { delete body; }

EventBase::EventBase() {
  auto& component = UnderConstruction::Now();
  if (component.Holds(this)) {
    nextOfComponent = std::exchange(component.events, this);
  }
}

void EventBase::Add(AnyCallback handler) {
  if (handler) {
    Change().push_back(std::move(handler));
  }
}

void EventBase::Remove(const AnyCallback& handler) {
  for (size_t i = _list ? _list->handlers.size() : 0; i-- > 0;) {
    if (_list->handlers[i] == handler) {
      auto& handlers = Change();
      // The handler may be the last to hold its target, whose end may come back here.
      const AnyCallback removed = std::move(handlers[i]);
      handlers.erase(handlers.begin() + static_cast<std::ptrdiff_t>(i));
      break;
    }
  }
}

bool EventBase::Has(const AnyCallback& handler) const {
  return _list && std::find(_list->handlers.begin(), _list->handlers.end(), handler) != _list->handlers.end();
}

void EventBase::ClearAll() { Release(std::exchange(_list, nullptr)); }

std::vector<AnyCallback>& EventBase::Change() {
  if (!_list) {
    _list = new List;
  } else if (_list->count > 1) {
    List* copy = new List{_list->handlers};
    Release(std::exchange(_list, copy));
  }
  return _list->handlers;
}

void EventBase::Release(List* list) {
  if (list && --list->count == 0) {
    delete list;
  }
}

}  // namespace detail

#include "framework/bus/AbstractEventBusScope.h"

#include "framework/bus/EventSources.h"

BaseEventBusEventArgs::BaseEventBusEventArgs()
    : App(EventSources::Get().App()), Game(EventSources::Get().Game()) {}

void AbstractEventBusScope::Dispose() {
  Ref<Object> alive(this);
  for (detail::EventBase* event : _events) {
    event->Clear();
  }
}

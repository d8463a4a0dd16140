/*
 * Makes the application's event bus at the start and disposes of it at the end, if there is one.
 */
#include "app/managers/EventBusManager.h"

#include "framework/EventBus.h"

void EventBusManager::Init() {
  _eventBus = Make<::EventBus>();
  InitCompleteEvent(*this);
}

void EventBusManager::Deinit() {
  if (_eventBus) {
    std::exchange(_eventBus, nullptr)->Dispose();
  }
  DeinitCompleteEvent(*this);
}

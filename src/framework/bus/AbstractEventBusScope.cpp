/*
 * Fills in the application and game of an event, and clears a scope's events together.
 */
#include "framework/bus/AbstractEventBusScope.h"

#include "framework/app/Game.h"
#include "framework/app/IApp.h"

BaseEventBusEventArgs::BaseEventBusEventArgs()
    : App(IApp::IsThere() ? Ref<IApp>(&IApp::Instance()) : Ref<IApp>()), Game(::Game::Instance()) {}

void AbstractEventBusScope::Dispose() {
  // A cleared handler may hold the last reference to this scope while the loop still runs.
  Ref<Object> alive(this);
  for (detail::EventBase* event : _events) {
    event->Clear();
  }
}

#include "engine/Event.h"

#include "engine/UnderConstruction.h"

detail::EventBase::EventBase() {
  auto& component = UnderConstruction::Now();
  if (component.Holds(this)) {
    nextOfComponent = std::exchange(component.events, this);
  }
}

#pragma once

#include "engine/Event.h"
#include "session/isles/WorldMovementTypes.h"

namespace world {

/// The camera's flights. Each start ends in a completion, also if another flight has taken its place.
class WorldEngineEvents final : public Object {
 public:
  Event<WorldMovementTypes> MoveStartEvent;
  Event<WorldMovementTypes> MoveCompleteEvent;
};

}  // namespace world

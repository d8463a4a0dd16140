#pragma once

namespace world {

/// The sky's layers, one above the other.
enum class WorldLevel { AXIS = -1, UNKNOWN = 0, USER = 1, CLAN = 2 };

/// How the camera gets somewhere.
enum class WorldMovementTypes {
  /// The first flight after the start.
  TO_ISLE_HOME_INITIAL = 1,
  TO_ISLE_NEXT_VISIBLE,
  TO_ISLE_HOME,
  TO_ISLE_AFTER_LEVEL_CHANGES,
  TO_ISLE_FAR,
  TO_LEVEL,
};

}  // namespace world

#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "session/isles/WorldMovementTypes.h"

class Camera;

namespace world {

/// A flight of the camera, each kind with a curve of its own.
class WorldMovement {
 public:
  /// Without animation the camera is there at once, and `arrived` is called inside. Cancelled flights never
  /// arrive.
  void Start(WorldMovementTypes type, Camera& camera, Vector3 target, bool isAnimated,
             Callback<void()> arrived);
  void Cancel();

 private:
  std::vector<Tween> _runningTweens;
};

}  // namespace world

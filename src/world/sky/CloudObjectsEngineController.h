#pragma once

#include "engine/draw/Camera.h"
#include "engine/scene/Authored.h"
#include "world/sky/WorldObjectEngine.h"

namespace world {

/// Starts the engines of the sky, drives them once a frame, and keeps the camera near the origin by moving
/// the whole world back now and then. Disabled while nobody sees the sky.
class CloudObjectsEngineController final : public Component {
 public:
  ::Camera& Camera() const { return *_camera; }
  /// So far before the camera there are clouds.
  float CloudDistance() const;
  /// Half of what the camera sees from left to right where the clouds end.
  float WidthCamera() const { return _widthCamera; }

  /// While blocked, as during a flight, the world stays where it is.
  void SetBlockResetPositions(bool isBlocked) { _isResetBlocked = isBlocked; }
  void ResetPositions();

  void Awake() override;
  void LateUpdate() override;

 private:
  Authored<::Camera> _camera{"_camera"};
  AuthoredList<WorldObjectEngine> _engines{"_engines"};
  Authored<float> _cloudDistance{"_cloudDistance", 10000};
  Authored<int> _chunkSize{"_chunkSize", 1000};
  float _widthCamera = 0;
  bool _isResetBlocked = false;
};

}  // namespace world

#pragma once

#include "engine/scene/Component.h"

namespace world {

class CloudObjectsEngineController;

/// Owns the objects of one kind in the sky. Its controller starts and drives it.
class WorldObjectEngine : public Component {
 public:
  void Init(CloudObjectsEngineController& sky) {
    _sky = &sky;
    OnInit();
  }
  /// Each frame, behind the frame's updates.
  virtual void OnLateUpdate() {}
  /// The whole world moves by this much.
  virtual void OnResetPositions(Vector3 shift) = 0;

 protected:
  virtual void OnInit() = 0;
  CloudObjectsEngineController& Sky() const { return *_sky; }

 private:
  CloudObjectsEngineController* _sky = nullptr;
};

}  // namespace world

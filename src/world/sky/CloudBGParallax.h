#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"

class Camera;

namespace world {

/// Lets the far background slide a little against the camera while it flies, and glide back once it has
/// arrived.
class CloudBGParallax final : public Component {
 public:
  void StartMove();
  void StopMove();

  void LateUpdate() override;
  void OnDestroy() override;

 private:
  Authored<::Camera> _camera{"_camera"};
  /// Larger than the screen by `_margin` on both sides.
  Authored<SceneObject> _background{"_background"};
  /// In units of the canvas for one of the world.
  Authored<float> _multiplier{"_multiplier", 0.01f};
  Authored<float> _margin{"_margin", 0};
  bool _isMoving = false;
  float _startCamera = 0;
  float _startBackground = 0;
  Tween _return;
};

}  // namespace world

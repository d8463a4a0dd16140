#pragma once

#include "engine/scene/Authored.h"

class Camera;

/// Dresses its view in the present skin of the world.
class ISkinResolver {
 public:
  virtual void Resolve() = 0;

 protected:
  ~ISkinResolver() = default;
};

/// Between two scenes, when there is no main camera, shows a camera of its own and what stands before it.
class FlickerFixer final : public Component {
 public:
  void Awake() override;
  void OnDestroy() override;

 private:
  void HandleScenesChanged(const std::string& scene);

  Authored<Camera> _camera{"_camera"};
  Authored<SceneObject> _stub{"_stub"};
  Authored<ISkinResolver> _skinResolver{"_skinResolver"};
};

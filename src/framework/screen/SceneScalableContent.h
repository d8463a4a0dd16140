#pragma once

#include "engine/scene/Authored.h"

class Camera;
class Canvas;

/// Names the cameras and canvases of a scene that are fitted to the screen, as long as the scene is there.
class SceneScalableContent final : public Component {
 public:
  void Start() override;
  void OnDestroy() override;

 private:
  AuthoredList<Camera> _cameras{"_cameras"};
  AuthoredList<Canvas> _canvases{"_canvases"};
  std::vector<Ref<Camera>> _addedCameras;
  std::vector<Ref<Canvas>> _addedCanvases;
};

#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "resources/animations/IGameAnimation.h"

/// Shows one animation by its address and ends with it. Fits it to the canvas container, or lets the finger
/// pan over it.
class AnimationLoaderTest final : public Component {
 public:
  void Load(const std::string& url, SceneObject& world, SceneObject& canvas, bool isPanning);
  /// One that is there already.
  void Show(const Ref<IGameAnimation>& animation, SceneObject& world, SceneObject& canvas, bool isPanning);

  void OnDestroy() override;

 private:
  void HandleLoaded(const Ref<IGameAnimation>& animation, const std::string& url);
  void HandleFailed(const std::string& url);
  void HandleCompleted(IGameAnimation&) { GetObject().Destroy(); }
  void FitToCanvas(SceneObject& shown) const;
  void FitCamera(const SceneObject& shown) const;

  std::string _url;
  bool _isPanning = false;
  Weak<SceneObject> _world;
  Weak<SceneObject> _canvas;
  Ref<IGameAnimation> _animation;
};

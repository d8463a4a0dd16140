#pragma once

#include <vector>

#include "engine/scene/Component.h"

class Camera;
class Canvas;

/// Fits canvases and world cameras to the screen, so that both show the same part of 1280 by 720 units. The
/// start-up scene has the one there is; scenes hand in theirs by a `SceneScalableContent`.
class GameScaler final : public Component {
 public:
  /// Empty before the start-up scene is there.
  static Ref<GameScaler> Instance();

  // Registered ones are fitted in the next frame, and whenever the screen changes.

  void AddCamera(const Ref<Camera>& camera);
  void RemoveCamera(const Ref<Camera>& camera);
  void AddCanvas(const Ref<Canvas>& canvas);
  void RemoveCanvas(const Ref<Canvas>& canvas);

  Event<> GameContentScaledEvent;

  void Awake() override;
  void Start() override;
  void Update() override;
  void OnDestroy() override;

 private:
  void HandleAppSizeChanged(int width, int height);
  void Resize(float width, float height);

  std::vector<Ref<Camera>> _cameras;
  std::vector<Ref<Canvas>> _canvases;
  bool _isChanged = false;
};

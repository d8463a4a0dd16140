#pragma once

#include <utility>
#include <vector>

#include "engine/scene/Component.h"

/// Moves its camera with the finger, and what lies on the canvas before it against the camera.
class TestCameraController final : public Component {
 public:
  /// Its children move.
  void SetContent(SceneObject& content) { _content = Weak<SceneObject>(&content); }

  void Update() override;
  void OnDisable() override { _isDragging = false; }

 private:
  void BeginDrag(Vector2 finger);
  Vector2 ToWorld(Vector2 finger) const;

  Weak<SceneObject> _content;
  bool _isDragging = false;
  Vector2 _lastFinger;
  /// What the camera saw when the drag began.
  Rect _view;
  Vector2 _startFinger;
  Vector3 _startPosition;
  std::vector<std::pair<Ref<SceneObject>, Vector3>> _startPlaces;
};

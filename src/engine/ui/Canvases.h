#pragma once

#include <vector>

#include "engine/Geometry.h"
#include "engine/Service.h"

class Canvas;
class Painter;
class SceneObject;

/// All canvases of the running engine: lays them out once a frame, paints them and finds what is under a
/// point.
class Canvases final : public Service<Canvases> {
 public:
  /// Lays out what has changed. Runs in every frame, and before a press is looked up.
  void Update();
  /// Whether layout runs just now.
  bool IsUpdating() const { return _isUpdating; }

  /// Paints the overlay canvases, the lower orders first.
  void Paint(Painter& painter);
  /// Whether anything has changed since the last painting.
  bool NeedsPainting() const { return _needsPainting; }
  void MarkForPainting() { _needsPainting = true; }

  /// The topmost object that takes hits at a point of the screen: first of the overlay canvases, then of the
  /// world. None if there is nothing.
  SceneObject* Hit(Vector2 screenPoint) const;
  SceneObject* HitOverlay(Vector2 screenPoint) const;

 private:
  friend class Canvas;

  void Sort();

  std::vector<Canvas*> _canvases;
  Vector2 _screen;
  bool _isUpdating = false;
  bool _needsPainting = true;
};

#pragma once

#include <deque>
#include <vector>

#include "engine/Geometry.h"
#include "engine/Object.h"
#include "engine/Service.h"

class Canvas;
class Painter;
class RectTransform;
class SceneObject;
class Text;

/// All canvases of the running engine: lays them out once a frame, paints them and finds what is under a
/// point.
class Canvases final : public Service<Canvases> {
 public:
  /// Lays out what has changed. Runs in every frame, and before a press is looked up.
  void Update();

  /// Paints the overlay canvases, the lower orders first.
  void Paint(Painter& painter);
  /// Whether anything on a canvas has changed since the last painting.
  static bool NeedsPainting() { return _needsPainting; }
  static void MarkForPainting() { _needsPainting = true; }
  /// An object and everything below it, in the units of its parent.
  static void Paint(RectTransform& rect, Painter& painter);

  /// Draws the pictures of something in the background that will be shown on a canvas. It is a copy that
  /// never wakes; without a size it is as large as its content needs.
  void Expect(const Ref<SceneObject>& copy, const Canvas& canvas, Vector2 size);

  /// The topmost object that takes hits at a point of the screen: on the overlay canvases, then in the world,
  /// then on the canvases of the world. None if there is nothing.
  Ref<SceneObject> Hit(Vector2 screenPoint) const;
  Ref<SceneObject> HitOverlay(Vector2 screenPoint) const;

 private:
  friend class Canvas;
  friend class Text;

  void LayOut();
  static SceneObject* Hit(SceneObject& object, Vector2 point, Vector2 screenPoint, bool isDeaf);

  struct Expected {
    Ref<SceneObject> copy;
    Affine toScreen;
    /// Those whose letters are still to be drawn, one after the other: it takes a while to open their fonts.
    std::vector<Ref<Text>> texts;
  };

  std::vector<Canvas*> _canvases;
  std::deque<Expected> _expected;
  std::vector<Canvas*> _paintOrder;  // kept for its memory
  /// Changed since the last layout.
  std::vector<Ref<Text>> _newTexts;
  bool _isUpdating = false;
  static inline bool _needsPainting = true;
};

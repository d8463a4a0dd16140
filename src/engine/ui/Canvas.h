#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/RectTransform.h"

class Camera;
class Painter;

enum class CanvasMode : uint8_t {
  OVERLAY,  // over everything, a unit of the world is a pixel of the screen
  CAMERA,   // fills the view of a camera at a distance
  WORLD     // stands in the world like any object, with a size of its own
};

/// How many pixels one unit of a canvas is.
struct CanvasScaling {
  enum class Mode : uint8_t { CONSTANT_PIXEL_SIZE, WITH_SCREEN_SIZE };
  enum class Match : uint8_t { WIDTH_OR_HEIGHT, EXPAND };

  Mode mode = Mode::WITH_SCREEN_SIZE;
  Match match = Match::EXPAND;
  Vector2 referenceSize{1280, 720};
  /// From 0, only the width counts, to 1, only the height.
  float matchWeight = 0;
  /// Of the constant mode.
  float factor = 1;
};

/// The root of a part of the interface: objects below it have rectangles, are laid out and drawn, and catch
/// the pointer.
class Canvas : public Component {
 public:
  CanvasMode Mode() const { return _mode; }
  /// Pixels per unit, right as soon as the scaling or the screen has changed.
  float ScaleFactor() const;
  void SetScaling(const CanvasScaling& scaling);
  /// Higher ones are drawn later and hit first.
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order);
  int SortingLayerId() const { return _sortingLayer; }
  void SetSortingLayerId(int layer);

  /// Only with the mode CAMERA; none means the main camera.
  Ref<Camera> GetCamera() const;
  void SetCamera(Ref<Camera> camera);

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

  /// The nearest one above an object; none if it isn't on a canvas.
  static Ref<Canvas> Of(const SceneObject& object);

 private:
  friend class Canvases;

  void Fit();

  Authored<CanvasMode> _mode{"_mode", CanvasMode::OVERLAY};
  Authored<int> _sortingOrder{"_sortingOrder", 0};
  Authored<int> _sortingLayer{"_sortingLayer", 0};
  Authored<float> _planeDistance{"_planeDistance", 100};
  CanvasScaling _scaling;
  Weak<Camera> _camera;
};

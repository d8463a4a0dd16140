/*
 * Gives the root rectangle of a canvas its size, place and scale, and enters the canvas with
 * Canvases while it is enabled. Fit does the work from the screen, the scaling and the camera;
 * setters call it at once, and Canvases before each layout. An overlay canvas is painted by
 * Canvases, while the others get a CanvasRenderer in Awake.
 */
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/ui/Canvases.h"

namespace {

// At least one pixel each way: a side of 0 could make the scale factor 0, and Fit divides by it.
Vector2 Screen() {
  const ScreenSize size = Device::Get().Screen();
  return {static_cast<float>(std::max(1, size.width)), static_cast<float>(std::max(1, size.height))};
}

}  // namespace

/// Shows a canvas that stands among the things of the world.
class CanvasRenderer final : public Renderer {
 public:
  Rect LocalBounds() const override { return GetRect().LocalRect(); }
  // Canvases::Paint applies the local map of the rectangle it gets, so starting with the children
  // leaves out the canvas's own.
  void Paint(Painter& painter) const override {
    for (size_t i = 0; i < GetObject().ChildCount(); ++i) {
      Canvases::Paint(GetObject().Child(i).GetRect(), painter);
    }
  }
};

float Canvas::ScaleFactor() const {
  if (_scaling.mode == CanvasScaling::Mode::CONSTANT_PIXEL_SIZE) {
    return _scaling.factor;
  }
  // A screen of 2560 by 1080 has the ratios 2 and 1.5 to 1280 by 720. EXPAND takes 1.5, so the
  // reference size fits in both directions; a weight of 0.5 gives the geometric mean, about 1.73.
  const Vector2 ratio = Screen() * Vector2{1 / _scaling.referenceSize.x, 1 / _scaling.referenceSize.y};
  return _scaling.match == CanvasScaling::Match::EXPAND
             ? std::min(ratio.x, ratio.y)
             : std::pow(ratio.x, 1 - _scaling.matchWeight) * std::pow(ratio.y, _scaling.matchWeight);
}

void Canvas::SetScaling(const CanvasScaling& scaling) {
  _scaling = scaling;
  Fit();
}

void Canvas::SetSortingOrder(int order) {
  _sortingOrder = order;
  // Before Awake there is no renderer yet; Awake then hands over the stored order.
  if (auto renderer = Get<CanvasRenderer>()) {
    renderer->SetSortingOrder(order);
  }
  Canvases::MarkForPainting();
}

void Canvas::SetSortingLayerId(int layer) {
  _sortingLayer = layer;
  if (auto renderer = Get<CanvasRenderer>()) {
    renderer->SetSortingLayerId(layer);
  }
}

Ref<Camera> Canvas::GetCamera() const {
  Camera* camera = _camera.Get();
  return camera && camera->IsAlive() ? Ref<Camera>(camera) : Camera::Main();
}

void Canvas::SetCamera(Ref<Camera> camera) {
  _camera = camera;
  Fit();
}

void Canvas::Awake() {
  if (_mode != CanvasMode::OVERLAY) {
    auto renderer = GetObject().Add<CanvasRenderer>();
    renderer->SetSortingOrder(_sortingOrder);
    renderer->SetSortingLayerId(_sortingLayer);
  }
  Fit();
}

void Canvas::OnEnable() {
  Canvases::Get()._canvases.push_back(this);
  Canvases::MarkForPainting();
  GetRect().MarkForRebuild();
}

void Canvas::OnDisable() {
  // The list holds plain pointers, so a disabled canvas must not stay in it.
  std::erase(Canvases::Get()._canvases, this);
  Canvases::MarkForPainting();
}

Ref<Canvas> Canvas::Of(const SceneObject& object) { return object.GetAbove<Canvas>(); }

void Canvas::Fit() {
  if (_mode == CanvasMode::WORLD) {
    return;
  }
  const float factor = ScaleFactor();
  const Vector2 screen = Screen();
  RectTransform& rect = GetRect();
  Vector3 position = screen / 2;
  float scale = factor;
  if (_mode == CanvasMode::CAMERA) {
    const Ref<Camera> camera = GetCamera();
    if (!camera) {
      return;
    }
    position = camera->GetObject().Position() + Vector3(0, 0, _planeDistance);
    // World units per pixel, times pixels per canvas unit. With an extent of 5, a height of 1080
    // and a factor of 1.5 this is 10 / 1080 * 1.5, and the 720 units of the canvas fill the 10 of
    // the view.
    scale = 2 * camera->ExtentAt(_planeDistance).y / screen.y * factor;
  }
  // Written only on a change, as otherwise every frame would ask for a new layout.
  if (rect._size != screen / factor) {
    rect._size = screen / factor;
    rect.MarkForRebuild();
  }
  if (GetObject().Position() != position || GetObject().LocalScale().x != scale) {
    GetObject().SetPosition(position);
    GetObject().SetLocalScale(scale);
  }
}

COMPONENT(Canvas);
COMPONENT(CanvasRenderer);

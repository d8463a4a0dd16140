/*
 * Turns anchors, offsets and pivot into the size and position of an object, and back. Setters
 * store the anchored values, then `Resolve` derives what the anchors alone decide, and
 * `MarkForRebuild` leaves the rest to the next layout. `FollowObject` goes the other way, from the
 * position to the anchored one. Changes that touch only the picture ask for painting alone.
 */
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Layout.h"

RectTransform* RectTransform::Parent() const {
  SceneObject* parent = _object.Parent();
  return parent && parent->HasRect() ? &parent->GetRect() : nullptr;
}

Rect RectTransform::AnchorArea() const {
  const RectTransform* parent = Parent();
  if (!parent) {
    return {};
  }
  Rect area = parent->LocalRect();
  // Padding narrows the area only for children that a stack holds; floating ones hang on the full
  // rectangle. As y points up, the bottom padding moves the origin.
  if (const BoxStyle& style = parent->_style; style.layout == LayoutKind::STACK && !_style.isFloating) {
    area.x += style.paddingLeft;
    area.y += style.paddingBottom;
    area.width = std::max(0.0f, area.width - style.paddingLeft - style.paddingRight);
    area.height = std::max(0.0f, area.height - style.paddingTop - style.paddingBottom);
  }
  return area;
}

void RectTransform::Place(Vector2 position) {
  if (_object._position.x != position.x || _object._position.y != position.y) {
    _object._position.x = position.x;
    _object._position.y = position.y;
    Canvases::MarkForPainting();
  }
}

void RectTransform::Resolve() {
  const Rect area = AnchorArea();
  if (Parent()) {
    // Only anchors that lie apart decide a size: across an area 400 wide, anchors at 0.25 and 0.75
    // with a delta of -20 give 180. Where they meet, the present size stays.
    if (_anchorMin.x != _anchorMax.x) {
      _size.x = area.width * (_anchorMax.x - _anchorMin.x) + _sizeDelta.x;
    }
    if (_anchorMin.y != _anchorMax.y) {
      _size.y = area.height * (_anchorMax.y - _anchorMin.y) + _sizeDelta.y;
    }
  }
  // The pivot picks the point between the anchors from which the anchored position counts. Without
  // a parent the area is empty, so the anchored position is the position itself.
  Place(area.Min() + area.Size() * (_anchorMin + (_anchorMax - _anchorMin) * _pivot) + _anchoredPosition);
}

void RectTransform::FollowObject() {
  const Rect area = AnchorArea();
  // The reverse of the sum in `Resolve`; both must change together.
  _anchoredPosition = Vector2(_object._position) - area.Min() -
                      area.Size() * (_anchorMin + (_anchorMax - _anchorMin) * _pivot);
  Canvases::MarkForPainting();
}

void RectTransform::SetPivot(Vector2 pivot) {
  // At width 200, moving the pivot from 0.5 to 0 shifts the position by -100, and the left edge
  // stays.
  const Vector2 shift = (pivot - _pivot) * _size;
  _pivot = pivot;
  Place(Vector2(_object._position) + shift);
  FollowObject();
  // What hangs below is placed from the pivot.
  MarkForRebuild();
}

void RectTransform::SetAnchors(Vector2 min, Vector2 max) {
  // The first call goes through even with values equal to the defaults, because it must record
  // that anchors were given.
  if (_isAnchored && min == _anchorMin && max == _anchorMax) {
    return;
  }
  _anchorMin = min;
  _anchorMax = max;
  _isAnchored = true;
  Resolve();
  MarkForRebuild();
}

void RectTransform::SetAnchoredPosition(Vector2 position) {
  _anchoredPosition = position;
  Resolve();
}

Vector2 RectTransform::SizeDelta() const {
  return {_anchorMin.x == _anchorMax.x && !std::isnan(_style.width) ? _style.width : _sizeDelta.x,
          _anchorMin.y == _anchorMax.y && !std::isnan(_style.height) ? _style.height : _sizeDelta.y};
}

void RectTransform::SetSizeDelta(Vector2 delta) {
  // Who changes one side leaves the other one to the content.
  const Vector2 before = SizeDelta();
  _sizeDelta = delta;
  if (delta == before) {
    // `SetOffsets` has changed the anchored position before it comes here, so the place must
    // follow even if the size doesn't.
    Resolve();
    return;
  }
  if (_anchorMin.x == _anchorMax.x && delta.x != before.x) {
    _style.width = _size.x = delta.x;
  }
  if (_anchorMin.y == _anchorMax.y && delta.y != before.y) {
    _style.height = _size.y = delta.y;
  }
  Resolve();
  MarkForRebuild();
}

void RectTransform::SetOffsets(Vector2 min, Vector2 max) {
  // Offsets 10 and 110 with pivot 0.5 give position 60 and size 100; `OffsetMin` then returns 60 -
  // 50 = 10.
  _anchoredPosition = min + (max - min) * _pivot;
  SetSizeDelta(max - min);
}

void RectTransform::FillParent() {
  // Anchors go first: while they still meet, `SetSizeDelta` would take the zero for a wished size
  // and write it into the style.
  SetAnchors({0, 0}, {1, 1});
  SetOffsets({0, 0}, {0, 0});
}

void RectTransform::SetSize(Vector2 size) {
  // In a parent 400 wide that the anchors span fully, size 300 becomes a delta of -100.
  SetSizeDelta(size - AnchorArea().Size() * (_anchorMax - _anchorMin));
}

Rect RectTransform::WorldRect() const {
  const Affine world = _object.ToWorld();
  const Rect local = LocalRect();
  Vector2 min = world(local.Min());
  Vector2 max = min;
  // All four corners are needed, since a turned object may have its extremes at any of them.
  for (const Vector2 corner : {Vector2{local.Right(), local.y}, Vector2{local.x, local.Top()},
                               Vector2{local.Right(), local.Top()}}) {
    const Vector2 point = world(corner);
    min = {std::min(min.x, point.x), std::min(min.y, point.y)};
    max = {std::max(max.x, point.x), std::max(max.y, point.y)};
  }
  return Rect::Between(min, max);
}

Vector2 RectTransform::FromScreen(Vector2 screenPoint) const {
  const Ref<Canvas> canvas = Canvas::Of(_object);
  if (canvas && canvas->Mode() != CanvasMode::OVERLAY) {
    const Ref<Camera> camera = canvas->GetCamera();
    const auto view = camera ? camera->ViewOf(canvas->GetObject().Position().z) : std::nullopt;
    // Other canvases are seen through a camera, so its view is undone before the object's own
    // transform. Without a view the point is used as it is.
    screenPoint = view ? view->Inverse()(screenPoint) : screenPoint;
  }
  return _object.ToWorld().Inverse()(screenPoint);
}

void RectTransform::SetLook(std::string_view look) {
  if (_style.look != look) {
    _style.look = look;
    Canvases::MarkForPainting();
  }
}

void RectTransform::SetClipReach(Vector2 low, Vector2 high) {
  if (_reachLow != low || _reachHigh != high) {
    _reachLow = low;
    _reachHigh = high;
    Canvases::MarkForPainting();
  }
}

void RectTransform::SetEffect(const DrawEffect& effect) {
  if (_effect != effect) {
    _effect = effect;
    Canvases::MarkForPainting();
  }
}

void RectTransform::MarkForRebuild() {
  _needsLayout = true;
  // Stops at the first one already marked and relies on everything above that being marked too.
  // Whoever clears a mark has to keep this true, or a change below won't reach the top.
  for (RectTransform* above = Parent(); above && !above->_needsLayout; above = above->Parent()) {
    above->_needsLayout = true;
  }
  Canvases::MarkForPainting();
}

void RectTransform::RebuildNow() {
  // What is hidden is laid out by itself; those above pass it over.
  RectTransform* top = this;
  while (top->Parent() && top->_object.IsActiveSelf()) {
    top = top->Parent();
  }
  // A top that still has a parent is the nearest hidden object, this one included, and is settled
  // alone; otherwise the whole tree runs from its root.
  top->Parent() ? Layout::Settle(*top) : Layout::Run(*top);
}

// Effect, clip reach and the entries kept by layout aren't taken over; they belong to the single
// object.
void RectTransform::CopyFrom(const RectTransform& original) {
  _pivot = original._pivot;
  _anchorMin = original._anchorMin;
  _anchorMax = original._anchorMax;
  _anchoredPosition = original._anchoredPosition;
  _sizeDelta = original._sizeDelta;
  _size = original._size;
  _style = original._style;
  _isAnchored = original._isAnchored;
}

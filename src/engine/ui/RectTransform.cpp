#include "engine/ui/RectTransform.h"

#include "engine/scene/SceneObject.h"

RectTransform* RectTransform::Parent() const {
  SceneObject* parent = _object.Parent();
  return parent && parent->HasRect() ? &parent->GetRect() : nullptr;
}
void RectTransform::MarkForRebuild() {}
void RectTransform::MoveBy(Vector2 delta) { _anchoredPosition += delta; }
void RectTransform::CopyFrom(const RectTransform& original) {
  _pivot = original._pivot;
  _anchorMin = original._anchorMin;
  _anchorMax = original._anchorMax;
  _anchoredPosition = original._anchoredPosition;
  _sizeDelta = original._sizeDelta;
  _size = original._size;
  _style = original._style;
}

#include "ui/layout/FitHeight.h"

#include <algorithm>

#include "engine/ui/RectTransform.h"

void FitHeight::SetMaxHeight(float height) {
  _maxHeight = height;
  _height = 0;
  Fit();
}

void FitHeight::Awake() {
  GetObject().Child(0).GetRect().SizeChangedEvent += {this, &FitHeight::Fit};
  Fit();
}

void FitHeight::Fit() {
  SceneObject& content = GetObject().Child(0);
  const float height = content.GetRect().Size().y;
  const float scale = height > _maxHeight ? _maxHeight / height : 1;
  if (content.LocalScale().y != scale) {
    content.SetLocalScale(scale);
  }
  _height = std::max(height * scale, *_keepsHeight ? _height : 0);
  if (GetRect().Style().height != _height) {
    GetRect().Style().height = _height;
    GetRect().MarkForRebuild();
  }
}

COMPONENT(FitHeight);
